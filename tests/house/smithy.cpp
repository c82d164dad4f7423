#include "tests/house/smithy.h"

#include "game/core/common.h"
#include "game/core/modules.h"
#include "game/core/names.h"
#include "game/core/tables.h"
#include "game/interface/interface.h"
#include "game/places/steps.h"
#include "game/rules/hidden_objects.h"
#include "game/rules/item_use.h"

namespace game {

namespace {

class Smithy : public Module {
  public:
    explicit Smithy(const Services& services) : Module(services, "smithy") {
        offer("Start", &Smithy::Start);
    }

  private:
    void Start(const std::string& param) {
        for (const auto& texts : data_files(engine, "assets/levels/smithy/strings"))
            engine.texts.load(texts);
        interface.AddChapterWidgets();
        tables = {};
        tables.room_names = {"rm_smithy", "ho_bench", "ho_drawer"};
        tables.progress_names = {"opn_smithy",   "get_bell",  "get_comb",  "get_doll",
                                 "get_fan",      "get_horn",  "get_jar",   "get_lantern1",
                                 "get_lantern2", "get_wick",  "use_doll",  "use_wick",
                                 "get_flame",    "win_bench", "win_drawer"};
        tables.exitroom = {{"ho_bench", "rm_smithy"}, {"ho_drawer", "rm_smithy"}};
        modules.load("assets/levels/smithy/mod_level_inv");
        common.LevelLoad("smithy", "std", "rm_smithy", param);
    }
};

class RmSmithy : public Steps {
  public:
    explicit RmSmithy(const Services& services) : Steps(services, "rm_smithy") {}

    void Init() override {
        step("opn_smithy");
        for (const char* thing : {"bell", "comb", "doll", "fan", "horn", "jar", "wick"})
            step(std::string("get_") + thing);
        for (const char* part : {"lantern1", "lantern2"}) step(std::string("get_") + part);
        step("use_doll");
        for (const std::string ho : {"bench", "drawer"})
            hint.add("win_" + ho, {.type = "win",
                                   .room = name,
                                   .zz = "ho_" + ho,
                                   .zz_gate = "gho_smithy_" + ho,
                                   .use_place = "ho_" + ho});
    }
};

/// The steps on the lantern itself: it gets a wick, and then its flame can be taken.
class LevelInv : public Steps {
  public:
    explicit LevelInv(const Services& services) : Steps(services, "level_inv", Seen::everywhere) {
        in_item("lantern");
        step("use_wick").opens(show({"spr_lantern_flame"}));
        step("get_flame");
    }
};

/// Everything on the bench has its place.
class HoBench : public Place {
  public:
    explicit HoBench(const Services& services) : Place(services, "ho_bench") {
        offer("Drop", &HoBench::Drop);
        offer("HoComplete", [this] { hidden_objects.DialogHo_Show(); });
    }

    void PreOpen() override {
        if (!progress.IsEventStart("win_bench")) hidden_objects.InitHo("bench");
        hidden_objects.ProcessHoStart("bench");
        std::vector<HoItem> things;
        for (const char* thing : {"awl", "bolt", "clamp", "drill", "file", "glue", "hammer", "saw"})
            things.push_back({thing, {std::string("spr_bench_") + thing}});
        interface.ItemPanelShow(things);
    }
    void PreClose() override { interface.ItemPanelHide(); }

  private:
    void Drop(const std::string& thing) {
        const std::string place = "spr_" + short_name(thing);
        if (item_use.ApplyObj(thing, place, false)) hidden_objects.HoItemFind(place, thing);
    }
};

/// Nails, and a ring below a rag.
class HoDrawer : public Place {
  public:
    explicit HoDrawer(const Services& services) : Place(services, "ho_drawer") {
        offer("Find", &HoDrawer::Find);
        offer("Lift", &HoDrawer::Lift);
    }

    void PreOpen() override {
        if (!progress.IsEventStart("win_drawer")) {
            hidden_objects.InitHo("drawer");
            hidden_objects.SetMarkedTask("drawer", "ring");
        }
        hidden_objects.ProcessHoStart("drawer");
        interface.TaskPanelShow(
            {{.name = "nail", .count = 3, .hint = {{"spr_drawer_nail_1"}, {"spr_drawer_nail_2"}}},
             {.name = "ring", .marked = true, .hint = {{"spr_drawer_ring"}, {"spr_drawer_rag"}}}});
    }
    void PreClose() override { interface.TaskPanelHide(); }

  private:
    void Find(const std::string& object, const std::string& task) {
        hidden_objects.HoTaskFind(object, task);
    }
    void Lift(const std::string& rag) {
        scene.remove(rag);
        scene.set("spr_drawer_ring", input, 1);
        hidden_objects.UnmarkTask("drawer", "ring");
    }
};

const bool known = Modules::at<Smithy>("assets/levels/smithy/mod_smithy") &&
                   Modules::at<LevelInv>("assets/levels/smithy/mod_level_inv") &&
                   Modules::at<RmSmithy>("assets/levels/smithy/rm_smithy/mod_smithy") &&
                   Modules::at<HoBench>("assets/levels/smithy/ho_bench/mod_bench") &&
                   Modules::at<HoDrawer>("assets/levels/smithy/ho_drawer/mod_drawer");

} // namespace

} // namespace game
