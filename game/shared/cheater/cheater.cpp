#include "game/shared/cheater/cheater.h"

#include "game/modules.h"

namespace game {

namespace {
const bool known = Modules::at<Cheater>("assets/shared/cheater/mod_cheater");
}

Cheater::Cheater(const Services& services) : Module(services, "cheater") {
    offer("Init", &Cheater::Init);
    listen(message::CONSOLE_KEY, [this](const auto&, const Value& record) {
        key_pressed(static_cast<int>(as_number(record.at("code"))));
    });
}

void Cheater::Init() {
    bot_.BotInit();
}

void Cheater::key_pressed(int code) {
    if (code == 'Q') bot_.BotKey();
}

} // namespace game
