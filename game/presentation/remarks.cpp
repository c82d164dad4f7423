#include "game/presentation/remarks.h"

#include "game/core/names.h"
#include "game/core/profile_state.h"

#include <algorithm>
#include <utility>

namespace game {

Remarks::Remarks(const Services& services) : Module(services, "common_impl") {
    // From scene data: a remark and the number of its wordings, or who says it and with which
    // voice.
    engine.calls.add(name, "ShowBbt", [this](const Arguments& given) {
        const auto argument = [&](std::size_t at) {
            return at < given.size() ? given[at] : Value();
        };
        const std::string remark = as_text(argument(0));
        if (argument(1).is_string())
            ShowBbt(remark, {as_text(argument(1)), as_text(argument(2)), as_text(argument(3))});
        else
            ShowBbt(remark, static_cast<int>(as_number(argument(1))), as_flag(argument(2)));
    });
}

void Remarks::ShowBbt(const std::string& remark, int variants, bool at_random) {
    if (!profile.custom_allows("text")) return;
    tell_console(remark);
    std::string text = "bbt_" + remark;
    if (variants > 1) text += "_" + std::to_string(next_wording(text, variants, at_random));
    replying_ = false;
    interface.BBTShow(text);
}

/// Many remarks say what a place still needs, which is useful to testers.
void Remarks::tell_console(const std::string& remark) {
    engine.calls.call_if_offered("cheater", "BbtPrg", {remark});
}

/// Chooses a wording. The profile keeps the number of the next one or, `at_random`, of the last
/// one.
int Remarks::next_wording(const std::string& text, int variants, bool at_random) {
    Value& kept = profile.state()["bbt"][text];
    const int number = std::clamp(static_cast<int>(as_number(kept)), 1, variants);
    if (at_random) {
        kept = engine.random.another(number, variants);
        return kept;
    }
    kept = number % variants + 1;
    return number;
}

void Remarks::ShowBbt(const std::string& remark, const Speaker& speaker) {
    tell_console(remark);
    replying_ = false;
    interface.BBTShow("bbt_" + remark, speaker);
}

void Remarks::Reply(const std::string& remark, int variants) {
    ShowBbt(remark, variants, true);
    replying_ = true;
}

void Remarks::WrongApply() {
    Value& last = profile.state()["wrongapply"]["wrongapply"];
    last = engine.random.another(static_cast<int>(as_number(last)), 4);
    Reply("wrongapply_" + as_text(last));
}

void Remarks::ReplyNeed(const std::string& need, bool carries) {
    if (!carries || told_ != need) {
        told_ = carries ? need : "";
        return Reply("need_" + need);
    }
    told_.clear(); // a third click gets the first answer again
    tell_console("need_" + need);
    Reply("have_it", 4);
}

void Remarks::EndReply() {
    if (std::exchange(replying_, false)) interface.BBTHide();
}

bool Remarks::ShowBbtOpn(const std::string& room) {
    const std::string remark = "opn_" + piece(room, 2);
    if (!engine.texts.has("bbt_" + remark) || engine.texts["bbt_" + remark].empty()) return false;
    ShowBbt(remark);
    return true;
}

} // namespace game
