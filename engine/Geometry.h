#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <string_view>

// Lengths are points, y grows upward.
struct Point {
    float x = 0, y = 0;
    bool operator==(const Point&) const = default;
    Point operator+(Point other) const { return {x + other.x, y + other.y}; }
    Point operator-(Point other) const { return {x - other.x, y - other.y}; }
    Point operator*(float factor) const { return {x * factor, y * factor}; }
    float length() const { return std::hypot(x, y); }
};

struct Size {
    float width = 0, height = 0;
    bool operator==(const Size&) const = default;
};

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;
    bool operator==(const Rect&) const = default;
    float right() const { return x + width; }
    float top() const { return y + height; }
    bool contains(Point p) const { return p.x >= x && p.y >= y && p.x < right() && p.y < top(); }
    Rect intersection(const Rect& other) const
    {
        const float left = std::max(x, other.x), bottom = std::max(y, other.y);
        return {left, bottom, std::max(0.f, std::min(right(), other.right()) - left),
                std::max(0.f, std::min(top(), other.top()) - bottom)};
    }
    bool empty() const { return width <= 0 || height <= 0; }
};

// How far something stays away from each side.
struct Edges {
    float top = 0, right = 0, bottom = 0, left = 0;
};

enum class Align { Left, Center, Right, Top = Left, Bottom = Right };
// How much of the free room lies on its left, or above.
constexpr float share(Align align) { return float(align) / 2; }

struct Color {
    uint8_t r = 255, g = 255, b = 255;
    bool operator==(const Color&) const = default;
    static Color parse(std::string_view text); // "#f2b63c"
};

// Two by two numbers and an offset: turns a node's points into its parent's.
struct Transform {
    float a = 1, b = 0, c = 0, d = 1, x = 0, y = 0;

    Point operator()(Point p) const { return {a * p.x + c * p.y + x, b * p.x + d * p.y + y}; }
    Point distance(Point p) const { return {a * p.x + c * p.y, b * p.x + d * p.y}; }
    Transform operator*(const Transform& inner) const
    {
        return {a * inner.a + c * inner.b, b * inner.a + d * inner.b,     a * inner.c + c * inner.d,
                b * inner.c + d * inner.d, a * inner.x + c * inner.y + x, b * inner.x + d * inner.y + y};
    }
    Transform inverse() const
    {
        const float determinant = a * d - b * c;
        if (determinant == 0) return {0, 0, 0, 0, INFINITY, INFINITY}; // nothing lies on what is flat
        const Transform i{d / determinant, -b / determinant, -c / determinant, a / determinant, 0, 0};
        return {i.a, i.b, i.c, i.d, -(i.a * x + i.c * y), -(i.b * x + i.d * y)};
    }
    bool upright() const { return b == 0 && c == 0; }
    // The box around a rectangle that this transform has moved, scaled or turned.
    Rect around(Size size) const { return around({0, 0, size.width, size.height}); }
    Rect around(const Rect& r) const
    {
        const Point p[] = {(*this)({r.x, r.y}), (*this)({r.right(), r.y}), (*this)({r.x, r.top()}),
                           (*this)({r.right(), r.top()})};
        const auto [left, right] = std::minmax({p[0].x, p[1].x, p[2].x, p[3].x});
        const auto [bottom, top] = std::minmax({p[0].y, p[1].y, p[2].y, p[3].y});
        return {left, bottom, right - left, top - bottom};
    }
};
