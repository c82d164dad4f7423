#include "window/painter.h"

#include "window/particles.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>
#include <vector>

namespace window {

using namespace engine;
using enum Property;

namespace {

constexpr Tint BLACK{0, 0, 0}, PLATE{0.13, 0.16, 0.2}, ZONE{1, 0.9, 0.6, 0.25},
    LIGHT{1, 0.85, 0.55, 0.5}, GLOW{1, 0.8, 0.32}, SHADE{0.12, 0.12, 0.3, 0.6},
    NAME{0.93, 0.94, 0.96, 0.85}, MOUSE{1, 0.4, 0.3};

constexpr double LARGE = 400; // a picture at least this wide is the ground on which things lie

Tint color_of(Kind kind) {
    if (kind == Kind::sprite) return {0.35, 0.46, 0.38};
    if (kind == Kind::video) return {0.42, 0.36, 0.5};
    return {0.33, 0.42, 0.52};
}

std::string without_kind(const std::string& name) {
    return name.substr(name.find('_') + 1);
}

/// The name that players know: "Cake" for "spr_hall_cake".
std::string caption(const Object& object, const Texts& texts) {
    if (const std::string& text = object.properties[Words::text]; !text.empty()) return texts[text];
    const std::string own = without_kind(object.name);
    for (const std::string& thing : things_in(own))
        for (const char* family : {"pop_inv_", "pop_"})
            if (texts.has(family + thing)) return texts[family + thing];
    std::string words = without_kind(own); // and without the place
    std::ranges::replace(words, '_', ' ');
    return words;
}

/// "grm_hall_kitchen" leads to "rm_kitchen".
std::string behind(const std::string& gate) {
    return gate.substr(1, gate.find('_')) + gate.substr(gate.rfind('_') + 1);
}

Rect common_part(const Rect& a, const Rect& b) {
    const double left = std::max(a.x, b.x), top = std::max(a.y, b.y);
    return {left, top, std::min(a.x + a.w, b.x + b.w) - left, std::min(a.y + a.h, b.y + b.h) - top};
}

bool bears_caption(const Object& object) {
    return std::ranges::find(object.children, Kind::text, &Object::kind) != object.children.end();
}

bool lies_on_closed_gate(const Object& object) {
    return engine::is_click_zone(object.parent->name) && !object.parent->is(input);
}

/// What is drawn for an object without a picture.
enum class StandIn { black, shadow, light, button, box };

StandIn stand_in_for(const Object& object) {
    if (object.name.find("black") != std::string::npos) return StandIn::black;
    if (object.name.ends_with("_shadow")) return StandIn::shadow;
    if (object.name.ends_with("_focus") || object[blendmode] == 2) return StandIn::light;
    return bears_caption(object) ? StandIn::button : StandIn::box;
}

/// The area of the object's picture. The outline of a missing thing fills the place where the thing
/// is to be put, unless it has a size of its own.
Rect picture_area(const Object& object) {
    const Rect drawn = Scene::drawn_area(object);
    return object.kind == Kind::group && drawn.empty() ? Scene::input_area(object) : drawn;
}

/// The largest area with the shape of the picture that fits in, centred. Only its shadow, if it has
/// one, reaches beyond.
Rect fitted(SDL_Texture* picture, const Rect& area, Vec shadow = {}) {
    int all_w = 1, all_h = 1;
    SDL_QueryTexture(picture, nullptr, nullptr, &all_w, &all_h);
    const double w = std::round(all_w / (1 + shadow.x)), h = all_h - std::round(shadow.y * w);
    const double scale = std::min(area.w / w, area.h / h);
    return {area.x + (area.w - w * scale) / 2, area.y + (area.h - h * scale) / 2, all_w * scale,
            all_h * scale};
}

/// Leans and stretches the picture from the middle of its lower edge, so that its farthest edge
/// moves by that many pixels.
Transform standing(const Rect& area, const Look& look) {
    const Vec foot{area.x + area.w / 2, area.y + area.h};
    return Transform::placed(foot, {1, 1 + look.stretch / area.h},
                             look.lean / std::max(area.w / 2, area.h)) *
           Transform{.at = foot * -1};
}

} // namespace

bool needs_picture(const Object& object) {
    const bool drawn =
        object.kind == Kind::picture || object.kind == Kind::sprite || object.kind == Kind::video;
    const bool rests = object.kind == Kind::sprite && object.media.get() &&
                       object.properties[Words::function].empty();
    return drawn && !rests && !Scene::drawn_area(object).empty() &&
           stand_in_for(object) == StandIn::box;
}

Painter::Painter(SDL_Renderer& renderer, const Engine& engine)
    : engine_(engine),
      canvas_(renderer, engine),
      pictures_(renderer, engine),
      things_(engine.folders.assets / "things/") {}

void Painter::paint() {
    canvas_.next_frame();
    places_.clear();
    missing_.clear();
    shown_before_ = std::exchange(shown_, {});
    hidden_by_ = cover(engine_.scene.top());
    const auto draw = [this] { object(engine_.scene.top(), {}, EVERYWHERE); };
    canvas_.misplaces() ? canvas_.as_one(1, draw) : draw();
    // Hidden objects of these places may be seen next: each frame prepares the pictures of one
    // place.
    if (!places_.empty())
        if (const Object* next = engine_.scene.find(places_[next_place_++ % places_.size()]))
            prepare(*next);
    pictures_.next_frame();
}

void Painter::mark_mouse() {
    const Vec at = engine_.pointer.place();
    const double size = engine_.pointer.button_down() ? 40 : 24;
    canvas_.blend = SDL_BLENDMODE_BLEND;
    canvas_.spot({.at = at}, {-size / 2, -size / 2, size, size}, MOUSE);
}

// -- the tree

void Painter::object(const Object& object, Tint above, const Rect& clip_above) {
    if (!object.is(visible) || (behind_ && left_out(object))) return;
    const Tint tint = above * Tint{object[color_r], object[color_g], object[color_b], object[alp]};
    if (tint.a <= 0) return;
    const Transform place = eye_ * Scene::transform(object);
    Rect shown = clip_above;
    if (object.is(croprect_init))
        shown = common_part(shown, place.bounds({object[croprect_x], object[croprect_y],
                                                 object[croprect_w], object[croprect_h]}));
    if (shown.empty()) return;
    if (object.is(croprect_init)) canvas_.clip(shown);
    if (&object == hidden_by_) hidden_by_ = nullptr;
    canvas_.hidden = hidden_by_ != nullptr;
    own_look(object, place, tint);
    for (const Object* child : object.drawn()) this->object(*child, tint, shown);
    if (object.is(croprect_init)) canvas_.clip(clip_above);
}

/// The topmost film or opaque picture that fills the screen. Nothing behind it has to be drawn.
const Object* Painter::cover(const Object& object) {
    if (!object.is(visible) || object[alp] < 1 || object.is(croprect_init)) return nullptr;
    for (auto child = object.drawn().rbegin(); child != object.drawn().rend(); ++child)
        if (const Object* found = cover(**child)) return found;
    return covers_screen(object) ? &object : nullptr;
}

bool Painter::covers_screen(const Object& object) {
    const Rect drawn = Scene::drawn_area(object);
    if (drawn.w < FULL_SCREEN || !shown_before_.contains(object.name)) return false;
    const Transform place = Scene::transform(object);
    const Rect screen = canvas_.screen(), seen = common_part(place.bounds(drawn), screen);
    const bool turned = place.xy != 0 || place.yx != 0; // its corners may lie within the screen
    if (turned || seen.w < screen.w || seen.h < screen.h || object[blendmode] == 2) return false;
    const auto hides_all = [&](const Look& look) {
        return look == Look{look.file} && is_solid(texture(look.file, drawn, drawn, place));
    };
    return object.kind == Kind::video || std::ranges::any_of(pictures_.looks_of(object), hides_all);
}

void Painter::own_look(const Object& object, const Transform& place, Tint tint) {
    canvas_.blend = object[blendmode] == 2 ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND;
    switch (object.kind) {
    case Kind::group:
        return zone(object, place, tint);
    case Kind::sprite:
        if (object.media.get() && object.properties[Words::function].empty()) return;
        [[fallthrough]];
    case Kind::picture:
    case Kind::video:
        return picture(object, place, tint);
    case Kind::grid:
        return panel(object, place, tint);
    case Kind::particles:
        if (object.is(active) && !lies_on_closed_gate(object))
            sparks(object, place, tint * Tint{1, 1, 1, object[playing]});
        return;
    case Kind::text:
    case Kind::text_edit:
        return text(object, place, tint);
    case Kind::timer:
        return;
    }
}

// -- one object

void Painter::picture(const Object& object, const Transform& place, Tint tint) {
    const Rect drawn = picture_area(object);
    if (drawn.empty()) return;
    const auto looks = pictures_.looks_of(object);
    if (looks.empty()) return unpainted(object, place, tint);
    if (drawn.w >= LARGE) on_painted_ground_ = true;
    for (const Look& look : looks) {
        const Backdrop* behind = drawn.w >= FULL_SCREEN ? pictures_.backdrop(look.file) : nullptr;
        const Tint seen = tint * Tint{1, 1, 1, look.opacity};
        if (!behind || seen.a <= 0 || seen.a >= 1)
            one_look(object, look, behind, place, drawn, seen);
        else
            canvas_.as_one(seen.a, [&] {
                one_look(object, look, behind, place, drawn, {seen.r, seen.g, seen.b});
            });
    }
}

void Painter::one_look(const Object& object, const Look& look, const Backdrop* behind,
                       const Transform& place, const Rect& drawn, Tint tint) {
    if (behind && behind_) // it could be the same room, without end
        pictures_.report(look.file, "a room cannot be shown inside another room");
    else if (behind)
        backdrop(*behind, place, drawn, tint);
    std::string file = look.file;
    const Rect seen = seen_of(object, drawn);
    SDL_Texture* painted = texture(file, drawn, seen, place);
    if (look.opacity <= 0) return;
    if (!painted && !file.empty()) {
        // What the player has just dropped has left the pointer and must not vanish.
        if (object.playback.shows_dropped) miss(file);
        file = shown_before_[object.name].file;
        painted = texture(file, drawn, seen, place);
    }
    if (!painted) return miss(look.file);
    // A background is stretched to fill the screen: rounded to whole pixels it would leave a gap.
    const Vec shadow = file.starts_with(things_) ? SHADOW : Vec{};
    const Rect whole = drawn.w >= FULL_SCREEN ? seen : fitted(painted, seen, shadow);
    const Transform stands = place * standing(whole, look);
    const bool rests = shown_before_[object.name].at == stands.at;
    canvas_.stamp(painted, stands, whole, tint, nullptr, rests);
    shown_[object.name] = {std::move(file), stands.at};
}

/// Draws the part of the room that is seen behind a picture. While that picture is invisible, only
/// prepares the pictures of the room.
void Painter::backdrop(const Backdrop& behind, const Transform& place, const Rect& drawn,
                       Tint tint) {
    const Object* room = engine_.scene.find(behind.room);
    if (!room) return;
    const double scale = drawn.w / behind.seen.w;
    const Vec corner = Vec{drawn.x, drawn.y} - Vec{behind.seen.x, behind.seen.y} * scale;
    const Transform eye = std::exchange(eye_, place * Transform::placed(corner, {scale, scale}, 0));
    behind_ = &behind;
    for (const Object* thing : room->drawn())
        if (tint.a > 0)
            object(*thing, tint, EVERYWHERE);
        else if (thing->is(visible) && !left_out(*thing))
            prepare(*thing);
    behind_ = nullptr;
    eye_ = eye;
    canvas_.blend = SDL_BLENDMODE_BLEND;
}

/// True for objects of the room that are not shown behind a picture: those that the picture leaves
/// out by name, gates with their lights, people who are speaking, and other films.
bool Painter::left_out(const Object& object) const {
    return object.name.starts_with('g') || object.name.starts_with("dlg_") ||
           std::ranges::count(behind_->without, object.name) > 0 ||
           (object.kind == Kind::video && Scene::drawn_area(object).w >= FULL_SCREEN);
}

/// Lights up the object that the light lies on, in the shape of its picture: a halo behind it, and
/// more light on itself.
void Painter::shine(const Object& light, Tint tint) {
    constexpr double PIXEL = 3, REACH = PIXEL * HALO; // a coarse texture is enough for a soft edge
    const Object& object = *light.parent;
    const Transform place = eye_ * Scene::transform(object);
    const Rect drawn = Scene::drawn_area(object);
    canvas_.blend = SDL_BLENDMODE_BLEND;
    for (const Look& look : pictures_.looks_of(object))
        if (SDL_Texture* halo = pictures_.halo(look.file, Vec{drawn.w, drawn.h} * (1 / PIXEL))) {
            const Rect whole = fitted(
                halo, {drawn.x - REACH, drawn.y - REACH, drawn.w + 2 * REACH, drawn.h + 2 * REACH});
            canvas_.stamp(halo, place * standing(whole, look), whole,
                          tint * GLOW * Tint{1, 1, 1, look.opacity});
        }
    // From half strength on, the picture hides the halo, which would change its colours.
    picture(object, place, tint * Tint{1, 1, 1, std::min(2.0, 1 / light[alp])});
    canvas_.blend = SDL_BLENDMODE_ADD;
    picture(object, place, tint * LIGHT);
}

void Painter::unpainted(const Object& object, const Transform& place, Tint tint) {
    const Rect drawn = Scene::drawn_area(object);
    switch (stand_in_for(object)) {
    case StandIn::black:
        return canvas_.fill(place, drawn, tint * BLACK);
    case StandIn::shadow:
        return canvas_.spot(place, drawn, tint * SHADE);
    case StandIn::light:
        if (!pictures_.looks_of(*object.parent).empty()) return shine(object, tint);
        canvas_.blend = SDL_BLENDMODE_ADD;
        return canvas_.spot(place, drawn, tint * LIGHT);
    case StandIn::button:
        return button(place, drawn, tint);
    case StandIn::box:
        break;
    }
    if (drawn.w >= LARGE) on_painted_ground_ = false;
    const Rect bounds = place.bounds(drawn);
    if (bounds.w >= FULL_SCREEN) {
        canvas_.fill(place, drawn, tint * PLATE);
    } else {
        const Tint fill = tint * color_of(object.kind);
        canvas_.box(place, drawn, fill, fill * Tint{1.35, 1.35, 1.35});
    }
    // A name would show through the objects on the box.
    if (object.children.empty() || bounds.w >= FULL_SCREEN) name(object, bounds, tint.a);
}

void Painter::panel(const Object& object, const Transform& place, Tint tint) {
    const std::vector<Vec>& at = object.corners;
    if (at.size() == 4)
        canvas_.fill({place(at[0]), place(at[1]), place(at[2]), place(at[3])}, tint);
    if (at.size() != 16) return;
    const bool frame = object.name.find("frame") != std::string::npos; // its middle is transparent
    plate(frame ? "frame" : "panel", place, engine::bounds_of(at),
          std::min(32.0, distance(at[0], at[1])), tint);
}

/// Draws a picture of three by three parts at any size; only its corners are never stretched.
void Painter::plate(const std::string& name, const Transform& place, const Rect& area,
                    double corner, Tint tint) {
    const std::string file = pictures_.find("assets/interface/plates/" + name);
    const Rect whole{0, 0, 3 * corner, 3 * corner};
    SDL_Texture* painted = texture(file, whole, whole, place);
    if (!painted) return miss(file);
    int w = 0, h = 0;
    SDL_QueryTexture(painted, nullptr, nullptr, &w, &h);
    const std::array x = {area.x, area.x + corner, area.x + area.w - corner, area.x + area.w};
    const std::array y = {area.y, area.y + corner, area.y + area.h - corner, area.y + area.h};
    for (std::size_t row = 0; row < 3; ++row)
        for (std::size_t column = 0; column < 3; ++column) {
            const SDL_Rect part{static_cast<int>(column) * w / 3, static_cast<int>(row) * h / 3,
                                w / 3, h / 3};
            canvas_.stamp(painted, place,
                          {x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]}, tint,
                          &part);
        }
}

/// Draws a clickable area: as a button if it has a caption, or else as the outline that is painted
/// for it, or else, on an unpainted background, as a frame.
void Painter::zone(const Object& object, const Transform& place, Tint tint) {
    if (object.name.starts_with("rm_")) places_.push_back(object.name);
    const Rect clicked = Scene::input_area(object);
    const Rect bounds = place.bounds(clicked);
    if (!object.is(inputrect_init) || bounds.w >= FULL_SCREEN) return;
    if (bears_caption(object)) return button(place, clicked, tint);
    if (!pictures_.looks_of(object).empty()) return picture(object, place, tint);
    if (!object.is(input) || !object.is(active)) return;
    const bool gate = engine::is_click_zone(object.name);
    if (gate) places_.push_back(behind(object.name));
    if (on_painted_ground_) return; // the painted background shows what can be clicked
    canvas_.box(place, clicked, {0, 0, 0, 0}, tint * ZONE);
    const double foot = 20; // at the lower edge, clear of the names of objects behind
    if (gate || !object.properties[Words::text].empty())
        name(object, {bounds.x, bounds.y + bounds.h - foot, bounds.w, foot}, tint.a / 2);
}

void Painter::button(const Transform& place, const Rect& area, Tint tint) {
    plate("button", place, area, std::min(26.0, area.h / 2), tint);
}

/// Draws particles around their place or, if they have a mask, within the picture of that object
/// and only while it is visible.
void Painter::sparks(const Object& object, Transform place, Tint tint) {
    const Vec size = object[width] > 0 ? Vec{object[width], object[height]} : Vec{60, 60};
    Rect area{-size.x / 2, -size.y / 2, size.x, size.y};
    if (const std::string& name = object.properties[Words::mask]; !name.empty()) {
        const Object* mask = engine_.scene.find(name);
        if (!mask || !mask->parent || !mask->is(visible)) return;
        place = eye_ * Scene::transform(*mask);
        area = Scene::drawn_area(*mask);
        tint.a *= (*mask)[alp];
    }
    const bool few = engine_.settings.is(Setting::performance);
    for (const Particle& particle : particles_of(object.name, area, engine_.clock(), few)) {
        const auto [r, g, b] = particle.color;
        const auto dot = [&](double across, double down, Tint color) {
            const double w = across * particle.size, h = down * particle.size;
            canvas_.spot(place, {particle.at.x - w / 2, particle.at.y - h / 2, w, h},
                         tint * color * Tint{1, 1, 1, particle.opacity});
        };
        dot(1, 1, {r, g, b});
        if (!particle.has_rays) continue;
        dot(1.3, 0.2, {1, 1, 1});
        dot(0.2, 1.3, {1, 1, 1});
    }
}

void Painter::text(const Object& object, const Transform& place, Tint tint) {
    const Texts::Line shown = engine_.texts.line(object.properties);
    const auto [r, g, b] =
        shown.color.value_or(Color{object[text_r], object[text_g], object[text_b]});
    const double size = object[font_size], height = 1.2 * size;
    const auto width = [&](std::string_view line) { return line_width(object.properties, line); };
    const auto lines = wrapped(shown.text, object[wrap], width);
    Outline outline;
    if (object.is(display_outline))
        outline = {object[outline_size],
                   tint * Tint{object[outline_r], object[outline_g], object[outline_b]}};

    Vec at{0, object[drawoff_y] - height * static_cast<double>(lines.size() - 1) / 2};
    for (const std::string& words : lines) {
        at.x = object[drawoff_x] - (1 + object[align]) / 2 * width(words);
        canvas_.write(place, at, words, object.properties[Words::font], size, tint * Tint{r, g, b},
                      outline);
        at.y += height;
    }
    if (engine_.pointer.text_edit() == &object)
        canvas_.fill(place, {at.x + width(lines.back()) + 1, at.y - 1.5 * height, 2, height},
                     tint * Tint{r, g, b});
}

double Painter::line_width(const Properties& text, std::string_view line) {
    return canvas_.width(text[Words::font], text[font_size], std::string(line));
}

/// Writes the name of an unpainted object in the middle of its box, or in the corner of a
/// background.
void Painter::name(const Object& object, const Rect& bounds, double opacity) {
    constexpr double SIZE = 11, HEIGHT = 13, SPACE = 4;
    const Tint tint = NAME * Tint{1, 1, 1, opacity};
    const auto width = [&](std::string_view line) {
        return canvas_.width("", SIZE, std::string(line));
    };
    const std::string words = caption(object, engine_.texts);
    if (bounds.w >= FULL_SCREEN)
        return canvas_.write({}, {std::max(bounds.x, canvas_.screen().x) + 12, bounds.y + 16},
                             words, "", SIZE, tint * Tint{1, 1, 1, 0.5});

    const auto lines = wrapped(words, bounds.w - 2 * SPACE, width);
    const double height = HEIGHT * static_cast<double>(lines.size());
    if (height > bounds.h || width(*std::ranges::max_element(lines, {}, width)) > bounds.w) return;
    double y = bounds.y + (bounds.h - height + HEIGHT) / 2;
    for (const std::string& words_in_line : lines) {
        canvas_.write({}, {bounds.x + (bounds.w - width(words_in_line)) / 2, y}, words_in_line, "",
                      SIZE, tint);
        y += HEIGHT;
    }
}

// -- pictures

/// The visible part of a picture. A film that shows a room from close up needs only a part of its
/// background, which would be more than ten screens large.
Rect Painter::seen_of(const Object& object, const Rect& drawn) const {
    if (!behind_ || drawn.w < FULL_SCREEN) return drawn;
    const Transform place = Scene::transform(object);
    const Rect& seen = behind_->seen;
    const std::array corners = {place.inverse({seen.x, seen.y}),
                                place.inverse({seen.x + seen.w, seen.y + seen.h})};
    return common_part(drawn, engine::bounds_of(corners));
}

/// A texture for the size at which the picture is shown. It is not drawn again for a small change.
SDL_Texture* Painter::texture(const std::string& file, const Rect& drawn, const Rect& seen,
                              const Transform& place, Pictures::When when) {
    const double grown = std::sqrt(std::abs(place.area()));
    const double steps = std::max(0.0, std::ceil(2 * std::log2(grown / 1.15)));
    const double scale = seen.w < drawn.w ? grown : std::exp2(steps / 2); // a film's view is still
    return pictures_.get(file, Vec{seen.w, seen.h} * (canvas_.sharpness() * scale),
                         {(seen.x - drawn.x) / drawn.w, (seen.y - drawn.y) / drawn.h,
                          seen.w / drawn.w, seen.h / drawn.h},
                         when);
}

/// Notes a picture that should be seen but is not ready, and that no older one can replace.
void Painter::miss(const std::string& file) {
    if (!hidden_by_ && pictures_.is_coming(file)) missing_.push_back(file);
}

bool Painter::wait_for_pictures() {
    pictures_.wait_for(missing_);
    return !missing_.empty();
}

void Painter::prepare(const Object& object) {
    if (const Rect drawn = picture_area(object); !drawn.empty())
        for (const Look& look : pictures_.looks_of(object))
            texture(look.file, drawn, seen_of(object, drawn), eye_, Pictures::When::soon);
    for (const Object* child : object.children) prepare(*child);
}

} // namespace window
