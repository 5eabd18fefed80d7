#include "engine/clips/animation_clip.h"

namespace engine {

CLASS(AnimationClip);

namespace {

// The steepest slope that stays between the neighbours: level at the turning points, so that holds stay still.
float Slope(float before, float after) { return before * after <= 0 ? 0 : 2 * before * after / (before + after); }

}  // namespace

Vec3 ClipCurve::At(float time, uint32_t& cursor) const {
  size_t last = times.size() - 1;
  if (time <= times[0]) return values[0];
  if (time >= times[last]) return values[last];
  size_t i = std::min<size_t>(cursor, last - 1);
  if (time < times[i]) i = 0;
  while (time >= times[i + 1]) ++i;
  cursor = uint32_t(i);
  if (ease == ClipEase::Step) return values[i];
  float span = times[i + 1] - times[i], t = (time - times[i]) / span;
  if (ease == ClipEase::Linear) return LerpUnclamped(values[i], values[i + 1], t);
  float t2 = t * t, t3 = t2 * t;
  return values[i] * (2 * t3 - 3 * t2 + 1) + values[i + 1] * (3 * t2 - 2 * t3) +
         (slopes[i] * (t3 - 2 * t2 + t) + slopes[i + 1] * (t3 - t2)) * span;
}

void AnimationClip::Describe(Fields& f) {
  Asset::Describe(f);
  f("Length", length)("Wrap", wrap)("Ease", ease)("Nodes", nodes);
  f("Events", writtenEvents_)("Enter", writtenEnter_)("Exit", writtenExit_);
}

void AnimationClip::OnLoad() {
  curves_.clear();
  if (length <= 0) {
    for (auto& [path, track] : nodes) {
      for (const Keys* keys : {&track.Position, &track.Rotation, &track.Scale}) {
        for (auto& key : *keys) length = std::max(length, key.empty() ? 0 : key[0]);
      }
    }
  }
  for (auto& [path, track] : nodes) {
    ClipEase own = track.Ease.value_or(ease);
    AddCurve(path, ClipChannel::Position, own, track.Position);
    AddCurve(path, ClipChannel::Rotation, own, track.Rotation);
    AddCurve(path, ClipChannel::Scale, own, track.Scale);
  }
  if (!writtenEvents_.IsNull()) events = ClipCall::ReadList(writtenEvents_, "Events");
  enterEvents = ClipCall::ReadList(writtenEnter_, "Enter");
  exitEvents = ClipCall::ReadList(writtenExit_, "Exit");
  for (ClipCall& event : events) event.Time = std::clamp(event.Time, 0.0f, length * kLastEvent);
}

void AnimationClip::AddCurve(const std::string& path, ClipChannel channel, ClipEase ease, const Keys& keys) {
  ClipCurve curve{.path = path, .channel = channel, .ease = ease, .times = {}, .values = {}, .slopes = {}};
  for (auto& key : keys) {
    bool ordered = curve.times.empty() || (!key.empty() && key[0] > curve.times.back());
    if (key.size() < 2 || key.size() > 4 || !ordered) {
      ReportContent(Path(), 0, path, "A key is [seconds, x, y, z], and keys stand in the order of their times.");
      continue;
    }
    if (wrap == WrapMode::Loop && key[0] > length) break;  // of a longer clip that this one includes
    Vec3 value(key[1], key.size() > 2 ? key[2] : 0, key.size() > 3 ? key[3] : 0);
    if (channel == ClipChannel::Scale && key.size() == 2) value = Vec3(key[1]);
    curve.times.push_back(key[0]);
    curve.values.push_back(value);
  }
  if (curve.times.empty()) return;

  const bool loops = wrap == WrapMode::Loop && length > 0 && curve.times.size() > 1;
  Vec3 further(0);  // from one lap to the next, when a key stands at the very end
  if (loops && curve.times.back() >= length) further = curve.values.back() - curve.values[0];
  if (loops && curve.times.back() - curve.times[0] >= length) {  // the next lap's first key stands there
    curve.times.pop_back();
    curve.values.pop_back();
  }
  // Two keys of the laps before and after, so that the seam is as smooth as the rest.
  if (loops) {
    auto times = curve.times;
    auto values = curve.values;
    size_t count = times.size();
    for (int i = 1; i <= 2; ++i) {
      size_t before = (2 * count - size_t(i)) % count, after = size_t(i - 1) % count;
      float lapsBefore = float((size_t(i) + count - 1) / count), lapsAfter = float(1 + size_t(i - 1) / count);
      curve.times.insert(curve.times.begin(), times[before] - lapsBefore * length);
      curve.values.insert(curve.values.begin(), values[before] - further * lapsBefore);
      curve.times.push_back(times[after] + lapsAfter * length);
      curve.values.push_back(values[after] + further * lapsAfter);
    }
  }
  size_t count = curve.times.size();
  curve.slopes.resize(count, Vec3(0));
  for (size_t i = 1; i + 1 < count; ++i) {
    Vec3 before = (curve.values[i] - curve.values[i - 1]) / (curve.times[i] - curve.times[i - 1]);
    Vec3 after = (curve.values[i + 1] - curve.values[i]) / (curve.times[i + 1] - curve.times[i]);
    for (int axis = 0; axis < 3; ++axis) curve.slopes[i][axis] = Slope(before[axis], after[axis]);
  }
  curves_.push_back(std::move(curve));
}

}  // namespace engine
