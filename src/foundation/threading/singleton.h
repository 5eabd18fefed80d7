#pragma once
// One instance of a class, made at its first use and ended with the root:
//
//   class TimerManager : public Singleton<TimerManager> { … };
//   TimerManager::Instance().DoTimer(…);
//
// Any thread may make and use it, when T itself stands that. Ending it, with the root or by DestroyInstance, belongs to
// the main thread, and only when no other thread uses it any more: a Ref is no protection there, as the instance can
// end between the Ref's answer and the use.
#include <atomic>
#include <mutex>

#include "engine/objects/per_root.h"
#include "engine/objects/scene_object.h"

namespace game {

template <class T>
class Singleton : public engine::Object {
 public:
  static T& Instance() {
    if (T* ready = ready_.load(std::memory_order_acquire)) return *ready;
    std::lock_guard lock(lock_);
    if (!holder_.Exists()) {
      Singleton& made = *holder_;
      made.Init();
      ready_ = &*holder_;
    }
    return *holder_;  // Init itself may ask
  }
  static void DestroyInstance() { holder_.Reset(); }  // the next use makes a new one

 protected:
  ~Singleton() override { ready_ = nullptr; }
  virtual void Init() {}

 private:
  static inline engine::PerRoot<T> holder_;
  static inline std::recursive_mutex lock_;
  static inline std::atomic<T*> ready_ = nullptr;  // null while Init runs, so that other threads wait for it
};

// The same for a component: the first one of the scene, else one on a new object of its class's name. On a root object
// it survives scene loads. Others of its class stay in their scene untouched.
template <class T>
class ComponentSingleton : public engine::Component {
 public:
  static T& Instance() {
    if (!*instance_) *instance_ = engine::FindComponent<T>();
    if (!*instance_) *instance_ = engine::NewObject(engine::ClassOf<T>().Name()).template Add<T>();
    return **instance_;
  }
  void StartUp() override {
    if (*instance_) return;
    *instance_ = static_cast<T*>(this);
    if (!Node().Parent()) Node().survivesLoads = true;
  }
  void OnAppQuit() override { *instance_ = nullptr; }

 private:
  static inline engine::PerRoot<engine::Ref<T>> instance_;
};

}  // namespace game
