// The interface: it holds the widgets of the level. Rooms and rules use them only through this
// class, and need not ask whether a level has them: a call to a missing widget does nothing.
#pragma once

#include "game/core/module.h"
#include "game/interface/ho_list.h"

#include <functional>
#include <map>
#include <optional>
#include <type_traits>
#include <typeindex>
#include <unordered_map>

namespace game {

// The widgets, each by the name of its root object.
inline constexpr char InterfaceWidget_FrameSubroom[] = "int_frame_subroom";
inline constexpr char InterfaceWidget_Inventory[] = "int_inventory";
inline constexpr char InterfaceWidget_TaskPanel[] = "int_taskpanel";
inline constexpr char InterfaceWidget_ItemPanel[] = "int_itempanel";
inline constexpr char InterfaceWidget_BtnHint[] = "int_button_hint";
inline constexpr char InterfaceWidget_BtnSkip[] = "int_button_skip";
inline constexpr char InterfaceWidget_BtnInfo[] = "int_button_info";
inline constexpr char InterfaceWidget_BtnReset[] = "int_button_reset";
inline constexpr char InterfaceWidget_BtnGuide[] = "int_button_guide";
inline constexpr char InterfaceWidget_BtnLock[] = "int_button_lock";
inline constexpr char InterfaceWidget_BtnMap[] = "int_button_map";
inline constexpr char InterfaceWidget_BtnMenu[] = "int_button_menu";
inline constexpr char InterfaceWidget_DialogHo[] = "int_dialog_ho";
inline constexpr char InterfaceWidget_Dialog[] = "int_dialog";
inline constexpr char InterfaceWidget_Tutorial[] = "int_tutorial";
inline constexpr char InterfaceWidget_BlackBarText[] = "int_blackbartext";
inline constexpr char InterfaceWidget_DialogVideo[] = "int_dialog_video";
inline constexpr char InterfaceWidget_DialogStory[] = "int_dialog_story";
inline constexpr char InterfaceWidget_DialogCharacter[] = "int_dialog_character";
inline constexpr char InterfaceWidget_Window[] = "int_window";
inline constexpr char InterfaceWidget_Popup[] = "int_popup";
inline constexpr char InterfaceWidget_Effects[] = "int_effects";
inline constexpr char InterfaceWidget_Pause[] = "int_pause";
inline constexpr char InterfaceWidget_Map[] = "int_map";
inline constexpr char InterfaceWidget_StrategyGuide[] = "int_strategy_guide";
inline constexpr char InterfaceWidget_Dialog_Hint[] = "int_dialog_hint";
inline constexpr char InterfaceWidget_Button_Task[] = "int_button_task";
inline constexpr char InterfaceWidget_Dialog_Task[] = "int_dialog_task";
inline constexpr char InterfaceWidget_PanelNotification[] = "int_panel_notification";
inline constexpr char InterfaceWidget_ComplexInv[] = "int_complex_inv";
inline constexpr char InterfaceWidget_Cube[] = "int_cube";
inline constexpr char InterfaceWidget_Simon[] = "int_simon";
inline constexpr char InterfaceWidget_Panelscr[] = "int_panelscr";
inline constexpr char InterfaceWidget_Top_Name[] =
    "int_top"; // above every panel, below the windows

/// A frame of nine pieces whose corners keep their size.
struct Grid {
    double grid_w, grid_h, corner_w, corner_h, mid_w = 0, mid_h = 0;
};

/// Computes how long one side of a frame is for content of that length. A limit of 0 is none.
struct GridSide {
    double border = 0, least = 0, most = 0;
    double GetParamsForGrid(double content) const;
};

/// Somebody who makes a remark instead of the hero.
struct Speaker {
    std::string name, voice;
    std::string figure = {}; // in the scene, hidden while the lips move
    Action end = {};         // runs when the figure is shown again
};

/// Points at what a tip explains.
struct Arrow {
    double pos_x, pos_y, ang;
    std::string target = {}; // the object that it is attached to; "" for the tip
};

/// News of something earned or found: the text "str_achievement_<...>", and its numbers if it has
/// any.
struct Notification {
    std::string text;
    std::optional<int> count = {}, num = {};
};

class Widget;

class Interface : public Module {
  public:
    explicit Interface(const Services& services);

    // -- the framework

    /// Adds a widget to the level. Without `pos_z`, its depth is its number among the level's
    /// widgets. Returns the widget, for a caller that uses it directly.
    Widget* WidgetAdd(const std::string& widget, std::optional<double> pos_z = {});
    /// Adds all widgets of a chapter. With `replayed`, those that the replay level does not need
    /// are left out: the inventory, the map, the skip button and others.
    void AddChapterWidgets(bool replayed = false);
    /// Closes a widget as the back key does; false if it was not open, or does not exist.
    bool WidgetClose(const std::string& widget);
    void WidgetSetInput(const std::string& widget, bool flag);
    void WidgetSetVisible(const std::string& widget, bool shown, bool fade = true);
    /// For scenes that hide only a part of the HUD. The story always hides all of it.
    void SetWidgetsVisible(const std::vector<std::string>& list, bool shown, bool fast = false);
    /// The buttons, the inventory and the companion, hidden while something fills the screen.
    static const std::vector<std::string> HUD;
    /// Hides them, or shows them again: slowly for a film, and quickly for people who talk.
    void HudSetVisible(bool shown, double seconds = 0.5);
    void InterfaceSetVisible(bool shown, bool fade = true);
    void InterfaceSetInput(bool flag);
    void FrameGridSet(const std::string& grid, const Grid& size);
    void FrameGridSet(const std::string& grid); // in the size that the scene data gives it
    /// How the names of the mode's times end in the configuration: with "casual" also in the
    /// advanced mode, else with "adv".
    std::string GetGameModeDesc() const;

    // -- the light over a button under the pointer

    static constexpr double MOUSE_OVER_ANIM_TIME = 0.3;
    void ButtonMouseEnterAnim(const std::string& focus) { FadeFocus(focus, 1, ease_out); }
    void ButtonMouseLeaveAnim(const std::string& focus) { FadeFocus(focus, 0, ease_in); }
    /// Fades a light to 1 or 0 from its present opacity; a shorter way takes less time.
    void FadeFocus(const std::string& focus, double to, Easing easing);
    /// Makes a button light up under the pointer, and its caption, if given, with it.
    void BindHover(const std::string& button, const std::string& focus,
                   const std::string& caption = "");

    // -- the inventory

    void InventoryItemAdd(const std::string& item, const std::string& from = "",
                          Action arrived = {});
    void InventoryItemRemove(const std::string& item);
    void InventoryShowObject(const std::string& item);
    void InventoryOpen();
    void InventoryShowAnim(); // slides it up to point at something in it
    void InventoryClose();
    void InventoryHold(bool on); // keeps it open while a tip explains it
    void InventoryAutoHideSet(bool flag, bool force = false);
    bool InventoryAutoHideGet() const;
    void InventoryAutoHideSave();
    void InventoryAutoHideLoad();
    std::string GetCurrentComplexInv() const;
    void ComplexInvShow(const std::string& item);
    void ComplexInvHide();
    /// By item, how many of its parts that were added with an `arrived` are still in the air. An
    /// item has an entry from its first such part on. For rules that have to wait until the last
    /// part has landed; so far none has to.
    const std::map<std::string, int>& InventoryItemAddFly() const;
    /// Makes the button on the puzzle box show whether something can be done inside.
    void CubeLoad();

    // -- buttons

    void ButtonHintShow();
    void ButtonHintHide();
    void ButtonHintReload(double share); // 0: charged at once; 1: a whole charge to come
    double ButtonHintGetTime() const;
    void ButtonHintSpent();              // a hint was shown: the button charges again
    void ButtonHintChangeParams(Vec at); // the secret game has it elsewhere
    void ButtonHintReloadGameUpdate();   // the game's mode has changed
    void ButtonSkipShow();
    void ButtonSkipHide();
    void ButtonSkipReload(double share); // the same
    double ButtonSkipGetTime() const;
    void ButtonInfoShow(const std::string& minigame);
    void ButtonInfoHide();
    std::string ButtonInfoShowForGame() const; // "" while it is away
    void ButtonResetShow();
    void ButtonResetHide();
    void ButtonMapLock(bool locked); // shows a padlock on it

    // -- dialogs and remarks

    void BBTShow(const std::string& text_id, const Speaker& speaker = {});
    void BBTHide();
    void BBTHideLipSink(const std::string& zone); // silences a speaker in a zone that closes
    void ClearView(); // hides hints, remark and new task: stories and games need the whole picture
    void DialogShow(const std::string& text_id, Vec at = {512, 384});
    void DialogShowBelow(const std::string& text_id); // along the lower edge of the screen
    void DialogHide();
    void DialogStay(); // the present press does not close it
    void DialogHoShow();
    void DialogVideoShow(const std::string& video, bool block_input = false, Action skip = {},
                         double skip_delay = 0);
    void DialogVideoHide();
    /// The film that is shown, or "" if the dialog only covers the scene; nothing if it is closed.
    std::optional<std::string> GetDialogVideoActive() const;
    void DialogVideoSubtitleShow(const std::string& text_id);
    void DialogVideoSubtitleHide();
    void DialogCharacterShow(const std::string& text_id, Action go_on, Action skip);
    void DialogCharacterHide();
    void DialogStoryShow(const std::string& text_id, Action go_on, Action skip, double skip_delay);
    void DialogStoryHide();
    void PopupShow(const std::string& text_id, const std::vector<std::string>& parameters = {});
    void PopupHide();
    void TutorialShow(const std::string& text_id, bool block_input = false, Vec at = {512, 384},
                      const std::vector<Arrow>& arrows = {});
    void TutorialHide();
    void PanelNotificationShow(const Notification& notification);
    void StrategyGuideShow();
    void MapShow();
    void DialogHintShow(const std::string& dlg_room); // offers to go to that room
    void DialogHintHide();
    /// Opens a window that `opener` fills; it grows out of the point `from`.
    void WindowShow(const std::string& window, const Action& opener, Vec from = {512, 384});
    void WindowHide(const std::string& window);
    /// Called by the back key: closes what lies on top of the interface. False if there is nothing
    /// to close.
    bool GetIntShown();

    // -- zones

    void ConstructFrameSubroom(double w, double h);
    void ShowFrameSubroom(const Keys& fade, const Keys& way, const Keys& growth);
    void HideFrameSubroom(const Keys& fade, const Keys& way, const Keys& growth);

    // -- hidden-object scenes: a panel with what is left to find takes the place of the inventory

    /// All tasks of the scene; the panel shows what the player has left to find.
    void TaskPanelShow(std::vector<HoTask> list);
    void TaskPanelHide();
    void TaskPanelTaskComplete(const std::string& ho, const std::string& task,
                               const std::string& object);
    void TaskPanelTaskUnmark(const std::string& ho, const std::string& task);
    /// For a thing that gets covered again; so far none does.
    void TaskPanelTaskMark(const std::string& ho, const std::string& task);
    void TaskPanelHoHintShow();
    /// Until the panel is closed, the texts of finished tasks are those with this suffix.
    void TaskPanelSetTaskDoneSpecial(const std::string& suffix);
    // A scene may draw its tasks itself, on "obj_<ho>_taskpanel": then the panel carries that.
    void TaskPanelHideTextPanel(const std::string& ho);
    void TaskPanelShowTextPanel();
    /// All things of the scene; the panel shows those that are not in their places.
    void ItemPanelShow(std::vector<HoItem> list);
    void ItemPanelHide();
    void ItemPanelItemRemove(const std::string& panel_item);
    void ItemPanelHoHintShow();
    void ItemShowObject(const std::string& panel_item);
    /// Puts sparks on these objects, and on a thing of the item panel.
    void HoHintShow(const std::vector<std::string>& objects, const std::string& panel_item = "");
    void EnableZoom(bool flag);

    // -- the task of the level

    void DialogTaskShow(const std::string& task = "", const std::string& state = "current_task",
                        Action func_end = {});
    void DialogTaskHide();
    void DialogTaskMakeWay();     // hides it even while it is appearing
    bool DialogTaskRests() const; // neither appearing nor disappearing
    void SetTask(const std::string& task_name);
    void KeyTaskDone();
    void KeyUpdate();
    void ButtonTaskStepDone(const std::string& step); // it may end the task

    // -- collectibles, once the rooms and the profile are loaded

    void ArrPuzzles(); // a zone is not finished while a piece of a picture lies in it
    // These remove from the scenes what the player already has.
    void CheckPuzzles();
    void CheckMorphing();
    void GetPuzzle(int number);
    void GetMorphing(int number);

    // -- the companion

    void SimonAdd(); // he joins the player
    void SimonFirstVid();
    void SimonSetVisible(bool flag);
    void LoadAnotherPrg(const std::string& person = ""); // gives him his present form
    void SimonActiveCursor();
    void SimonJump(Action func = {});
    void SimonFlewHome(); // his picture has arrived: SimonReturn() shows him there at once
    void SimonReturn();
    void SimonWrongApply();
    void SimonVidStart();
    void SimonVidEnd();
    void SimonEnterZone(const std::string& zone = "");
    void SimonLeaveZone();

    // -- panels that few levels have: those of the secret game and of the developers' console

    void PanelscrSaveTime();
    void CheaterUpdateRoom(const std::string& to);
    void CheaterUpdateSubroom(const std::string& zone);

  private:
    /// The widget of that class; null if the level has none.
    template<class W>
    W* find() const {
        static_assert(std::is_constructible_v<W, const Services&>,
                      "name the widget: several have this function");
        const auto found = by_class_.find(typeid(W));
        return found == by_class_.end() ? nullptr : static_cast<W*>(found->second);
    }
    /// Calls a widget: ask(&IntDialog::Show, text_id, at). If the level has none, nothing happens,
    /// and the answer is an empty value. If several widgets share the function, name one:
    /// ask<IntButtonHint>(...).
    template<class W = void, class Member, class Owner, class... Given>
    auto ask(Member Owner::* member, Given&&... given) const {
        using Asked = std::conditional_t<std::is_void_v<W>, Owner, W>;
        using Answer = std::remove_cvref_t<std::invoke_result_t<Member Owner::*, Asked&, Given...>>;
        Asked* widget = find<Asked>();
        return widget ? Answer(std::invoke(member, *widget, std::forward<Given>(given)...))
                      : Answer();
    }

    void set_visible(const std::string& root, bool shown, double fade_time);
    void take_inventory_place(bool panel);
    void begin_ho(const std::string& ho);
    void win_ho(const std::string& ho);

    std::map<std::string, Widget*> added_; // by name; null if there is no such widget
    std::unordered_map<std::type_index, Widget*> by_class_;
    int finds_left_ = 0; // in the hidden-object scene shown
    bool companion_flew_home_ = false;
};

} // namespace game
