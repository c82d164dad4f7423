#include "tests/house/loft.h"

#include "game/core/common.h"
#include "game/core/modules.h"
#include "game/core/profile_state.h"
#include "game/core/tables.h"
#include "game/interface/interface.h"
#include "game/places/steps.h"
#include "game/rules/hidden_objects.h"
#include "game/rules/locks.h"
#include "game/rules/puzzle_overlay.h"
#include "game/rules/puzzles.h"

namespace game {

namespace {

class Loft : public Module {
  public:
    explicit Loft(const Services& services) : Module(services, "loft") {
        offer("Start", &Loft::Start);
    }

  private:
    void Start(const std::string& param) {
        for (const char* widget :
             {InterfaceWidget_FrameSubroom, InterfaceWidget_BtnHint, InterfaceWidget_BtnSkip,
              InterfaceWidget_BtnInfo, InterfaceWidget_BtnReset, InterfaceWidget_Inventory,
              InterfaceWidget_TaskPanel, InterfaceWidget_DialogHo, InterfaceWidget_Dialog})
            interface.WidgetAdd(widget);
        locks.LockAdd();
        tables = {};
        tables.room_names = {"rm_loft", "mg_chest", "ho_shelf", "mg_casket"};
        tables.progress_names = {"win_chest", "win_mirror", "opn_shelf", "win_shelf",
                                 "use_pin",   "clk_lid",    "win_casket"};
        tables.exitroom = {{"ho_shelf", "rm_loft"}};
        common.LevelLoad("loft", "std", "rm_loft", param);
        interface.InventoryItemAdd("inv_casket");
        interface.WidgetAdd(InterfaceWidget_Cube);
    }
};

/// Two panes of the mirror have to be turned.
class RmLoft : public Steps {
  public:
    explicit RmLoft(const Services& services) : Steps(services, "rm_loft") {
        offer("Turn", &RmLoft::Turn);
        offer("Skip", &RmLoft::win);
    }

    void Init() override {
        in_zone("mirror");
        step("win_mirror").ends(reveal({"spr_mirror_face"}));
        overlay.mmgZoomInit("win_mirror");
    }

  private:
    void Turn(const std::string& pane) {
        scene.set(pane, input, 0);
        if (++turned_ == 2) win();
    }
    void win() {
        puzzles.MiniGameHide("mirror", true);
        perform("win_mirror");
    }
    int turned_ = 0;
};

/// Three bolts have to be drawn.
class MgChest : public Steps {
  public:
    explicit MgChest(const Services& services) : Steps(services, "mg_chest") {
        offer("Draw", &MgChest::Draw);
        offer("Reset", &MgChest::Reset);
        offer("Skip", &MgChest::win);
    }

    void Init() override {
        in_minigame("loft");
        step("win_chest").ends(reveal({"spr_chest_gold"}));
    }
    void Open() override {
        if (!progress.IsEventDone("win_chest")) puzzles.MiniGameShow("chest");
    }
    void Close() override {
        if (!progress.IsEventDone("win_chest")) puzzles.MiniGameHide("chest");
    }

  private:
    void Draw() {
        const double drawn = as_number(progress.get("win_chest", "state")) + 1;
        progress.set("win_chest", "state", drawn);
        if (drawn == 3) win();
    }
    void Reset() { progress.set("win_chest", "state", 0); }
    void win() {
        puzzles.MiniGameHide();
        perform("win_chest");
    }
};

/// Two birds, and a candle below a cloth.
class HoShelf : public Place {
  public:
    explicit HoShelf(const Services& services) : Place(services, "ho_shelf") {
        offer("Find", &HoShelf::Find);
        offer("Lift", &HoShelf::Lift);
    }

    void PreOpen() override {
        if (!progress.IsEventDone("opn_shelf")) {
            hidden_objects.InitHo("shelf");
            hidden_objects.SetMarkedTask("shelf", "candle");
            progress.SetEventDone("opn_shelf");
        } else {
            hidden_objects.ProcessHoStart("shelf");
            if (hidden_objects.IsUnmarkedTask("shelf", "candle")) scene.remove("spr_shelf_cloth");
        }
        interface.TaskPanelShow({{.name = "bird", .count = 2}, {.name = "candle", .marked = true}});
    }
    void PreClose() override { interface.TaskPanelHide(); }

  private:
    void Find(const std::string& object, const std::string& task) {
        hidden_objects.HoTaskFind(object, task);
    }
    void Lift(const std::string& cloth) {
        scene.remove(cloth);
        hidden_objects.UnmarkTask("shelf", "candle");
    }
};

/// A box that the player carries. Its lid is held by a pin.
class MgCasket : public Steps {
  public:
    explicit MgCasket(const Services& services) : Steps(services, "mg_casket") {}

    void Init() override {
        in_minigame("loft");
        step("use_pin").opens(show({"gfx_casket_clk_lid_zone"}));
        step("clk_lid").stays();
    }
};

const bool known = Modules::at<Loft>("assets/levels/loft/mod_loft") &&
                   Modules::at<RmLoft>("assets/levels/loft/rm_loft/mod_loft") &&
                   Modules::at<MgChest>("assets/levels/loft/mg_chest/mod_chest") &&
                   Modules::at<MgCasket>("assets/levels/loft/mg_casket/mod_casket") &&
                   Modules::at<HoShelf>("assets/levels/loft/ho_shelf/mod_shelf");

} // namespace

} // namespace game

game::Value LoftTest::record(const std::string& step) {
    return level().profile.state()["progress"]["std"][step];
}

bool LoftTest::locked() {
    return scene.get("obj_int_lock", game::input) != 0 ||
           scene.get("obj_int_lock_room", game::input) != 0 || level().locks.IsAnyCustomNow();
}
