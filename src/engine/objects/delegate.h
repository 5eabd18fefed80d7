#pragma once
// Callbacks with identity. A Delegate is an object and one of its member functions, and equal to another when both are
// the same; a closure names its owner and equals only its own copies. Neither outlives its object: a call is skipped
// then.
#include <cstring>
#include <memory>
#include <utility>
#include <vector>

#include "engine/objects/object.h"

namespace engine {

template <class Signature>
class Delegate;

template <class R, class... A>
class Delegate<R(A...)> {
 public:
  Delegate() = default;
  Delegate(std::nullptr_t) {}
  template <class T, class M, class... B>
  Delegate(T* object, R (M::*method)(B...)) : owner_(object), call_(&CallMethod<M, R (M::*)(B...)>) {
    std::memcpy(method_, &method, sizeof(method));
  }
  template <class T, class M, class... B>
  Delegate(T* object, R (M::*method)(B...) const) : owner_(object), call_(&CallMethod<M, R (M::*)(B...) const>) {
    std::memcpy(method_, &method, sizeof(method));
  }
  template <class F, class = std::enable_if_t<std::is_invocable_r_v<R, F&, A...>>>
  Delegate(Object* owner, F closure)
      : owner_(owner), call_(&CallClosure<F>), closure_(std::make_shared<F>(std::move(closure))) {}
  Delegate(R (*function)(A...)) : call_(&CallFunction) { std::memcpy(method_, &function, sizeof(function)); }

  // Set, and its object still there.
  explicit operator bool() const { return call_ && (!owner_.WasSet() || owner_); }
  Object* Owner() const { return owner_.Get(); }

  // Nothing happens when the object is gone; calling an unset delegate raises NullReference.
  R operator()(A... arguments) const {
    if (!call_) throw NullReference("The callback isn't set.");
    if (!*this) return R();
    if (!closure_) return call_(*this, std::forward<A>(arguments)...);
    auto keep = closure_;  // the closure may drop this delegate
    return call_(*this, std::forward<A>(arguments)...);
  }

  friend bool operator==(const Delegate& a, const Delegate& b) {
    return a.call_ == b.call_ && a.owner_ == b.owner_ && a.closure_ == b.closure_ &&
           std::memcmp(a.method_, b.method_, sizeof(a.method_)) == 0;
  }

 private:
  template <class M, class F>
  static R CallMethod(const Delegate& self, A... arguments) {
    F method;
    std::memcpy(&method, self.method_, sizeof(method));
    return (static_cast<M*>(self.owner_.Get())->*method)(std::forward<A>(arguments)...);
  }
  template <class F>
  static R CallClosure(const Delegate& self, A... arguments) {
    return (*static_cast<F*>(self.closure_.get()))(std::forward<A>(arguments)...);
  }
  static R CallFunction(const Delegate& self, A... arguments) {
    R (*function)(A...);
    std::memcpy(&function, self.method_, sizeof(function));
    return function(std::forward<A>(arguments)...);
  }

  AnyRef owner_;
  R (*call_)(const Delegate&, A...) = nullptr;
  alignas(void*) unsigned char method_[2 * sizeof(void*)] = {};
  std::shared_ptr<void> closure_;
};

// A list of callbacks, called in the order of their adding. A call goes through the list as it was when it began,
// without those whose object has gone; an exception goes to the caller.
template <class... A>
class Event {
 public:
  using Listener = Delegate<void(A...)>;

  void Add(Listener listener) {
    Own();
    std::erase_if(*list_, [](const Listener& l) { return !l; });
    list_->push_back(std::move(listener));
  }
  template <class T, class F>
  void Add(T* object, F method) {
    Add(Listener(object, method));
  }
  template <class T, class F>
  void Remove(T* object, F method) {
    Remove(Listener(object, method));
  }
  void Remove(const Listener& listener) {  // the last equal one
    if (!list_) return;
    for (size_t i = list_->size(); i-- > 0;) {
      if ((*list_)[i] == listener) {
        Own();
        list_->erase(list_->begin() + long(i));
        return;
      }
    }
  }
  bool Has(const Listener& listener) const {
    if (list_) {
      for (auto& l : *list_)
        if (l == listener) return true;
    }
    return false;
  }
  void Clear() { list_.reset(); }
  bool Empty() const {
    if (list_) {
      for (auto& l : *list_)
        if (l) return false;
    }
    return true;
  }
  void operator()(A... arguments) const {
    ForEach([&](const Listener& listener) { listener(arguments...); });
  }
  template <class F>
  void ForEach(F&& call) const {  // for a caller with exceptions of its own
    auto list = list_;
    if (!list) return;
    for (const Listener& listener : *list) call(listener);
  }

 private:
  void Own() {  // a call that runs keeps its list: changes go into a copy
    if (!list_)
      list_ = std::make_shared<std::vector<Listener>>();
    else if (list_.use_count() > 1)
      list_ = std::make_shared<std::vector<Listener>>(*list_);
  }
  std::shared_ptr<std::vector<Listener>> list_;
};

}  // namespace engine
