// The small house: a level with steps of every kind, to try the game's logic on.
#include "game/core/common.h"
#include "game/core/modules.h"
#include "game/core/tables.h"
#include "game/interface/interface.h"

namespace game {

namespace {

class House : public Module {
  public:
    explicit House(const Services& services) : Module(services, "house") {
        offer("Start", &House::Start);
    }

  private:
    void Start(const std::string& param) {
        for (const auto& texts : data_files(engine, "assets/levels/house/strings"))
            engine.texts.load(texts);
        interface.AddChapterWidgets();
        tables = {};
        tables.room_names = {"rm_hall",    "rm_kitchen", "rm_cellar",
                             "rm_parlour", "ho_trunk",   "mg_musicbox"};
        tables.progress_names = {"opn_hall",
                                 "clk_drawer",
                                 "get_key",
                                 "get_oil",
                                 "use_key",
                                 "opn_kitchen",
                                 "get_letter",
                                 "use_oil_clock",
                                 "get_coal",
                                 "get_match",
                                 "use_oil_lamp",
                                 "use_coal",
                                 "use_match",
                                 "get_candle",
                                 "use_candle",
                                 "opn_cellar",
                                 "clk_window",
                                 "opn_parlour",
                                 "dlg_parlour_family",
                                 "get_ring",
                                 "clk_portrait"};
        common.LevelLoad("house", "std", "rm_hall", param);
    }
};

const bool known = Modules::at<House>("assets/levels/house/mod_house");

} // namespace

} // namespace game
