#include "game/presentation/typewriter.h"

namespace game {

void Typewriter::PrintText(const std::string& obj, const std::string& text_id, double time,
                           Action func_end) {
    typed_[obj] = {text_id, time, std::move(func_end)};
    scene.create("tmr_" + obj, Kind::timer, obj);
    type(obj, 1);
}

void Typewriter::type(const std::string& obj, std::size_t letters) {
    const Typing& typing = typed_[obj];
    const std::string text = engine.texts[typing.text_id];
    const std::size_t all = engine::characters(text);
    if (letters > all) return ShowText(obj);
    scene.set(obj, disprawtext, 1);
    scene.set(obj, Words::text, std::string(engine::first_characters(text, letters)));
    motion.start_timer("tmr_" + obj, typing.time / static_cast<double>(all),
                       [this, obj, letters] { type(obj, letters + 1); });
}

void Typewriter::ShowText(const std::string& obj) {
    const auto typing = typed_.extract(obj);
    if (!typing) return;
    scene.remove("tmr_" + obj);
    scene.set(obj, disprawtext, 0);
    scene.set(obj, Words::text, typing.mapped().text_id);
    if (typing.mapped().end) typing.mapped().end();
}

} // namespace game
