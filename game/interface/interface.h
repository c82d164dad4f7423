// The interface: it holds the widgets of the level. Rooms and rules drive them here and nowhere
// else, and need not ask whether they are there: what is asked of a missing one is passed over.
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

// Each widget by the name of its root.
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

/// How long a frame is on one side for a content of that length. 0 is no limit.
struct GridSide {
    double border = 0, least = 0, most = 0;
    double GetParamsForGrid(double content) const;
};

/// Who makes a remark in the hero's stead.
struct Speaker {
    std::string name, voice;
    std::string figure = {}; // in the scene, gives way to the moving lips
    Action end = {};         // when it comes back
};

/// Points at what a tip explains.
struct Arrow {
    double pos_x, pos_y, ang;
    std::string target = {}; // where it stands; without one, by the tip
};

/// What has been earned or found: the text "str_achievement_<...>", with numbers where it has some.
struct Notification {
    std::string text;
    std::optional<int> count = {}, num = {};
};

class Widget;

class Interface : public Module {
  public:
    explicit Interface(const Services& services);

    // -- the framework

    /// Without a draw order a widget takes its number among those of the level. Answers it, for
    /// whoever drives one that nobody else does.
    Widget* WidgetAdd(const std::string& widget, std::optional<double> pos_z = {});
    /// All that the player has around him in a chapter of the story. Where one place is `replayed`
    /// by itself nothing is carried, and there is nowhere else to go.
    void AddChapterWidgets(bool replayed = false);
    /// Asks a widget to close as the back key does; false also where there is none.
    bool WidgetClose(const std::string& widget);
    void WidgetSetInput(const std::string& widget, bool flag);
    void WidgetSetVisible(const std::string& widget, bool shown, bool fade = true);
    /// Nobody calls it yet: HudSetVisible does for all that the story hides.
    void SetWidgetsVisible(const std::vector<std::string>& list, bool shown, bool fast = false);
    /// The buttons and the inventory, which leave the screen to a film.
    static const std::vector<std::string> HUD;
    /// They make way for a conversation, and come back.
    void HudSetVisible(bool shown);
    void InterfaceSetVisible(bool shown, bool fade = true);
    void InterfaceSetInput(bool flag);
    void FrameGridSet(const std::string& grid, const Grid& size);
    void FrameGridSet(const std::string& grid); // in the size that the scene data gives it
    /// "casual" or "adv": the difficulty under which times are configured.
    std::string GetGameModeDesc() const;

    // -- the light over a button under the pointer

    static constexpr double MOUSE_OVER_ANIM_TIME = 0.3;
    void ButtonMouseEnterAnim(const std::string& focus) { FadeFocus(focus, 1, 2); }
    void ButtonMouseLeaveAnim(const std::string& focus) { FadeFocus(focus, 0, 1); }
    /// To 1 or 0, at an even pace from where it is; `kind` shapes the way.
    void FadeFocus(const std::string& focus, double to, int kind);
    /// Both, on the button's own events; a caption may light up with it.
    void BindHover(const std::string& button, const std::string& focus,
                   const std::string& caption = "");

    // -- the inventory

    void InventoryItemAdd(const std::string& item, const std::string& from = "",
                          Action arrived = {});
    void InventoryItemRemove(const std::string& item);
    void InventoryShowObject(const std::string& item);
    void InventoryOpen();
    void InventoryShowAnim(); // opens it only for the eye, to point at something in it
    void InventoryClose();
    void InventoryHold(bool on); // open, for whoever explains it
    void InventoryAutoHideSet(bool flag, bool force = false);
    bool InventoryAutoHideGet() const;
    void InventoryAutoHideSave();
    void InventoryAutoHideLoad();
    std::string GetCurrentComplexInv() const;
    void ComplexInvShow(const std::string& item);
    void ComplexInvHide();
    /// By item, how many of its parts fly into the strip and tell of their arrival. An item has an
    /// entry from its first such part on. Nobody asks yet.
    const std::map<std::string, int>& InventoryItemAddFly() const;
    /// The button on the puzzle box looks anew what can be done inside.
    void CubeLoad();

    // -- buttons

    void ButtonHintShow();
    void ButtonHintHide();
    void ButtonHintReload(double share);
    double ButtonHintGetTime() const;
    void ButtonHintSpent();              // a hint has been shown
    void ButtonHintChangeParams(Vec at); // the secret game has a place of its own for it
    void ButtonHintReloadGameUpdate();   // the game's mode has changed
    void ButtonSkipShow();
    void ButtonSkipHide();
    void ButtonSkipReload(double share);
    double ButtonSkipGetTime() const;
    void ButtonInfoShow(const std::string& minigame);
    void ButtonInfoHide();
    std::string ButtonInfoShowForGame() const; // "" while it is away
    void ButtonResetShow();
    void ButtonResetHide();
    void ButtonMapLock(bool locked); // a padlock hangs on it

    // -- dialogs and remarks

    void BBTShow(const std::string& text_id, const Speaker& speaker = {});
    void BBTHide();
    void BBTTakeBack(const std::string& text_id); // it is no longer true
    void BBTHideLipSink(const std::string& zone); // who speaks in it goes with the zone
    void ClearView(); // a story or a game needs the whole picture: the remark and a new task go
    void DialogShow(const std::string& text_id, Vec at = {512, 384});
    void DialogShowBelow(const std::string& text_id); // clear of what it speaks of
    void DialogHide();
    void DialogHoShow();
    void DialogVideoShow(const std::string& video, bool block_input = false, Action skip = {},
                         double skip_delay = 0);
    void DialogVideoHide();
    /// The film that is shown; "" where the dialog stands without one.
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
    void DialogHintShow(const std::string& dlg_room); // "what you look for is there"
    void DialogHintHide();
    /// Fills the window, which grows out of that point of the field.
    void WindowShow(const std::string& window, const Action& opener, Vec from = {512, 384});
    void WindowHide(const std::string& window);
    /// The back key: closes what lies on top of the interface, and tells whether there was
    /// anything.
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
    void TaskPanelTaskMark(const std::string& ho, const std::string& task); // nobody calls it yet
    void TaskPanelHoHintShow();
    /// Until the panel is closed, finished tasks show the text of their key with this behind it.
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
    /// Sparks on these objects, and on one that lies on the item panel.
    void HoHintShow(const std::vector<std::string>& objects, const std::string& panel_item = "");
    /// Whether the player may zoom into the scene.
    void EnableZoom(bool flag);

    // -- the task of the level

    void DialogTaskShow(const std::string& task = "", const std::string& state = "current_task",
                        Action func_end = {});
    void DialogTaskHide();
    void DialogTaskMakeWay();     // also while it is still being written
    bool DialogTaskRests() const; // neither on its way in nor on its way out
    void SetTask(const std::string& task_name);
    void KeyTaskDone();
    void KeyUpdate();
    void ButtonTaskStepDone(const std::string& step); // it may end the task

    // -- collectibles, once the rooms and the profile are loaded

    void ArrPuzzles(); // a zone is not finished while a piece of a picture lies in it
    // What the player has is gone from the scenes.
    void CheckPuzzles();
    void CheckMorphing();
    void GetPuzzle(int number);
    void GetMorphing(int number);

    // -- the companion

    void SimonAdd(); // he joins the player
    void SimonFirstVid();
    void SimonSetVisible(bool flag);
    void LoadAnotherPrg(const std::string& person = ""); // he has changed, or is himself again
    void SimonActiveCursor();
    void SimonJump(Action func = {});
    void SimonReturn();
    void SimonWrongApply();
    void SimonVidStart();
    void SimonVidEnd();
    void SimonEnterZone(const std::string& zone = "");
    void SimonLeaveZone();

    // -- panels of others, where they are there: of the secret game, and of the developers' console

    void PanelscrSaveTime();
    void CheaterUpdateRoom(const std::string& to);
    void CheaterUpdateSubroom(const std::string& zone);

  private:
    /// The widget of that class; null where the level has none.
    template<class W>
    W* find() const {
        static_assert(std::is_constructible_v<W, const Services&>, "several widgets share this");
        const auto found = by_class_.find(typeid(W));
        return found == by_class_.end() ? nullptr : static_cast<W*>(found->second);
    }
    /// ask(&IntDialog::Show, text_id, at): without that widget nothing happens, and the answer is
    /// an empty one. A function that several widgets share is asked of one:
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

    std::map<std::string, Widget*> added_; // by name; null for what is no widget
    std::unordered_map<std::type_index, Widget*> by_class_;
    int finds_left_ = 0; // in the hidden-object scene shown
};

} // namespace game
