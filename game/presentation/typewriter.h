// Texts that are typed letter by letter.
#pragma once

#include "game/core/module.h"

#include <map>

namespace game {

class Typewriter : public Module {
  public:
    explicit Typewriter(const Services& services) : Module(services, "common_impl") {}

    /// Types a text into `obj` in `time` seconds, in place of one that is still being typed there.
    void PrintText(const std::string& obj, const std::string& text_id, double time = 3,
                   Action func_end = {});
    /// Shows the whole text at once.
    void ShowText(const std::string& obj);

  private:
    struct Typing {
        std::string text_id;
        double time;
        Action end;
    };
    void type(const std::string& obj, std::size_t letters);

    std::map<std::string, Typing> typed_;
};

} // namespace game
