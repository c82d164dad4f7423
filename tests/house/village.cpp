#include "tests/house/village.h"

#include "game/core/common.h"
#include "game/core/modules.h"
#include "game/core/tables.h"
#include "game/interface/interface.h"
#include "game/places/steps.h"

namespace game {

namespace {

class Village : public Module {
  public:
    explicit Village(const Services& services) : Module(services, "village") {
        offer("Start", &Village::Start);
    }

  private:
    void Start(const std::string& param) {
        for (const auto& texts : data_files(engine, "assets/levels/village/strings"))
            engine.texts.load(texts);
        interface.AddChapterWidgets();
        interface.WidgetAdd(InterfaceWidget_StrategyGuide, 30);
        tables = {};
        tables.room_names = {"rm_entrypoint", "rm_hall", "rm_street"};
        tables.progress_names = {"opn_entrypoint", "get_elf",  "use_elf_window", "opn_hall",
                                 "use_elf_stove",  "clk_bell", "opn_street"};
        tables.level_tasks = {{"get_elf"}, {"use_elf_window", "opn_hall"}, {"clk_bell"}};
        tables.companions = {{"get_elf", "elf"}};
        common.LevelLoad("village", "std", "rm_entrypoint", param);
    }
};

/// In front of the house: the companion sits in the snow, and the window is too small for the
/// player.
class RmEntrypoint : public Steps {
  public:
    explicit RmEntrypoint(const Services& services) : Steps(services, "rm_entrypoint") {}

    void Init() override {
        step("opn_entrypoint");
        step("get_elf").item("").brings([this] { interface.SimonAdd(); });
        in_zone("window");
        step("use_elf_window").opens(show({"grm_entrypoint_hall"}));
    }
};

/// Inside the house: the companion stays behind in the stove until the bell calls him.
class RmHall : public Steps {
  public:
    explicit RmHall(const Services& services) : Steps(services, "rm_hall") {}

    void Init() override {
        step("opn_hall");
        step("use_elf_stove").companion_stays();
        step("clk_bell").opens([this] { interface.SimonSetVisible(true); }).then([this] {
            interface.SimonReturn();
        });
    }
};

class RmStreet : public Steps {
  public:
    explicit RmStreet(const Services& services) : Steps(services, "rm_street") {}
    void Init() override { step("opn_street"); }
};

const bool known =
    Modules::at<Village>("assets/levels/village/mod_village") &&
    Modules::at<RmEntrypoint>("assets/levels/village/rm_entrypoint/mod_entrypoint") &&
    Modules::at<RmHall>("assets/levels/village/rm_hall/mod_hall") &&
    Modules::at<RmStreet>("assets/levels/village/rm_street/mod_street");

} // namespace

} // namespace game

void VillageTest::meet_companion() {
    player.click("spr_entrypoint_elf");
    rest();
}
