// What lies hidden in the scenes for collectors: pieces of three pictures, and things that change
// their shape. Each is taken once, however often its chapter is played.
#include "game/core/profile_state.h"
#include "game/interface/interface.h"
#include "game/rules/hint_table.h"

namespace game {

namespace {

constexpr char PIECE[] = "spr_puzzle_", MINIATURE[] = "anm_morphcollect_";

struct HidingPlace {
    std::string room, zone;
};

/// By the number of the piece; each act has a picture of twelve.
const HidingPlace HIDING_PLACES[] = {
    // first act
    {"entrypoint", "housedoor"},
    {"mansion", "burrow"},
    {"hall", "sewingmachine"},
    {"cabinet", "worktable"},
    {"cabinet", "fairplace"},
    {"nearshop", "icecastle"},
    {"river", "icehole"},
    {"shop", "showcase"},
    {"hall", "cupboard"},
    {"street", "artiststuff"},
    {"entrypoint", "snowman"},
    {"street", "tree"},
    // second act
    {"workshop", "buffet"},
    {"workshop", "sewingtable"},
    {"secondfloor", "floorshelfs"},
    {"citystreets", "streetfirtree"},
    {"secondfloor", "phonetable"},
    {"dressroom", "manequin"},
    {"citystreets", "sweettruck"},
    {"bedroom", "drawings"},
    {"jewelryshop", "jewelrywall"},
    {"jewelryshop", "jewelryshowcase"},
    {"bedroom", "nearbed"},
    {"dressroom", "wardrobewithcells"},
    // third act
    {"attic", "boxwithtoys"},
    {"backyard", "arbourroof"},
    {"newyard", "angels"},
    {"newyard", "fountain"},
    {"newyard", "lantern"},
    {"newhall", "cerber"},
    {"newhall", "coffeetable"},
    {"newhall", "newfireplace"},
    {"floor", "bear"},
    {"floor", "commode"},
    {"chapel", "chapelzz"},
    {"newhall", "cerber"}};

/// In an edition without collectibles, all of them count as taken.
void remove_taken(const Services& s, const char* set, const char* thing) {
    const auto& edition = s.engine.configuration.edition;
    int number = 0;
    for (Value& taken : s.profile.state()["achievements"][set]) {
        const std::string object = thing + std::to_string(++number);
        if (!edition.collectors && !edition.survey) taken = true;
        if (as_flag(taken) && s.scene.exists(object)) s.scene.remove(object);
    }
}

} // namespace

void Interface::ArrPuzzles() {
    int count = 0;
    for (const HidingPlace& place : HIDING_PLACES) {
        const std::string number = std::to_string(++count);
        // No zone waits for a piece that nobody can take.
        const engine::Object* piece = scene.find(PIECE + number);
        if (!piece || !piece->properties[On::mouse_down]) continue;
        hint.add("puzzle" + number, {.room = "rm_" + place.room,
                                     .zz = "zz_" + place.zone,
                                     .zz_gate = "gzz_" + place.room + "_" + place.zone});
    }
}

void Interface::CheckPuzzles() {
    remove_taken(*this, "puzzle", PIECE);
}

void Interface::CheckMorphing() {
    remove_taken(*this, "miniature", MINIATURE);
}

} // namespace game
