#pragma once
// Behaviour on a scene object. The engine calls the hooks in this order: StartUp, OnEnable, FirstFrame, FrameTick,
// LateTick; OnDisable, OnDestroy. Hooks are public; a class has one when it overrides it.
#include "engine/content/describe.h"
#include "engine/objects/delegate.h"
#include "engine/objects/object.h"
#include "engine/objects/routine.h"

namespace engine {

class SceneObject;

class Component : public Object {
 public:
  void Describe(Fields&) override;
  const std::string& Name() const override;  // the scene object's

  virtual void StartUp() {}  // once: when it is made on an active object, else at the first activation; perhaps never
  virtual void OnEnable() {}
  virtual void FirstFrame() {}  // once, before its first FrameTick
  virtual void FrameTick() {}
  virtual void LateTick() {}   // after all frame ticks, with the clips applied
  virtual void OnDisable() {}  // also before the end
  virtual void OnDestroy() {}  // only after a StartUp
  virtual void OnAppPause(bool) {}
  virtual void OnAppQuit() {}
  virtual void OnRectChange() {}  // its UiRect got another size or pivot
  virtual void OnParentChange() {}
  virtual void OnChildrenChange() {}  // children came, went, changed places or their active flag

  SceneObject& Node() const { return *node_; }
  bool Enabled() const { return enabled_; }
  void SetEnabled(bool enabled);
  bool Running() const { return running_; }  // enabled on an active object
  // While a component rests it gets no FrameTick and costs nothing a frame; awake again, the next one comes a frame
  // later.
  void SetResting(bool resting);

  // Runs over frames (routine.h); ends with this component or when its object is deactivated.
  RoutineHandle StartRoutine(Routine routine);
  void StopRoutine(RoutineHandle routine);
  void StopRoutines();

  // Calls after so many scaled seconds, also while the object is inactive.
  template <class T>
  void Invoke(void (T::*method)(), float seconds) {
    InvokeLater(Delegate<void()>(static_cast<T*>(this), method), seconds);
  }
  void Invoke(std::string_view operation, float seconds);  // a listed operation without arguments
  template <class T>
  void CancelInvoke(void (T::*method)()) {
    CancelLater(Delegate<void()>(static_cast<T*>(this), method));
  }
  void CancelInvoke(std::string_view operation);
  void CancelInvokes();
  template <class T>
  bool IsInvoking(void (T::*method)()) {
    return WaitsFor(Delegate<void()>(static_cast<T*>(this), method));
  }

  template <class T>
  T* Get() const;  // the component of that type on the same object, or null

 private:
  friend class SceneObject;
  friend class World;
  friend class TreeCopier;
  void SetUp(const ClassInfo& type, SceneObject& node);
  void InvokeLater(Delegate<void()> call, float seconds);
  void CancelLater(const Delegate<void()>& call);
  bool WaitsFor(const Delegate<void()>& call);

  SceneObject* node_ = nullptr;
  bool enabled_ = true;
  bool startedUp_ = false, running_ = false, hadFirstFrame_ = false, switchingOn_ = false, resting_ = false;
  uint32_t hooks_ = 0;
  int32_t spots_[3] = {-1, -1, -1};  // in the world's lists of those that are new, tick and tick late
};

}  // namespace engine
