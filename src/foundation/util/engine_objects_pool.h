#pragma once
// Copies of one template that are used again. T is SceneObject or a component, whose whole object is copied. An object
// goes back once, to the pool it came from.
#include <functional>
#include <vector>

#include "engine/objects/scene_object.h"
#include "foundation/enums.h"

namespace game {

template <class T>
class EngineObjectsPool {
 public:
  using ResetAction = std::function<void(T&, bool initialize)>;  // puts an object into its pooled state

  explicit EngineObjectsPool(const T& original,
                             EngineObjectsPoolResetStrategy strategy = EngineObjectsPoolResetStrategy::EAGER,
                             int initialCapacity = 0, ResetAction resetAction = {})
      : original_(const_cast<T*>(&original)), strategy_(strategy), resetAction_(std::move(resetAction)) {
    for (int i = 0; i < initialCapacity; ++i) instances_.push_back(&Create());
  }

  // The one that came back last, or a new one.
  T& GetObject() {
    while (!instances_.empty() && !instances_.back()) instances_.pop_back();  // went with its scene
    const bool isNew = instances_.empty();
    T& instance = isNew ? Create() : *instances_.back();
    if (!isNew) instances_.pop_back();
    if (strategy_ == EngineObjectsPoolResetStrategy::LAZY) ResetObject(instance, isNew);
    return instance;
  }
  void ReturnObject(T& instance) {
    instances_.push_back(&instance);
    if (strategy_ == EngineObjectsPoolResetStrategy::EAGER) ResetObject(instance);
  }
  bool ResetObject(T& instance, bool initialize = false) {  // false without a reset action
    if (resetAction_) resetAction_(instance, initialize);
    return bool(resetAction_);
  }
  bool ResetAllObjects(bool initialize = false) {  // the free ones
    for (auto& instance : instances_) {
      if (instance) ResetObject(*instance, initialize);
    }
    return bool(resetAction_);
  }

 private:
  static engine::SceneObject& NodeOf(engine::SceneObject& object) { return object; }
  static engine::SceneObject& NodeOf(engine::Component& component) { return component.Node(); }
  T& Create() {
    T& instance = engine::Instantiate(*original_);
    NodeOf(instance).SetName(engine::Format("{0} ({1})", original_->Name(), instanceCounter_++));
    if (strategy_ == EngineObjectsPoolResetStrategy::EAGER) ResetObject(instance, true);
    return instance;
  }

  engine::Ref<T> original_;
  EngineObjectsPoolResetStrategy strategy_;
  ResetAction resetAction_;
  std::vector<engine::Ref<T>> instances_;  // the free ones
  int instanceCounter_ = 0;
};

}  // namespace game
