#pragma once
#include <optional>
#include <vector>

#include "runner/core/collision/dynamic_trigger.h"

namespace game {

class CharacterPathKinematics;

// Points of the track at which the hero's motion changes, nearest first. The middle of his body sets them off.
class TriggersAhead {
 public:
  explicit TriggersAhead(const CharacterPathKinematics& hero) : hero_(hero) { list_.reserve(10); }
  void Add(const DynamicTrigger& trigger);
  void Clear() { list_.clear(); }
  void Offset(engine::Vec3 offset);  // the whole world has been moved by that offset
  float Distance(DynamicTriggerTypes type) const;
  std::optional<DynamicTrigger> Next();  // that he has passed; one in a step
  size_t Count() const { return list_.size(); }

 private:
  float BodyZ() const;

  const CharacterPathKinematics& hero_;
  std::vector<DynamicTrigger> list_;
  float movedBy_ = 0;  // in this frame: his body still is where it was drawn before
};

}  // namespace game
