// Reads scene data: XML files in which each element is an object of the scene. The element's name
// is the object's name, and its attributes set whatever differs from the defaults of its kind.
//
//     <rm_hall>
//         <spr_hall_cake at="610 420" size="80 60" click="rm_hall.get_cake" />
//         <anm_hall_door at="200 300" size="180 400" functions="open:48 idle:60*" />
//     </rm_hall>
//
// at="x y" is the place; rect="left top width height" an input area that differs from the size;
// functions have their lengths in frames, at 60 a second, and a * if they loop;
// tag_hand="0 10 20, 30 40 50" is a moving point to which objects can be tied, as frame, x and y.
// Most other attributes are named like properties. The outermost objects are not yet part of the
// visible scene.
#pragma once

#include "engine/calls.h"
#include "engine/scene.h"

#include <filesystem>

namespace engine {

/// Sets what all objects of a kind have in common, before the attributes of the object are read.
using Shared = std::function<void(Object&)>;
/// Gives objects, and the modules that their bindings call, other names than in the file, so that
/// the same data can be used twice.
using Renamed = std::function<std::string(std::string_view)>;

/// Throws DataFault, with file and line, at the first error.
void load_scene(const std::filesystem::path& file, Scene& scene, const Calls& calls,
                const Shared& shared = {}, const Renamed& renamed = {});

} // namespace engine
