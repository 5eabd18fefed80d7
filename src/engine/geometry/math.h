#pragma once
// Vectors, rotations and colours. Axes are left-handed: x right, y up, z forward along the track; a positive yaw turns
// z towards x. Angles are degrees, Euler angles turn about z, then x, then y.
#define GLM_FORCE_LEFT_HANDED
#define GLM_FORCE_XYZW_ONLY
#include <algorithm>
#include <cmath>
#include <glm/gtc/matrix_transform.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

namespace engine {

using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Vec2i = glm::ivec2;
using Quat = glm::quat;  // constructor order w, x, y, z
using Mat4 = glm::mat4;

inline constexpr Vec3 kRight{1, 0, 0};
inline constexpr Vec3 kUp{0, 1, 0};
inline constexpr Vec3 kForward{0, 0, 1};
inline constexpr Quat kNoRotation{1, 0, 0, 0};
inline constexpr float kDegreesToRadians = 0.0174532925f;
inline constexpr float kRadiansToDegrees = 57.2957795f;

struct Color {
  float r = 0, g = 0, b = 0, a = 1;
  friend bool operator==(const Color&, const Color&) = default;
  friend Color operator*(Color c, float f) { return {c.r * f, c.g * f, c.b * f, c.a * f}; }
  friend Color operator*(Color c, Color d) { return {c.r * d.r, c.g * d.g, c.b * d.b, c.a * d.a}; }
  friend Color operator+(Color c, Color d) { return {c.r + d.r, c.g + d.g, c.b + d.b, c.a + d.a}; }
};
inline constexpr Color kWhite{1, 1, 1, 1};
inline constexpr Color kBlack{0, 0, 0, 1};
inline constexpr Color kClear{0, 0, 0, 0};

struct Rect {  // lower left corner and size
  float x = 0, y = 0, width = 0, height = 0;
  friend bool operator==(const Rect&, const Rect&) = default;
  bool Contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x < x + width && p.y < y + height; }
  Vec2 Center() const { return {x + width / 2, y + height / 2}; }
};

struct Bounds {
  Vec3 center{0};
  Vec3 extents{0};  // half the size
  friend bool operator==(const Bounds&, const Bounds&) = default;
  Vec3 Min() const { return center - extents; }
  Vec3 Max() const { return center + extents; }
  void Include(const Bounds& other);
};

inline float Clamp01(float t) { return t < 0 ? 0 : t > 1 ? 1 : t; }
// Blends clamp their factor to 0..1; the ones called Unclamped don't.
template <class T>
T LerpUnclamped(const T& a, const T& b, float t) {
  return a + (b - a) * t;
}
template <>
inline Color LerpUnclamped(const Color& a, const Color& b, float t) {
  return a * (1 - t) + b * t;
}
template <class T>
T Lerp(const T& a, const T& b, float t) {
  return LerpUnclamped(a, b, Clamp01(t));
}
inline float InverseLerp(float a, float b, float v) { return a == b ? 0 : Clamp01((v - a) / (b - a)); }
float LerpAngle(float a, float b, float t);
float MoveTowards(float from, float to, float most);
Vec3 MoveTowards(Vec3 from, Vec3 to, float most);
Vec2 MoveTowards(Vec2 from, Vec2 to, float most);
float Repeat(float t, float length);
float PingPong(float t, float length);
// A critically damped approach; `velocity` is the caller's memory between calls.
float SmoothDamp(float from, float to, float& velocity, float smoothTime, float maxSpeed, float deltaTime);
Vec3 SmoothDamp(Vec3 from, Vec3 to, Vec3& velocity, float smoothTime, float maxSpeed, float deltaTime);
float RoundHalfEven(float v);
double RoundHalfEven(double v);
int RoundToInt(float v);      // nearest, halves to even, saturated to the int range
int TruncateToInt(double v);  // towards zero, saturated; 0 for what is not a number

Quat EulerRotation(Vec3 degrees);
Vec3 EulerAngles(Quat rotation);  // degrees in 0..360
Quat AngleAxis(float degrees, Vec3 axis);
Quat LookRotation(Vec3 forward, Vec3 up = kUp);  // no rotation for a zero direction
Quat FromToRotation(Vec3 from, Vec3 to);         // the shortest way
Quat RotateTowards(Quat from, Quat to, float mostDegrees);
Quat Nlerp(Quat from, Quat to, float t);
Quat Slerp(Quat from, Quat to, float t);
Quat SlerpUnclamped(Quat from, Quat to, float t);
float AngleBetween(Quat a, Quat b);
Vec3 Normalized(Vec3 v);  // zero for a vector too short to have a direction

Mat4 Transformation(Vec3 position, Quat rotation, Vec3 scale);
inline Vec3 TransformPoint(const Mat4& m, Vec3 p) { return Vec3(m * Vec4(p, 1)); }
inline Vec3 TransformVector(const Mat4& m, Vec3 v) { return Vec3(m * Vec4(v, 0)); }
Bounds TransformBounds(const Mat4& m, const Bounds& b);

}  // namespace engine
