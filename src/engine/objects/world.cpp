#include "engine/objects/world.h"

#include <unordered_set>

#include "engine/content/resources.h"
#include "engine/geometry/random.h"
#include "engine/objects/per_root.h"
#include "engine/objects/time.h"
#include "engine/platform/device.h"
#include "engine/platform/http.h"
#include "engine/platform/log.h"

namespace engine {

namespace {

World* running = nullptr;

struct Times {
  float delta = 0, unscaledDelta = 0, smoothDelta = 0, scale = 1;
  double seconds = 0, unscaledSeconds = 0;
  int64_t frame = 0;
};

struct Running {  // a started routine
  uint64_t id;
  Ref<Component> owner;
  Routine::Run run;
  Routine::Handle top;
  bool inside = false;   // its code runs right now
  bool stopped = false;  // it ends when the current segment is done
};

struct LaterCall {
  Delegate<void()> call;
  double due;
  std::string name;
};

// Its owner has ended, or an object that it goes on in.
bool HasLostAnObject(const Running& routine) { return routine.top && (!routine.owner || routine.run.Orphaned()); }

// A list of components that stands removal while it is walked: places become empty and are closed at the end of the
// frame.
struct Line {
  explicit Line(int which) : spot(which) {}
  int spot;
  std::vector<Component*> all;
  bool holes = false;
};

template <class F>
void Guard(const char* hook, const Object* object, F&& call) {
  try {
    call();
  } catch (const std::exception& error) {
    LogException(error, (object ? object->ToText() + " " : "") + hook);
  }
}

}  // namespace

struct World::Data {
  Times time;
  std::vector<SceneObject*> roots;
  Line fresh{0}, ticking{1}, tickingLate{2};
  std::vector<Object*> ended;                           // freed at the end of the frame
  std::unordered_set<Asset*> assets;                    // made at run time
  std::vector<std::vector<Ref<Component>>> spareLists;  // for RefreshActive
  std::vector<std::unique_ptr<Running>> routines;
  std::vector<LaterCall> laterCalls;
  uint64_t lastRoutine = 0;
  std::vector<std::function<void()>> steps[5];

  void Join(Line& line, Component& component, int32_t& spot) {
    if (spot >= 0) return;
    spot = int32_t(line.all.size());
    line.all.push_back(&component);
  }
  void Leave(Line& line, int32_t& spot) {
    if (spot < 0) return;
    line.all[size_t(spot)] = nullptr;
    line.holes = true;
    spot = -1;
  }
  static void Forget(SceneObject& tree) {  // every Ref into it tests false
    tree.ending_ = true;
    tree.ForgetReferences();
    for (Component* component : tree.components_) component->ForgetReferences();
    for (SceneObject* child : tree.children_) Forget(*child);
  }
  void Do(Step step) {
    for (auto& work : steps[int(step)]) Guard("step of the frame", nullptr, work);
  }
};

// --- time ---

float Time::Delta() { return running ? running->data_->time.delta : 0; }
float Time::UnscaledDelta() { return running ? running->data_->time.unscaledDelta : 0; }
float Time::SmoothDelta() { return running ? running->data_->time.smoothDelta : 0; }
double Time::Seconds() { return running ? running->data_->time.seconds : 0; }
double Time::UnscaledSeconds() { return running ? running->data_->time.unscaledSeconds : 0; }
float Time::Scale() { return running ? running->data_->time.scale : 1; }
void Time::SetScale(float scale) {
  if (running) running->data_->time.scale = std::max(0.0f, scale);
}
int64_t Time::Frame() { return running ? running->data_->time.frame : 0; }

// --- the root's life ---

World::World(const WorldOptions& options) : data_(std::make_unique<Data>()) {
  if (running) throw std::logic_error("Only one world can run at a time.");
  running = this;
  SetAppFolders(options.folders);
  Random::Shared().Seed(options.seed);
  data_->laterCalls.reserve(64);  // a run's share of this and of the next three: its frames take no memory
  for (Line* line : {&data_->fresh, &data_->ticking, &data_->tickingLate}) line->all.reserve(1024);
}

World::~World() {
  while (!data_->roots.empty()) EndTree(*data_->roots.back());
  for (size_t i = 0; i < data_->routines.size(); ++i) Stop({data_->routines[i]->id});
  data_->routines.clear();
  data_->laterCalls.clear();
  FreeEnded();
  detail::EndRoot();
  for (Asset* asset : data_->assets) delete asset;
  FreeEnded();
  running = nullptr;
}

World& World::Instance() {
  if (!running) throw std::logic_error("No world is running.");
  return *running;
}
bool World::Exists() { return running != nullptr; }

void World::Quit() { quitting_ = true; }
void World::SendAppQuit() {
  for (SceneObject* root : std::vector(data_->roots)) CallHookBelow(*root, kOnAppQuit, &Component::OnAppQuit);
}
void World::SetAppPaused(bool paused) {
  if (appPaused_ == paused) return;
  appPaused_ = paused;
  for (SceneObject* root : std::vector(data_->roots)) CallHookBelow(*root, kOnAppPause, &Component::OnAppPause, paused);
}

void World::AddStep(Step step, std::function<void()> work) { data_->steps[int(step)].push_back(std::move(work)); }

// --- a frame ---

void World::Frame(double seconds) {
  Times& time = data_->time;
  time.unscaledDelta = float(seconds);
  time.delta = float(seconds * double(time.scale));
  time.smoothDelta += (time.delta - time.smoothDelta) * (time.frame == 0 ? 1.0f : 0.2f);
  time.unscaledSeconds += seconds;
  time.seconds += seconds * double(time.scale);
  ++time.frame;
  DeliverHttp();
  Device::DeliverMessages();
  data_->Do(Step::Begin);

  auto& fresh = data_->fresh.all;
  for (size_t i = 0; i < fresh.size(); ++i) {
    Component* component = fresh[i];
    if (!component) continue;
    if (!std::exchange(component->hadFirstFrame_, true) && (component->hooks_ & kFirstFrame)) {
      Guard("FirstFrame", component, [&] { component->FirstFrame(); });
      if (fresh[i] != component) continue;  // it switched itself off
    }
    component->spots_[0] = -1;
    if ((component->hooks_ & kFrameTick) && !component->resting_)
      data_->Join(data_->ticking, *component, component->spots_[1]);
    if (component->hooks_ & kLateTick) data_->Join(data_->tickingLate, *component, component->spots_[2]);
  }
  fresh.clear();
  data_->fresh.holes = false;

  auto tick = [](Line& line, const char* hook, void (Component::*method)()) {
    for (size_t i = 0, count = line.all.size(); i < count; ++i) {
      if (Component* component = line.all[i]) Guard(hook, component, [&] { (component->*method)(); });
    }
  };
  tick(data_->ticking, "FrameTick", &Component::FrameTick);
  RunRoutines(false);
  RunLaterCalls();
  data_->Do(Step::Clips);
  tick(data_->tickingLate, "LateTick", &Component::LateTick);
  BeforeCanvases.ForEach([](auto& listener) { Guard("BeforeCanvases", listener.Owner(), listener); });
  Paint();
  RunRoutines(true);
  data_->Do(Step::End);

  for (Line* line : {&data_->ticking, &data_->tickingLate}) {
    if (!std::exchange(line->holes, false)) continue;
    std::erase(line->all, nullptr);
    for (size_t i = 0; i < line->all.size(); ++i) line->all[i]->spots_[line->spot] = int32_t(i);
  }
  FreeEnded();
}

void World::Paint() {
  data_->Do(Step::BeforeCanvases);
  data_->Do(Step::Draw);
}

// --- hooks ---

template <class... A>
void World::CallHook(SceneObject& node, uint32_t hook, void (Component::*method)(A...),
                     std::type_identity_t<A>... arguments) {
  for (size_t i = 0; i < node.components_.size(); ++i) {
    Component* component = node.components_[i];
    if ((component->hooks_ & hook) && component->startedUp_)
      Guard("notification", component, [&] { (component->*method)(arguments...); });
  }
}

template void World::CallHook(SceneObject&, uint32_t, void (Component::*)());  // scene_object.cpp calls it too

template <class... A>
void World::CallHookBelow(SceneObject& tree, uint32_t hook, void (Component::*method)(A...),
                          std::type_identity_t<A>... arguments) {
  Ref<SceneObject> alive(&tree);
  CallHook(tree, hook, method, arguments...);
  for (size_t i = 0; alive && i < tree.children_.size(); ++i)
    CallHookBelow(*tree.children_[i], hook, method, arguments...);
}

std::vector<SceneObject*>& World::Roots() { return data_->roots; }

void World::SetLive(SceneObject& tree) {
  tree.live_ = true;
  for (SceneObject* child : tree.children_) SetLive(*child);
}

void World::ParentChanged(SceneObject& tree) {
  RefreshActive(tree);
  CallHookBelow(tree, kOnParentChange, &Component::OnParentChange);
}

void World::ChildrenChanged(SceneObject& node) { CallHook(node, kOnChildrenChange, &Component::OnChildrenChange); }

void World::RefreshActive(SceneObject& tree) {
  bool active = tree.live_ && tree.activeSelf_ && (!tree.parent_ || tree.parent_->active_);
  if (active == tree.active_) return;
  std::vector<Ref<Component>> changed;  // pooled objects come and go in every frame of a run: no new memory for them
  if (!data_->spareLists.empty()) {
    changed = std::move(data_->spareLists.back());
    data_->spareLists.pop_back();
  }
  auto mark = [&](auto& self, SceneObject& node) -> void {
    bool on = node.activeSelf_ && (!node.parent_ || node.parent_->active_) && node.live_;
    if (node.active_ == on) return;
    node.active_ = on;
    for (Component* component : node.components_) changed.push_back(component);
    for (SceneObject* child : node.children_) self(self, *child);
  };
  mark(mark, tree);
  if (active) {
    SwitchOn(changed);
  } else {
    for (auto& component : changed) {
      if (!component || component->node_->active_) continue;
      if (component->running_) StopRunning(*component);
      if (component) StopRoutinesOf(*component);
    }
  }
  changed.clear();
  data_->spareLists.push_back(std::move(changed));
  if (tree.parent_) tree.parent_->ChildrenChanged();
}

void World::SwitchOn(const std::vector<Ref<Component>>& components) {
  // First every StartUp, then every OnEnable; each of them may switch off, end or add others.
  for (auto& component : components) {
    if (!component || !component->node_->active_) continue;
    component->switchingOn_ = true;
    if (std::exchange(component->startedUp_, true) || !(component->hooks_ & kStartUp)) continue;
    Guard("StartUp", component.Get(), [&] { component->StartUp(); });
  }
  for (auto& component : components) {
    if (!component) continue;
    component->switchingOn_ = false;
    if (component->node_->active_ && component->enabled_ && !component->running_) StartRunning(*component);
  }
}

void World::StartRunning(Component& component) {
  Ref<Component> alive(&component);
  component.running_ = true;
  if (component.hooks_ & kOnEnable) Guard("OnEnable", &component, [&] { component.OnEnable(); });
  if (!alive || !component.running_) return;
  if (component.hooks_ & (kFirstFrame | kFrameTick | kLateTick))
    data_->Join(data_->fresh, component, component.spots_[0]);
}

void World::StopRunning(Component& component) {
  component.running_ = false;
  data_->Leave(data_->fresh, component.spots_[0]);
  data_->Leave(data_->ticking, component.spots_[1]);
  data_->Leave(data_->tickingLate, component.spots_[2]);
  if (component.hooks_ & kOnDisable) Guard("OnDisable", &component, [&] { component.OnDisable(); });
}

void World::RestingChanged(Component& component) {
  if (component.resting_) {
    data_->Leave(data_->ticking, component.spots_[1]);
  } else if ((component.hooks_ & kFrameTick) && component.spots_[0] < 0) {  // the fresh join when they are called
    data_->Join(data_->ticking, component, component.spots_[1]);
  }
}

// --- the end of objects ---

void World::EndTree(SceneObject& tree) {
  if (std::exchange(tree.ending_, true)) return;
  if (tree.live_) {
    tree.activeSelf_ = false;
    RefreshActive(tree);
    // An OnDisable may end a tree that is being switched off, before all its components have had their turn, and may
    // start routines of those that have had theirs.
    for (Component* component : tree.GetAllBelow<Component>()) {
      if (component->node_->active_) continue;  // moved out meanwhile
      if (component->running_) StopRunning(*component);
      StopRoutinesOf(*component);
    }
    // Each OnDestroy may end others, move them out or bring new ones in.
    for (bool more = true; std::exchange(more, false);) {
      for (Component* component : tree.GetAllBelow<Component>()) {
        if (!component->startedUp_ || !component->node_->IsBelow(tree)) continue;
        more = true;
        SendDestroy(*component);
      }
    }
  }
  SceneObject* left = std::exchange(tree.parent_, nullptr);
  std::erase(left ? left->children_ : data_->roots, &tree);
  Data::Forget(tree);
  data_->ended.push_back(&tree);
  if (left) left->ChildrenChanged();  // told when all is done: it may do anything
}

void World::SendDestroy(Component& component) {
  if (component.running_) StopRunning(component);
  StopRoutinesOf(component);
  // Others' routines that wait in it end first: their variables can still use it. One that runs right now may yet leave
  // it, as that of a screen does which ends itself at last.
  for (size_t i = 0; i < data_->routines.size(); ++i) {
    const Running& routine = *data_->routines[i];
    if (routine.top && !routine.inside && routine.run.GoesThrough(component)) Stop({routine.id});
  }
  const uint32_t hooks = std::exchange(component.hooks_, 0);  // none comes after this one
  if (std::exchange(component.startedUp_, false) && (hooks & kOnDestroy))
    Guard("OnDestroy", &component, [&] { component.OnDestroy(); });
}

void World::EndComponent(Component& component) {
  Ref<Component> alive(&component);
  SendDestroy(component);
  if (!alive) return;                              // ended from within
  if (component.running_) StopRunning(component);  // its OnDisable or OnDestroy switched its object on again
  std::erase(component.node_->components_, &component);
  component.ForgetReferences();
  data_->ended.push_back(&component);
}

void World::FreeEnded() {
  while (!data_->ended.empty()) {  // a destructor may end others
    std::vector<Object*> ended;
    ended.swap(data_->ended);  // first: what a routine's variables end at last waits for the next round
    for (Object* object : ended)
      if (auto* tree = dynamic_cast<SceneObject*>(object)) Data::Forget(*tree);  // also what was added after its end
    for (size_t i = 0; i < data_->routines.size(); ++i)  // their variables may use what goes now
      if (HasLostAnObject(*data_->routines[i])) Stop({data_->routines[i]->id});
    for (Object* object : ended) delete object;
  }
}

void Destroy(Object* object) {
  if (!object) return;
  World& world = World::Instance();
  if (auto* node = dynamic_cast<SceneObject*>(object)) {
    world.EndTree(*node);
  } else if (auto* component = dynamic_cast<Component*>(object)) {
    if (!component->Node().ending_) world.EndComponent(*component);
  } else if (auto* asset = dynamic_cast<Asset*>(object); asset && world.data_->assets.erase(asset)) {
    asset->ForgetReferences();
    world.data_->ended.push_back(asset);
  } else {
    Resources::Release(object);
  }
}

Asset& KeepAsset(Asset* asset) {
  World::Instance().data_->assets.insert(asset);
  return *asset;
}

// --- routines and delayed calls ---

namespace {

// Runs one segment. What ended or was stopped meanwhile gives back its memory here, never while its code runs.
void Continue(Running& routine) {
  routine.run.wait = {};
  routine.inside = true;
  routine.run.current.resume();
  routine.inside = false;
  bool done = !routine.run.current;
  if (done && routine.top.promise().error && !routine.stopped) {
    try {
      std::rethrow_exception(routine.top.promise().error);
    } catch (const std::exception& error) {
      LogException(error, routine.owner ? routine.owner->ToText() + " routine" : "routine");
    }
  }
  if (done || routine.stopped) std::exchange(routine.top, {}).destroy();
}

}  // namespace

RoutineHandle World::Start(Component& owner, Routine routine) {
  auto started = std::make_unique<Running>();
  Running& mine = *started;
  mine.id = ++data_->lastRoutine;
  mine.owner = &owner;
  mine.top = routine.Release();
  mine.run.current = mine.top;
  mine.top.promise().run = &mine.run;
  data_->routines.push_back(std::move(started));
  RoutineHandle handle{mine.id};
  Continue(mine);
  return handle;
}

void World::Stop(RoutineHandle handle) {
  for (auto& routine : data_->routines) {
    if (routine->id != handle.id || !routine->top) continue;
    routine->stopped = true;
    if (!routine->inside) std::exchange(routine->top, {}).destroy();
    return;  // what it held may have started others at its end
  }
}

void World::StopRoutinesOf(Component& owner) {
  for (size_t i = 0; i < data_->routines.size(); ++i) {
    if (data_->routines[i]->owner == &owner) Stop({data_->routines[i]->id});
  }
}

void World::RunRoutines(bool endOfFrame) {
  using Kind = Routine::Wait::Kind;
  const Times& time = data_->time;
  auto ready = [&](Running& routine) {
    Routine::Wait& wait = routine.run.wait;
    switch (wait.kind) {
      case Kind::End:
        return endOfFrame;
      case Kind::Frame:
        return !endOfFrame && double(time.frame) >= wait.until;
      case Kind::Scaled:
        return !endOfFrame && Reached(time.seconds, wait.until);
      case Kind::Unscaled:
        return !endOfFrame && Reached(time.unscaledSeconds, wait.until);
      case Kind::Condition:
        return !endOfFrame && (HasLostAnObject(routine) || wait.condition());
      case Kind::Ready:
        return false;
    }
    return false;
  };
  for (size_t i = 0, count = data_->routines.size(); i < count; ++i) {
    Running& routine = *data_->routines[i];
    if (!routine.top || routine.inside) continue;
    bool go = false;
    routine.inside = true;  // the condition uses the routine's variables, and may stop it
    try {
      go = ready(routine);
    } catch (const std::exception& error) {
      LogException(error, "routine condition");
      routine.stopped = true;
    }
    routine.inside = false;
    if (routine.stopped || (go && HasLostAnObject(routine)))
      std::exchange(routine.top, {}).destroy();
    else if (go)
      Continue(routine);
  }
  std::erase_if(data_->routines, [](auto& routine) { return !routine->top && !routine->inside; });
}

void World::CallLater(Delegate<void()> call, float seconds, std::string_view name) {
  data_->laterCalls.push_back({std::move(call), data_->time.seconds + double(seconds), std::string(name)});
}

void World::CancelCalls(Component& owner, const Delegate<void()>* call, std::string_view name) {
  for (LaterCall& later : data_->laterCalls) {
    if (later.call.Owner() == &owner && (!call || later.call == *call) && (name.empty() || later.name == name))
      later.call = {};
  }
}

bool World::WaitsFor(const Delegate<void()>& call) const {
  for (const LaterCall& later : data_->laterCalls)
    if (later.call && later.call == call) return true;
  return false;
}

void World::RunLaterCalls() {
  for (size_t i = 0, count = data_->laterCalls.size(); i < count; ++i) {
    LaterCall& later = data_->laterCalls[i];
    if (!later.call || !Reached(data_->time.seconds, later.due)) continue;
    Delegate<void()> call = std::exchange(later.call, {});
    Guard("delayed call", call.Owner(), [&] { call(); });
  }
  std::erase_if(data_->laterCalls, [](const LaterCall& later) { return !later.call; });
}

// --- the living scene ---

SceneObject& NewObject(std::string name, SceneObject* parent) {
  auto* made = new SceneObject(std::move(name));
  if (parent) {
    made->SetParent(parent, false);
  } else {
    World::Instance().Roots().push_back(made);
    World::Instance().SetLive(*made);
    World::Instance().RefreshActive(*made);
  }
  return *made;
}

const std::vector<SceneObject*>& RootObjects() { return World::Instance().Roots(); }

SceneObject* FindObject(std::string_view name) {
  auto search = [&](auto& self, SceneObject& node) -> SceneObject* {
    if (!node.Active()) return nullptr;
    if (node.Name() == name) return &node;
    for (SceneObject* child : node.Children())
      if (SceneObject* found = self(self, *child)) return found;
    return nullptr;
  };
  for (SceneObject* root : RootObjects())
    if (SceneObject* found = search(search, *root)) return found;
  return nullptr;
}

SceneObject* World::LoadScene(std::string_view path) {
  auto* scene = Resources::Load<SceneObject>(path);
  if (!scene) return nullptr;
  for (SceneObject* root : std::vector(data_->roots))
    if (!root->survivesLoads) EndTree(*root);
  SceneObject& made = Instantiate(*scene);
  OnSceneLoaded(std::string(path));
  return &made;
}

}  // namespace engine
