#include "engine/geometry/math.h"

#include <limits>

namespace engine {

void Bounds::Include(const Bounds& other) {
  Vec3 low = glm::min(Min(), other.Min()), high = glm::max(Max(), other.Max());
  center = (low + high) * 0.5f;
  extents = (high - low) * 0.5f;
}

float Repeat(float t, float length) {
  if (length <= 0) return 0;
  return std::clamp(t - std::floor(t / length) * length, 0.0f, length);
}

float PingPong(float t, float length) { return length - std::fabs(Repeat(t, length * 2) - length); }

float LerpAngle(float a, float b, float t) {
  float difference = Repeat(b - a, 360);
  return a + (difference > 180 ? difference - 360 : difference) * Clamp01(t);
}

float MoveTowards(float from, float to, float most) {
  return std::fabs(to - from) <= most ? to : from + (to > from ? most : -most);
}

template <class V>
static V MoveVector(V from, V to, float most) {
  V way = to - from;
  float distance = glm::length(way);
  return distance <= most || distance == 0 ? to : from + way / distance * most;
}
Vec3 MoveTowards(Vec3 from, Vec3 to, float most) { return MoveVector(from, to, most); }
Vec2 MoveTowards(Vec2 from, Vec2 to, float most) { return MoveVector(from, to, most); }

Vec3 SmoothDamp(Vec3 from, Vec3 to, Vec3& velocity, float smoothTime, float maxSpeed, float deltaTime) {
  if (deltaTime <= 0) return from;
  smoothTime = std::max(0.0001f, smoothTime);
  float omega = 2 / smoothTime, x = omega * deltaTime;
  float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
  Vec3 change = from - to;
  float most = maxSpeed * smoothTime, length = glm::length(change);
  if (length > most) change *= most / length;
  Vec3 target = from - change;
  Vec3 step = (velocity + omega * change) * deltaTime;
  velocity = (velocity - omega * step) * decay;
  Vec3 result = target + (change + step) * decay;
  if (glm::dot(to - from, result - to) > 0) {  // never past the goal
    result = to;
    velocity = Vec3(0);
  }
  return result;
}

float SmoothDamp(float from, float to, float& velocity, float smoothTime, float maxSpeed, float deltaTime) {
  Vec3 speed(velocity, 0, 0);
  float result = SmoothDamp(Vec3(from, 0, 0), Vec3(to, 0, 0), speed, smoothTime, maxSpeed, deltaTime).x;
  velocity = speed.x;
  return result;
}

float RoundHalfEven(float v) { return std::nearbyint(v); }
double RoundHalfEven(double v) { return std::nearbyint(v); }
int RoundToInt(float v) { return TruncateToInt(std::nearbyint(double(v))); }

int TruncateToInt(double v) {
  if (std::isnan(v)) return 0;
  using Int = std::numeric_limits<int>;
  return int(std::clamp(v, double(Int::min()), double(Int::max())));
}

Quat AngleAxis(float degrees, Vec3 axis) {
  Vec3 unit = Normalized(axis);
  return unit == Vec3(0) ? kNoRotation : glm::angleAxis(degrees * kDegreesToRadians, unit);
}

// y * x * z, without the products that are 0. Every bone of every clip comes here in every frame.
Quat EulerRotation(Vec3 degrees) {
  const Vec3 half = degrees * (kDegreesToRadians / 2);
  const float cosY = std::cos(half.y), sinY = std::sin(half.y);
  if (half.x == 0 && half.z == 0) return {cosY, 0, sinY, 0};
  const float cosX = std::cos(half.x), sinX = std::sin(half.x), cosZ = std::cos(half.z), sinZ = std::sin(half.z);
  const float w = cosY * cosX, x = cosY * sinX, y = sinY * cosX, z = -sinY * sinX;
  return {w * cosZ - z * sinZ, x * cosZ + y * sinZ, y * cosZ - x * sinZ, w * sinZ + z * cosZ};
}

Vec3 EulerAngles(Quat q) {
  float length = glm::dot(q, q);
  if (length <= 0) return Vec3(0);
  float sinX = 2 * (q.w * q.x - q.y * q.z) / length;
  Vec3 radians;
  if (std::fabs(sinX) > 0.99999f) {  // looking straight up or down: the turn about z joins the yaw
    radians = {std::copysign(1.57079633f, sinX), 2 * std::atan2(q.y, q.w), 0};
  } else {
    radians.x = std::asin(sinX);
    radians.y = std::atan2(2 * (q.w * q.y + q.x * q.z), length - 2 * (q.x * q.x + q.y * q.y));
    radians.z = std::atan2(2 * (q.w * q.z + q.x * q.y), length - 2 * (q.x * q.x + q.z * q.z));
  }
  Vec3 degrees = radians * kRadiansToDegrees;
  for (int i = 0; i < 3; ++i) {
    degrees[i] = Repeat(degrees[i], 360);
    if (degrees[i] >= 360) degrees[i] = 0;
  }
  return degrees;
}

Vec3 Normalized(Vec3 v) {
  float length = glm::length(v);
  return length > 1e-5f ? v / length : Vec3(0);
}

Quat LookRotation(Vec3 forward, Vec3 up) {
  Vec3 z = Normalized(forward);
  if (z == Vec3(0)) return kNoRotation;
  Vec3 x = Normalized(glm::cross(up, z));
  if (x == Vec3(0)) return FromToRotation(kForward, z);
  return glm::quat_cast(glm::mat3(x, glm::cross(z, x), z));
}

Quat FromToRotation(Vec3 from, Vec3 to) {
  Vec3 a = Normalized(from), b = Normalized(to);
  float cosine = glm::dot(a, b);
  if (cosine > 0.999999f || a == Vec3(0) || b == Vec3(0)) return kNoRotation;
  if (cosine < -0.999999f) {
    Vec3 axis = Normalized(glm::cross(kRight, a));
    return AngleAxis(180, axis == Vec3(0) ? Normalized(glm::cross(kUp, a)) : axis);
  }
  Vec3 axis = glm::cross(a, b);
  return glm::normalize(Quat(1 + cosine, axis.x, axis.y, axis.z));
}

float AngleBetween(Quat a, Quat b) {
  float cosine = std::min(std::fabs(glm::dot(a, b)), 1.0f);
  return cosine > 0.999999f ? 0 : 2 * std::acos(cosine) * kRadiansToDegrees;
}

Quat RotateTowards(Quat from, Quat to, float mostDegrees) {
  float angle = AngleBetween(from, to);
  return angle == 0 ? to : SlerpUnclamped(from, to, std::min(1.0f, mostDegrees / angle));
}

Quat Nlerp(Quat from, Quat to, float t) {
  if (glm::dot(from, to) < 0) to = -to;
  return glm::normalize(from * (1 - Clamp01(t)) + to * Clamp01(t));
}

Quat SlerpUnclamped(Quat from, Quat to, float t) {
  float cosine = glm::dot(from, to);
  if (cosine < 0) {
    to = -to;
    cosine = -cosine;
  }
  if (cosine > 0.9995f) return glm::normalize(from * (1 - t) + to * t);
  float angle = std::acos(cosine);
  return (from * std::sin((1 - t) * angle) + to * std::sin(t * angle)) / std::sin(angle);
}
Quat Slerp(Quat from, Quat to, float t) { return SlerpUnclamped(from, to, Clamp01(t)); }

Mat4 Transformation(Vec3 position, Quat rotation, Vec3 scale) {
  glm::mat3 turn = glm::mat3_cast(rotation);
  return Mat4(Vec4(turn[0] * scale.x, 0), Vec4(turn[1] * scale.y, 0), Vec4(turn[2] * scale.z, 0), Vec4(position, 1));
}

Bounds TransformBounds(const Mat4& m, const Bounds& b) {
  glm::mat3 reach = glm::mat3(glm::abs(Vec3(m[0])), glm::abs(Vec3(m[1])), glm::abs(Vec3(m[2])));
  return {TransformPoint(m, b.center), reach * b.extents};
}

}  // namespace engine
