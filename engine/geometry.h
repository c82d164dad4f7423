// Points, rectangles, and transforms between coordinate systems. x grows to the right, y down; a
// positive angle turns counter-clockwise on the screen.
//
// The field is what every screen shows: x from 0 to 1024 and y from 0 to 768. A wide screen shows
// more on both sides, in the same coordinates.
#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <span>

namespace engine {

struct Vec {
    double x = 0, y = 0;

    friend Vec operator+(Vec a, Vec b) { return {a.x + b.x, a.y + b.y}; }
    friend Vec operator-(Vec a, Vec b) { return {a.x - b.x, a.y - b.y}; }
    friend Vec operator*(Vec a, double k) { return {a.x * k, a.y * k}; }
    friend bool operator==(Vec, Vec) = default;
};

inline double distance(Vec a, Vec b) {
    return std::hypot(a.x - b.x, a.y - b.y);
}

struct Rect {
    double x = 0, y = 0, w = 0, h = 0; // left, top, width, height

    bool empty() const { return w <= 0 || h <= 0; }
    bool holds(Vec p) const { return p.x >= x && p.x < x + w && p.y >= y && p.y < y + h; }
    bool meets(const Rect& o) const {
        return !empty() && !o.empty() && x < o.x + o.w && o.x < x + w && y < o.y + o.h &&
               o.y < y + h;
    }
};

/// The smallest upright rectangle around them.
inline Rect bounds_of(std::span<const Vec> points) {
    const auto [left, right] = std::ranges::minmax(points, {}, &Vec::x);
    const auto [top, bottom] = std::ranges::minmax(points, {}, &Vec::y);
    return {left.x, top.y, right.x - left.x, bottom.y - top.y};
}

/// Converts points from an object's own coordinates to those of its parent, or of the field.
struct Transform {
    double xx = 1, xy = 0, yx = 0, yy = 1; // x' = xx x + xy y + at.x, y' = yx x + yy y + at.y
    Vec at;

    static Transform placed(Vec at, Vec scale, double angle) {
        if (angle == 0) return {scale.x, 0, 0, scale.y, at};
        const double c = std::cos(angle), s = std::sin(angle);
        return {c * scale.x, s * scale.y, -s * scale.x, c * scale.y, at};
    }

    Vec operator()(Vec p) const { return {xx * p.x + xy * p.y + at.x, yx * p.x + yy * p.y + at.y}; }

    /// Applies `inner` first, then this.
    Transform operator*(const Transform& inner) const {
        return {xx * inner.xx + xy * inner.yx, xx * inner.xy + xy * inner.yy,
                yx * inner.xx + yy * inner.yx, yx * inner.xy + yy * inner.yy, (*this)(inner.at)};
    }

    /// The factor by which areas grow; negative if the transform mirrors them.
    double area() const { return xx * yy - xy * yx; }

    /// The inverse of operator(); only if area() is not 0.
    Vec inverse(Vec p) const {
        const Vec d = p - at;
        return {(yy * d.x - xy * d.y) / area(), (xx * d.y - yx * d.x) / area()};
    }

    /// Upper left, upper right, lower left, lower right.
    std::array<Vec, 4> corners(const Rect& r) const {
        const double right = r.x + r.w, bottom = r.y + r.h;
        return {(*this)({r.x, r.y}), (*this)({right, r.y}), (*this)({r.x, bottom}),
                (*this)({right, bottom})};
    }
    Rect bounds(const Rect& r) const { return bounds_of(corners(r)); }
};

} // namespace engine
