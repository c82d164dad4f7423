// The main chapter.
#include "game/interface/interface.h"
#include "game/modules.h"
#include "game/shared/common.h"
#include "game/tables.h"

namespace game {

class MainChapter : public Module {
  public:
    explicit MainChapter(const Services& services) : Module(services, "level") {
        offer("Start", &MainChapter::Start);
    }

  private:
    void Start(const std::string& jump) {
        interface.AddChapterWidgets();
        tables = {};
        tables.room_names = {"rm_entrypoint"};
        tables.progress_names = {"opn_entrypoint"};
        common.LevelLoad("level", "std", "rm_entrypoint", jump);
    }
};

namespace {
const bool known = Modules::at<MainChapter>("assets/levels/level/mod_level");
}

} // namespace game
