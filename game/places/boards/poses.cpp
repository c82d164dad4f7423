#include "game/places/boards/poses.h"

#include "game/places/sequence.h"

namespace game {

PosePuzzle::Poses PosePuzzle::all(Which which) const {
    Poses poses;
    for (const Part& part : parts_) poses.push_back(part.*which);
    return poses;
}

bool PosePuzzle::possible(const Value& kept) const {
    if (!kept.is_array() || kept.size() != parts_.size()) return false;
    for (int part = 0; part < count(); ++part)
        if (!kept[part].is_number_integer() || kept[part] < 0 || kept[part] >= parts_[part].poses)
            return false;
    return kept != Value(all(&Part::goal));
}

void PosePuzzle::set_up(const Value& kept) {
    poses_ = possible(kept) ? kept.get<Poses>() : all(&Part::start);
    for (int part = 0; part < count(); ++part) {
        on_click(*this, parts_[part].handle, [this, part] { click(part); }, parts_[part].hover);
        scene.set(parts_[part].handle, repeats, 1);
        show_pose(part, poses_[part]);
    }
}

// -- a move

void PosePuzzle::click(int part) {
    if (!begin_move()) return;
    clicked();
    go(part, next_pose(part), [this] { moved(); });
}

void PosePuzzle::go(int part, int pose, Action end) {
    turn(part, poses_[part], pose, [this, part, pose, end = std::move(end)] {
        poses_[part] = pose;
        show_pose(part, pose);
        end();
    });
}

// -- reset and skip

void PosePuzzle::go_all_the_way(int part, int pose, Action end) {
    if (poses_[part] == pose) return end();
    go(part, all_ == Turn::together_through_each_pose ? next_pose(part) : pose,
       [this, part, pose, end = std::move(end)] { go_all_the_way(part, pose, end); });
}

void PosePuzzle::turn_all(Which which, Action end) {
    Acts turns;
    for (int part = 0; part < count(); ++part)
        turns.push_back([this, part, which](const Services&, Action next) {
            go_all_the_way(part, parts_[part].*which, std::move(next));
        });
    run(*this, all_ == Turn::one_after_the_other ? turns : Acts{together(turns)}, std::move(end));
}

} // namespace game
