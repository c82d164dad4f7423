// Reads scene data: XML files in which an element is an object of the scene, its name the object's
// name, its attributes what differs from the default of its kind.
//
//     <rm_hall>
//         <spr_hall_cake at="610 420" size="80 60" click="rm_hall.get_cake" />
//         <anm_hall_door at="200 300" size="180 400" functions="open:48 idle:60*" />
//     </rm_hall>
//
// A place is at="x y"; rect="left top width height" is an input area of its own; a function or film
// has its length in frames at 60 a second, with a * where it loops; tag_hand="0 10 20, 30 40 50" is
// a point that objects can be tied to, by frame. All other attributes bear the names of properties.
// The roots of a file start off the scene.
#pragma once

#include "engine/calls.h"
#include "engine/scene.h"

#include <filesystem>

namespace engine {

/// Gives an object what all of its kind share; its own attributes come after.
using Shared = std::function<void(Object&)>;
/// The same data can be read again under other names: of the objects, and of the modules that their
/// bindings call.
using Renamed = std::function<std::string(std::string_view)>;

/// Throws DataFault, with file and line, at the first thing that is wrong.
void load_scene(const std::filesystem::path& file, Scene& scene, const Calls& calls,
                const Shared& shared = {}, const Renamed& renamed = {});

} // namespace engine
