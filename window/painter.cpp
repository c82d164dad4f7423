#include "window/painter.h"

#include "window/particles.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>
#include <vector>

namespace window {

using namespace engine;
using enum Property;

namespace {

constexpr Tint BLACK{0, 0, 0}, PLATE{0.13, 0.16, 0.2}, ZONE{1, 0.9, 0.6, 0.25},
    LIGHT{1, 0.85, 0.55, 0.5}, GLOW{1, 0.8, 0.32}, SHADE{0.12, 0.12, 0.3, 0.6},
    CAST{0.1, 0.08, 0.2, 0.37}, NAME{0.93, 0.94, 0.96, 0.85}, MOUSE{1, 0.4, 0.3};

constexpr double LARGE = 400; // a picture at least this wide is the ground on which things lie

/// No clipping: the window cuts off whatever does not fit, and more exactly than SDL's clipping.
constexpr Rect EVERYWHERE{-5000, -5000, 10000, 10000};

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

/// The largest area with the shape of the picture that fits in, centred.
Rect fitted(SDL_Texture* picture, const Rect& area) {
    int w = 1, h = 1;
    SDL_QueryTexture(picture, nullptr, nullptr, &w, &h);
    const double scale = std::min(area.w / w, area.h / h);
    return {area.x + (area.w - w * scale) / 2, area.y + (area.h - h * scale) / 2, w * scale,
            h * scale};
}

/// Leans and stretches the picture from the middle of its lower edge, so that its farthest edge
/// moves by that many pixels.
Transform standing(const Rect& area, const Look& look) {
    const Vec foot{area.x + area.w / 2, area.y + area.h};
    return Transform::placed(foot, {1, 1 + look.stretch / area.h},
                             look.lean / std::max(area.w / 2, area.h)) *
           Transform{.at = foot * -1};
}

Owned<SDL_Surface> draw_soft_dot() {
    constexpr int SIZE = 32;
    Owned<SDL_Surface> dot(
        SDL_CreateRGBSurfaceWithFormat(0, SIZE, SIZE, 32, SDL_PIXELFORMAT_RGBA32));
    for (int y = 0; y < SIZE; ++y)
        for (int x = 0; x < SIZE; ++x) {
            const double from_middle =
                2 * std::hypot(x + 0.5 - SIZE / 2, y + 0.5 - SIZE / 2) / SIZE;
            const double light = std::pow(std::max(0.0, 1 - from_middle), 2);
            auto* pixel = static_cast<Uint8*>(dot->pixels) + y * dot->pitch + 4 * x;
            std::fill_n(pixel, 3, Uint8{255});
            pixel[3] = static_cast<Uint8>(255 * light);
        }
    return dot;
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

Tint::operator SDL_Color() const {
    const auto byte = [](double part) {
        return static_cast<Uint8>(std::lround(255 * std::clamp(part, 0.0, 1.0)));
    };
    return {byte(r), byte(g), byte(b), byte(a)};
}

Painter::Painter(SDL_Renderer& renderer, const Engine& engine)
    : renderer_(renderer),
      engine_(engine),
      fonts_(engine.asset("assets/fonts")),
      pictures_(renderer, engine),
      things_(engine.folders.assets / "things/"),
      soft_dot_(SDL_CreateTextureFromSurface(&renderer, draw_soft_dot().get())),
      texts_(renderer) {}

void Painter::paint() {
    update_sharpness();
    clip(EVERYWHERE);
    places_.clear();
    missing_.clear();
    draw_calls_ = 0;
    shown_before_ = std::exchange(shown_, {});
    hidden_by_ = film_over_all(engine_.scene.top());
    object(engine_.scene.top(), {}, EVERYWHERE);
    // Hidden objects of these places may be seen next: each frame prepares the pictures of one
    // place.
    if (!places_.empty())
        if (const Object* next = engine_.scene.find(places_[next_place_++ % places_.size()]))
            prepare(*next);
    pictures_.next_frame();
    texts_.next_frame();
}

/// While the window is being resized, old textures are stretched. They are drawn again only when
/// the size has settled.
void Painter::update_sharpness() {
    constexpr int SETTLED = 15; // frames
    const float before = std::exchange(scale_, 1);
    SDL_RenderGetScale(&renderer_, &scale_, nullptr);
    still_ = scale_ == before ? still_ + 1 : 0;
    if (sharpness_ == 0 || still_ == SETTLED) sharpness_ = scale_;
}

void Painter::mark_mouse() {
    const Vec at = engine_.pointer.place();
    const double size = engine_.pointer.button_down() ? 40 : 24;
    blend_ = SDL_BLENDMODE_BLEND;
    stamp(soft_dot_.get(), {.at = at}, {-size / 2, -size / 2, size, size}, MOUSE);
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
    if (object.is(croprect_init)) clip(shown);
    if (&object == hidden_by_) hidden_by_ = nullptr;
    // Groups are visited even behind a film: they tell which places may be seen next.
    if (!hidden_by_ || object.kind == Kind::group) own_look(object, place, tint);
    for (const Object* child : object.drawn()) this->object(*child, tint, shown);
    if (object.is(croprect_init)) clip(clip_above);
}

/// The topmost film that fills the screen. Nothing behind it has to be drawn.
const Object* Painter::film_over_all(const Object& object) const {
    if (!object.is(visible) || object[alp] < 1 || object.is(croprect_init)) return nullptr;
    for (auto child = object.drawn().rbegin(); child != object.drawn().rend(); ++child)
        if (const Object* film = film_over_all(**child)) return film;
    const bool fills_screen = object.kind == Kind::video && shown_before_.contains(object.name) &&
                              Scene::drawn_area(object).w >= FULL_SCREEN;
    return fills_screen ? &object : nullptr;
}

void Painter::own_look(const Object& object, const Transform& place, Tint tint) {
    blend_ = object[blendmode] == 2 ? SDL_BLENDMODE_ADD : SDL_BLENDMODE_BLEND;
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
            as_one(seen.a,
                   [&] { one_look(object, look, behind, place, drawn, {seen.r, seen.g, seen.b}); });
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
        file = shown_before_[object.name].file;
        painted = texture(file, drawn, seen, place);
    }
    if (!painted) return miss(look.file);
    // A background is stretched to fill the screen: rounded to whole pixels it would leave a gap.
    const Rect whole = drawn.w >= FULL_SCREEN ? seen : fitted(painted, seen);
    const Transform stands = place * standing(whole, look);
    if (file.starts_with(things_) && blend_ != SDL_BLENDMODE_ADD)
        stamp(painted, stands * Transform{.at = {0.05 * whole.w, 0.07 * whole.w}}, whole,
              tint * CAST);
    const bool rests = shown_before_[object.name].at == stands.at;
    stamp(painted, stands, whole, tint, nullptr, rests);
    shown_[object.name] = {std::move(file), stands.at};
}

/// Draws several things as one transparent picture. If each were transparent by itself, they would
/// show through each other. Together they fill the screen, so the layer needs no alpha channel.
void Painter::as_one(double opacity, const std::function<void()>& draw) {
    const int w = static_cast<int>(std::lround(screen().w * scale_));
    const int h = static_cast<int>(std::lround(screen().h * scale_));
    SDL_Point size{};
    SDL_QueryTexture(layer_.get(), nullptr, nullptr, &size.x, &size.y);
    if (size.x != w || size.y != h)
        layer_.reset(
            SDL_CreateTexture(&renderer_, SDL_PIXELFORMAT_RGB888, SDL_TEXTUREACCESS_TARGET, w, h));
    SDL_SetRenderTarget(&renderer_, layer_.get());
    SDL_RenderSetScale(&renderer_, scale_, scale_);
    SDL_SetRenderDrawColor(&renderer_, 0, 0, 0, 0);
    SDL_RenderClear(&renderer_);
    draw();
    SDL_SetRenderTarget(&renderer_, nullptr); // the window has kept its own scale and clipping
    stamp(layer_.get(), {}, screen(), {1, 1, 1, opacity});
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
    blend_ = SDL_BLENDMODE_BLEND;
}

/// True for objects of the room that are not shown behind a picture: those that the picture leaves
/// out by name, gates with their lights, people who are speaking, and other films.
bool Painter::left_out(const Object& object) const {
    return object.name.starts_with('g') || object.name.starts_with("dlg_") ||
           std::ranges::count(behind_->without, object.name) > 0 ||
           (object.kind == Kind::video && Scene::drawn_area(object).w >= FULL_SCREEN);
}

/// Lights an object up in the shape of its picture: a halo behind it, and more light on itself.
void Painter::shine(const Object& object, Tint tint) {
    constexpr double PIXEL = 3, REACH = PIXEL * HALO; // a coarse texture is enough for a soft edge
    const Transform place = eye_ * Scene::transform(object);
    const Rect drawn = Scene::drawn_area(object);
    blend_ = SDL_BLENDMODE_BLEND;
    for (const Look& look : pictures_.looks_of(object))
        if (SDL_Texture* halo = pictures_.halo(look.file, Vec{drawn.w, drawn.h} * (1 / PIXEL))) {
            const Rect whole = fitted(
                halo, {drawn.x - REACH, drawn.y - REACH, drawn.w + 2 * REACH, drawn.h + 2 * REACH});
            stamp(halo, place * standing(whole, look), whole, tint * GLOW);
        }
    picture(object, place, tint);
    blend_ = SDL_BLENDMODE_ADD;
    picture(object, place, tint * LIGHT);
}

void Painter::unpainted(const Object& object, const Transform& place, Tint tint) {
    const Rect drawn = Scene::drawn_area(object);
    switch (stand_in_for(object)) {
    case StandIn::black:
        return fill(place, drawn, tint * BLACK);
    case StandIn::shadow:
        return stamp(soft_dot_.get(), place, drawn, tint * SHADE);
    case StandIn::light:
        if (!pictures_.looks_of(*object.parent).empty()) return shine(*object.parent, tint);
        blend_ = SDL_BLENDMODE_ADD;
        return stamp(soft_dot_.get(), place, drawn, tint * LIGHT);
    case StandIn::button:
        return button(place, drawn, tint);
    case StandIn::box:
        break;
    }
    if (drawn.w >= LARGE) on_painted_ground_ = false;
    const Rect bounds = place.bounds(drawn);
    if (bounds.w >= FULL_SCREEN) {
        fill(place, drawn, tint * PLATE);
    } else {
        const Tint fill = tint * color_of(object.kind);
        box(place, drawn, fill, fill * Tint{1.35, 1.35, 1.35});
    }
    // A name would show through the objects on the box.
    if (object.children.empty() || bounds.w >= FULL_SCREEN) name(object, bounds, tint.a);
}

void Painter::panel(const Object& object, const Transform& place, Tint tint) {
    const std::vector<Vec>& at = object.corners;
    if (at.size() == 4) fill({place(at[0]), place(at[1]), place(at[2]), place(at[3])}, tint);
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
            stamp(painted, place,
                  {x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]}, tint, &part);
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
    box(place, clicked, {0, 0, 0, 0}, tint * ZONE);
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
            stamp(soft_dot_.get(), place, {particle.at.x - w / 2, particle.at.y - h / 2, w, h},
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
        line(place, at, words, object.properties[Words::font], size, tint * Tint{r, g, b}, outline);
        at.y += height;
    }
    if (engine_.pointer.text_edit() == &object)
        fill(place, {at.x + width(lines.back()) + 1, at.y - 1.5 * height, 2, height},
             tint * Tint{r, g, b});
}

// -- basic shapes

void Painter::box(const Transform& place, const Rect& area, Tint fill, Tint border) {
    const std::array<Vec, 4> corners = place.corners(area);
    if (fill.a > 0) this->fill(place, area, fill);
    std::array<SDL_FPoint, 5> edges;
    std::ranges::transform(std::array{0, 1, 3, 2, 0}, edges.begin(),
                           [&](std::size_t corner) { return on_screen(corners[corner]); });
    const SDL_Color color = border;
    SDL_SetRenderDrawBlendMode(&renderer_, blend_);
    SDL_SetRenderDrawColor(&renderer_, color.r, color.g, color.b, color.a);
    ++draw_calls_;
    SDL_RenderDrawLinesF(&renderer_, edges.data(), static_cast<int>(edges.size()));
}

/// Writes the name of an unpainted object in the middle of its box, or in the corner of a
/// background.
void Painter::name(const Object& object, const Rect& bounds, double opacity) {
    constexpr double SIZE = 11, HEIGHT = 13, SPACE = 4;
    const Tint tint = NAME * Tint{1, 1, 1, opacity};
    const auto width = [&](std::string_view line) {
        return fonts_.width("", SIZE, std::string(line));
    };
    const std::string words = caption(object, engine_.texts);
    if (bounds.w >= FULL_SCREEN)
        return line({}, {std::max(bounds.x, screen().x) + 12, bounds.y + 16}, words, "", SIZE,
                    tint * Tint{1, 1, 1, 0.5});

    const auto lines = wrapped(words, bounds.w - 2 * SPACE, width);
    const double height = HEIGHT * static_cast<double>(lines.size());
    if (height > bounds.h || width(*std::ranges::max_element(lines, {}, width)) > bounds.w) return;
    double y = bounds.y + (bounds.h - height + HEIGHT) / 2;
    for (const std::string& words_in_line : lines) {
        line({}, {bounds.x + (bounds.w - width(words_in_line)) / 2, y}, words_in_line, "", SIZE,
             tint);
        y += HEIGHT;
    }
}

double Painter::line_width(const Properties& text, std::string_view line) {
    return fonts_.width(text[Words::font], text[font_size], std::string(line));
}

void Painter::line(const Transform& place, Vec at, const std::string& text, const std::string& font,
                   double size, Tint tint, Outline outline) {
    if (text.empty()) return;
    const double pixels = size * sharpness_;
    const int grown = static_cast<int>(std::lround(outline.size * sharpness_));
    const bool upright = place.xx == 1 && place.xy == 0 && place.yx == 0 && place.yy == 1;
    const auto draw = [&](int margin, Tint color) {
        SDL_Texture* letters = texts_.get({text, font, pixels, margin}, [&] {
            return fonts_.picture(font, pixels, margin, text);
        });
        SDL_Rect all{};
        if (!letters || SDL_QueryTexture(letters, nullptr, nullptr, &all.w, &all.h) != 0) return;
        const double scale = size / pixels, w = all.w * scale, h = all.h * scale;
        stamp(letters, place, {at.x - margin * scale, at.y - h / 2, w, h}, color,
              upright ? &all : nullptr); // aligned to whole pixels, or letters would blur
    };
    if (grown > 0) draw(grown, outline.tint);
    draw(0, tint);
}

/// Uses triangles only for turned areas: without a graphics card SDL needs far longer for them.
void Painter::fill(const Transform& place, const Rect& area, Tint tint) {
    if (place.xy != 0 || place.yx != 0) return fill(place.corners(area), tint);
    const Rect seen = place.bounds(area);
    const SDL_FPoint corner = on_screen({seen.x, seen.y});
    const SDL_FRect there =
        on_pixels({corner.x, corner.y, static_cast<float>(seen.w), static_cast<float>(seen.h)});
    const SDL_Color color = tint;
    SDL_SetRenderDrawBlendMode(&renderer_, blend_);
    SDL_SetRenderDrawColor(&renderer_, color.r, color.g, color.b, color.a);
    ++draw_calls_;
    SDL_RenderFillRectF(&renderer_, &there);
}

void Painter::fill(const std::array<Vec, 4>& corners, Tint tint) {
    std::array<SDL_Vertex, 4> vertices;
    std::ranges::transform(corners, vertices.begin(),
                           [&](Vec at) { return SDL_Vertex{on_screen(at), tint, {}}; });
    constexpr std::array TRIANGLES = {0, 1, 2, 2, 1, 3};
    SDL_SetRenderDrawBlendMode(&renderer_, blend_);
    ++draw_calls_;
    SDL_RenderGeometry(&renderer_, nullptr, vertices.data(), static_cast<int>(vertices.size()),
                       TRIANGLES.data(), static_cast<int>(TRIANGLES.size()));
}

/// Uses no triangles: without a graphics card SDL would read beyond the end of the texture.
void Painter::stamp(SDL_Texture* picture, const Transform& place, const Rect& area, Tint tint,
                    const SDL_Rect* part, bool rests) {
    const double w = area.w * std::hypot(place.xx, place.yx);
    const double h = area.h * std::hypot(place.xy, place.yy);
    const SDL_FPoint middle = on_screen(place({area.x + area.w / 2, area.y + area.h / 2}));
    SDL_FRect there{middle.x - static_cast<float>(w / 2), middle.y - static_cast<float>(h / 2),
                    static_cast<float>(w), static_cast<float>(h)};
    const SDL_Color color = tint;
    Uint32 format = 0;
    SDL_Rect all{};
    SDL_QueryTexture(picture, &format, nullptr, &all.w, &all.h);
    const SDL_Rect& taken = part ? *part : all;
    const bool solid = !SDL_ISPIXELFORMAT_ALPHA(format);
    const bool own_size = place.xy == 0 && place.yx == 0 && place.xx == place.yy &&
                          std::lround(there.w * scale_) == taken.w &&
                          std::lround(there.h * scale_) == taken.h;
    const bool on_grid = part || (own_size && ((solid && rests) || w >= FULL_SCREEN));
    if (on_grid) there = on_pixels(there);
    // Without a graphics card, blending and smoothing pixels takes most of the time: avoid both if
    // possible.
    const bool covers = solid && color.a == 255 && blend_ == SDL_BLENDMODE_BLEND;
    SDL_SetTextureBlendMode(picture, covers ? SDL_BLENDMODE_NONE : blend_);
    SDL_SetTextureScaleMode(picture,
                            on_grid && own_size ? SDL_ScaleModeNearest : SDL_ScaleModeLinear);
    SDL_SetTextureColorMod(picture, color.r, color.g, color.b);
    SDL_SetTextureAlphaMod(picture, color.a);
    ++draw_calls_;
    SDL_RenderCopyExF(&renderer_, picture, part, &there,
                      std::atan2(place.yx, place.xx) * 180 / std::numbers::pi, nullptr,
                      place.area() < 0 ? SDL_FLIP_VERTICAL : SDL_FLIP_NONE);
}

/// Aligns an area to whole pixels, so that adjacent parts share their edges. Without a graphics
/// card SDL cuts off fractions of pixels, and the background would show between them.
SDL_FRect Painter::on_pixels(const SDL_FRect& part) const {
    constexpr float SPARE = 0.01F;
    const auto edge = [&](float at) { return std::floor(at * scale_ + 0.5F + SPARE); };
    const float left = edge(part.x), top = edge(part.y);
    return {(left + SPARE) / scale_, (top + SPARE) / scale_,
            (edge(part.x + part.w) - left + SPARE) / scale_,
            (edge(part.y + part.h) - top + SPARE) / scale_};
}

SDL_FPoint Painter::on_screen(Vec at) const {
    return {static_cast<float>(at.x - screen().x), static_cast<float>(at.y)};
}

void Painter::clip(const Rect& area) {
    const int left = static_cast<int>(std::floor(area.x - screen().x));
    const int top = static_cast<int>(std::floor(area.y));
    const SDL_Rect pixels{left, top,
                          static_cast<int>(std::ceil(area.x - screen().x + area.w)) - left,
                          static_cast<int>(std::ceil(area.y + area.h)) - top};
    SDL_RenderSetClipRect(&renderer_, &pixels);
}

Rect Painter::screen() const {
    const double width = engine_.platform.application_width;
    return {(1024 - width) / 2, 0, width, 768};
}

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
    return pictures_.get(file, Vec{seen.w, seen.h} * (sharpness_ * scale),
                         {(seen.x - drawn.x) / drawn.w, (seen.y - drawn.y) / drawn.h,
                          seen.w / drawn.w, seen.h / drawn.h},
                         when);
}

/// Notes a picture that is not ready, and for which there is no older one to show.
void Painter::miss(const std::string& file) {
    if (pictures_.is_coming(file)) missing_.push_back(file);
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
