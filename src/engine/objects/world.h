#pragma once
// The running engine: owns the living scene and drives every frame. One at a time; making it anew gives a fresh start.
#include <atomic>
#include <functional>
#include <memory>

#include "engine/objects/delegate.h"
#include "engine/objects/scene_object.h"
#include "engine/storage/files.h"

namespace engine {

class Asset;

struct WorldOptions {
  Folders folders;
  uint64_t seed = 1;
};

class World {
 public:
  explicit World(const WorldOptions& options);
  ~World();  // OnAppQuit has been called by then if the app ended properly
  World(const World&) = delete;
  static World& Instance();
  static bool Exists();

  // One frame, with the seconds that passed since the last one:
  // FirstFrame, FrameTick, routines and delayed calls, clips, LateTick, canvases, drawing, end of frame.
  void Frame(double seconds);
  void Paint();  // only draws again what there is, as a frame would: for a window that was uncovered

  // The steps between the hooks, for the engine's own parts; called in the order of their adding.
  enum class Step { Begin, Clips, BeforeCanvases, Draw, End };
  void AddStep(Step step, std::function<void()> work);
  Event<> BeforeCanvases;  // once a frame, before canvases are laid out for drawing; listeners may remove themselves

  void SetAppPaused(bool paused);  // tells every component
  bool AppPaused() const { return appPaused_; }
  void Quit();  // the host ends after this frame
  bool Quitting() const { return quitting_; }
  void SendAppQuit();

  // Replaces everything but the objects that survive loads with a copy of the template at that path.
  SceneObject* LoadScene(std::string_view path);
  Event<std::string> OnSceneLoaded;

 private:
  friend class SceneObject;
  friend class Component;
  friend class TreeCopier;
  friend struct Time;
  friend void Destroy(Object*);
  friend SceneObject& NewObject(std::string, SceneObject*);
  friend const std::vector<SceneObject*>& RootObjects();
  friend Asset& KeepAsset(Asset*);
  struct Data;

  std::vector<SceneObject*>& Roots();
  void SetLive(SceneObject& tree);
  void RefreshActive(SceneObject& tree);  // after its own flag or its parent changed
  void ParentChanged(SceneObject& tree);
  void ChildrenChanged(SceneObject& node);
  void SwitchOn(const std::vector<Ref<Component>>& components);
  void StartRunning(Component& component);
  void StopRunning(Component& component);
  void RestingChanged(Component& component);
  void EndTree(SceneObject& tree);
  void SendDestroy(Component& component);  // once
  void EndComponent(Component& component);
  void FreeEnded();
  template <class... A>
  void CallHook(SceneObject& node, uint32_t hook, void (Component::*method)(A...),
                std::type_identity_t<A>... arguments);
  template <class... A>
  void CallHookBelow(SceneObject& tree, uint32_t hook, void (Component::*method)(A...),
                     std::type_identity_t<A>... arguments);

  RoutineHandle Start(Component& owner, Routine routine);
  void Stop(RoutineHandle routine);
  void StopRoutinesOf(Component& owner);
  void RunRoutines(bool endOfFrame);
  void CallLater(Delegate<void()> call, float seconds, std::string_view name);
  void CancelCalls(Component& owner, const Delegate<void()>* call, std::string_view name);
  bool WaitsFor(const Delegate<void()>& call) const;
  void RunLaterCalls();

  std::unique_ptr<Data> data_;
  bool appPaused_ = false;
  std::atomic<bool> quitting_ = false;  // any thread may end the app
};

}  // namespace engine
