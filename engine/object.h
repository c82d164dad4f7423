// One object of the scene: its properties, and its place in the tree.
#pragma once

#include "engine/clock.h"
#include "engine/geometry.h"
#include "engine/handler.h"
#include "engine/kind.h"
#include "engine/property.h"

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace engine {

/// An optional value that few objects have: it takes only a pointer in the others. Copies are deep.
template<class T>
class Rare {
  public:
    Rare() = default;
    Rare(const Rare& o) : value_(o.value_ ? std::make_unique<T>(*o.value_) : nullptr) {}
    Rare(Rare&&) noexcept = default;
    Rare& operator=(Rare o) noexcept { return value_ = std::move(o.value_), *this; }

    const T* get() const { return value_.get(); }
    T& make() { return value_ ? *value_ : *(value_ = std::make_unique<T>()); }

  private:
    std::unique_ptr<T> value_;
};

/// The numbers, texts and handlers of an object, which can be copied to another.
class Properties {
  public:
    Properties();

    double operator[](Property p) const {
        return p < Property::dense_count ? numbers_[static_cast<std::size_t>(p)] : named(p);
    }
    void write(Property p, double value) {
        if (p < Property::dense_count)
            numbers_[static_cast<std::size_t>(p)] = value;
        else
            write_named(p, value);
    }

    const std::string& operator[](Words which) const;
    void write(Words which, std::string value);

    const Handler& operator[](On event) const;
    void write(On event, Handler handler);

  private:
    using Named = std::vector<std::pair<Property, double>>;
    double named(Property p) const;
    void write_named(Property p, double value);

    std::array<double, static_cast<std::size_t>(Property::dense_count)> numbers_;
    std::string res_;
    Rare<Named> named_;
    Rare<std::array<std::string, static_cast<std::size_t>(Words::count) - 1>> words_; // not `res`
    Rare<std::array<Handler, static_cast<std::size_t>(On::count)>> handlers_;
};

/// A function of an animated sprite, or the one film of a video.
struct Clip {
    std::string name;
    double frames = 60; // at 60 a second
    bool loops = false;
};

/// A named, moving point of an animated sprite, to which other objects can be tied.
struct TagPoint {
    std::string name;
    std::vector<std::pair<double, Vec>> places; // by frame
    Vec at(double frame) const;
};

/// What the scene data says about an object besides its properties.
struct Media {
    std::vector<Clip> clips;
    std::vector<TagPoint> tags;
    bool counts_up = false; // a timer without an end
    bool autoplay = false;  // a video that runs by itself
};

/// How far a sprite function, a film or a timer has got. It runs while `playing` is set.
struct Playback {
    Moment elapsed = 0, length = 0;
    std::uint64_t serial = 0; // in the order of the starts
    bool begun = false;       // a function or film that continues where it stopped
    bool at_end = false;      // a film that has ended: played again, it starts over
    Action end;               // a timer keeps it for its next run
    /// See Motion::dropped_at.
    bool shows_dropped = false;
};

struct alignas(64) Object { // a cache line: the pointer tests thousands in each update
    Object(std::string name, Kind kind) : kind(kind), name(std::move(name)) {}

    Properties properties;
    std::vector<Object*> children; // in child order
    Object* parent = nullptr;
    Kind kind;
    enum class Follow : std::uint8_t { all, place_only, tag_point } follow = Follow::all;
    bool dropped = false; // its drop handler is running: if the handler moves it, it stays there

    const std::string name;
    std::string tag;            // the point of the parent that the object is tied to
    std::optional<Vec> carried; // where it is in the field while it is dragged
    std::vector<Vec> corners;   // of a grid picture, row by row
    Rare<Media> media;

    int animations = 0; // of its properties, running now
    Playback playback;  // of a sprite, a video or a timer

    double operator[](Property p) const { return properties[p]; }
    bool is(Property p) const { return properties[p] != 0; }

    /// The current function of a sprite, or the film of a video. If the scene data has none, it
    /// lasts a second.
    const Clip& clip() const;

    /// The children in drawing order, from back to front.
    const std::vector<Object*>& drawn() const;
    mutable std::vector<Object*> sorted;
    mutable bool in_order = true; // child order is drawing order
};

} // namespace engine
