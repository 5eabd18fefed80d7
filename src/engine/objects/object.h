#pragma once
// The root of everything that others may hold: scene objects, components, assets, managers and states.
#include <cstdint>
#include <stdexcept>
#include <string>
#include <type_traits>

namespace engine {

class ClassInfo;
class Fields;
class Object;

// A reference was used whose object is gone or was never set.
class NullReference : public std::runtime_error {
 public:
  NullReference() : std::runtime_error("The object doesn't exist.") {}
  using std::runtime_error::runtime_error;
};

namespace detail {
// Where an object is to be found, until its id changes. Places are used again, ids never.
struct Place {
  Object* object = nullptr;
  uint32_t id = 0;
};
}  // namespace detail

class Object {
 public:
  Object();
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;
  virtual ~Object();

  // Lists the members that content, copies, records and panels may see. Runs once per class, on an object of its own.
  virtual void Describe(Fields&) {}
  virtual const std::string& Name() const;
  virtual std::string ToText() const;  // "name (Class)"

  uint32_t Id() const { return id_; }  // never used twice in a process
  const ClassInfo& Class() const;

 protected:
  friend class World;
  friend void Destroy(Object*);
  void ForgetReferences();  // every Ref to this object tests false from now on

 private:
  friend class AnyRef;
  friend class ClassInfo;
  friend class TreeCopier;
  detail::Place* place_;
  uint32_t id_;
  mutable Object* twin_ = nullptr;  // its copy, while a tree is being copied
  mutable const ClassInfo* class_ = nullptr;
};

// A reference without a type: as small as two pointers, copied like a number.
class AnyRef {
 public:
  AnyRef() = default;
  AnyRef(Object* object) : place_(object ? object->place_ : nullptr), id_(object ? object->id_ : 0) {}
  Object* Get() const { return place_ && place_->id == id_ ? place_->object : nullptr; }
  explicit operator bool() const { return Get() != nullptr; }
  bool WasSet() const { return place_ != nullptr; }  // also when the object is gone
  uint32_t Id() const { return id_; }
  friend bool operator==(const AnyRef& a, const AnyRef& b) { return a.Get() == b.Get(); }

 private:
  detail::Place* place_ = nullptr;
  uint32_t id_ = 0;
};

// An object that one doesn't own. Tests false once it is destroyed; using it then raises NullReference. A forward
// declaration of T is enough to have one as a member.
template <class T>
class Ref {
 public:
  using Target = T;
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : ref_(object) {}
  Ref(T& object) : ref_(&object) {}
  template <class U, class = std::enable_if_t<std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>>>
  Ref(const Ref<U>& other) : ref_(other.Any()) {}

  T* Get() const { return static_cast<T*>(ref_.Get()); }
  explicit operator bool() const { return ref_.Get() != nullptr; }
  T& operator*() const {
    if (Object* object = ref_.Get()) return *static_cast<T*>(object);
    throw NullReference();
  }
  T* operator->() const { return &**this; }
  const AnyRef& Any() const { return ref_; }
  AnyRef& Any() { return ref_; }

  friend bool operator==(const Ref& a, const Ref& b) { return a.ref_ == b.ref_; }
  friend bool operator==(const Ref& a, const T* b) { return a.ref_.Get() == b; }
  friend bool operator==(const Ref& a, std::nullptr_t) { return !a.ref_.Get(); }

 private:
  AnyRef ref_;
};

// Ends a scene object with all below it, a component, or an asset made at run time. Its OnDisable and OnDestroy run at
// once; when this returns, every Ref to it is empty. The memory goes at the end of the frame.
void Destroy(Object* object);
template <class T>
void Destroy(const Ref<T>& object) {
  Destroy(object.Get());
}

}  // namespace engine

template <>
struct std::hash<engine::AnyRef> {
  size_t operator()(const engine::AnyRef& r) const { return r.Id(); }
};
template <class T>
struct std::hash<engine::Ref<T>> {
  size_t operator()(const engine::Ref<T>& r) const { return r.Any().Id(); }
};
