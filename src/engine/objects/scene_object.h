#pragma once
// A node of the scene: name, active flag, layer, tag, ordered children, place in space and components. A template is a
// tree of them that is loaded but not alive: it can be read and copied, and no hook runs on it.
#include <string>
#include <string_view>
#include <vector>

#include "engine/geometry/math.h"
#include "engine/objects/component.h"

namespace engine {

class SceneObject final : public Object {
 public:
  explicit SceneObject(std::string name = {});  // not alive; use NewObject for the scene
  ~SceneObject() override;

  const std::string& Name() const override { return name_; }
  void SetName(std::string name) { name_ = std::move(name); }
  std::string Path() const;  // "Home/Top/Coins", for messages
  std::string tag;
  int layer = 0;                  // 0 to 31; cameras choose layers by their mask
  void SetLayerBelow(int layer);  // with the whole tree
  bool isStatic = false;
  bool survivesLoads = false;  // stays when another scene replaces this one

  bool ActiveSelf() const { return activeSelf_; }
  bool Active() const { return active_; }  // with all its parents, in a living scene
  void SetActive(bool active);
  bool Live() const { return live_; }

  SceneObject* Parent() const { return parent_; }
  void SetParent(SceneObject* parent, bool keepWorldPlace = true);  // null: the scene's root
  bool KeptWorldPlace() const { return keptWorldPlace_; }           // when it got its parent; for OnParentChange
  const std::vector<SceneObject*>& Children() const { return children_; }
  size_t ChildCount() const { return children_.size(); }
  void ReserveChildren(size_t count) { children_.reserve(count); }  // for those that come and go in a frame
  SceneObject& Child(size_t index) const { return *children_.at(index); }
  int SiblingIndex() const;
  void SetSiblingIndex(int index);  // below 0 is first, past the end is last
  void SetFirstSibling() { SetSiblingIndex(0); }
  void SetLastSibling() { SetSiblingIndex(1 << 30); }
  bool IsBelow(const SceneObject& other) const;         // or the same
  SceneObject* Find(std::string_view path) const;       // a child, or deeper: "Fill Area/Fill"
  SceneObject* FindBelow(std::string_view name) const;  // depth first, without itself

  // Place relative to the parent, and in the world. Euler angles are degrees in 0..360.
  Vec3 LocalPosition() const { return position_; }
  Quat LocalRotation() const { return rotation_; }
  Vec3 LocalEuler() const { return EulerAngles(rotation_); }
  Vec3 LocalScale() const { return scale_; }
  void SetLocalPosition(Vec3 position);
  void SetLocalRotation(Quat rotation);
  void SetLocalEuler(Vec3 degrees) { SetLocalRotation(EulerRotation(degrees)); }
  void SetLocalScale(Vec3 scale);
  void SetLocalPose(Vec3 position, Quat rotation, Vec3 scale);
  Vec3 Position() const { return Vec3(LocalToWorld()[3]); }
  Quat Rotation() const;
  Vec3 Euler() const { return EulerAngles(Rotation()); }
  Vec3 WorldScale() const;
  void SetPosition(Vec3 position);
  void SetRotation(Quat rotation);
  void SetEuler(Vec3 degrees) { SetRotation(EulerRotation(degrees)); }
  Vec3 Right() const { return Rotation() * kRight; }
  Vec3 Up() const { return Rotation() * kUp; }
  Vec3 Forward() const { return Rotation() * kForward; }
  void Turn(Vec3 axis, float degrees, bool worldAxis = false);
  void LookAt(Vec3 point, Vec3 up = kUp);
  const Mat4& LocalToWorld() const;
  Mat4 WorldToLocal() const { return glm::inverse(LocalToWorld()); }
  // Points take position, rotation and scale; vectors rotation and scale; directions the rotation alone.
  Vec3 PointToWorld(Vec3 p) const { return TransformPoint(LocalToWorld(), p); }
  Vec3 PointToLocal(Vec3 p) const { return TransformPoint(WorldToLocal(), p); }
  Vec3 DirectionToWorld(Vec3 d) const { return Rotation() * d; }
  Vec3 DirectionToLocal(Vec3 d) const { return glm::inverse(Rotation()) * d; }
  uint32_t PlaceVersion() const {
    LocalToWorld();
    return placeVersion_;
  }  // changes whenever the place in the world does

  const std::vector<Component*>& Components() const { return components_; }
  Component* Get(const ClassInfo& type) const;  // the first of that class or derived from it
  Component& Add(const ClassInfo& type);
  template <class T>
  T& Add() {
    return static_cast<T&>(Add(ClassOf<T>()));
  }
  template <class T>
  T* Get() const {  // T may be an interface
    for (Component* c : components_)
      if (T* found = CastTo<T>(c)) return found;
    return nullptr;
  }
  template <class T>
  T& GetOrAdd() {
    T* found = Get<T>();
    return found ? *found : Add<T>();
  }
  template <class T>
  T* GetAbove() const {  // here first, then the parents, nearest first
    for (const SceneObject* o = this; o; o = o->parent_)
      if (T* found = o->Get<T>()) return found;
    return nullptr;
  }
  // Depth first, a node before its children.
  template <class T>
  T* GetBelow(bool inactiveToo = true) const {
    if (!inactiveToo && !active_) return nullptr;
    if (T* found = Get<T>()) return found;
    for (SceneObject* child : children_)
      if (T* found = child->GetBelow<T>(inactiveToo)) return found;
    return nullptr;
  }
  template <class T>
  std::vector<T*> GetAllBelow(bool inactiveToo = true) const {
    std::vector<T*> found;
    Collect(found, inactiveToo);
    return found;
  }
  void RectChanged();  // tells its components; called by its UiRect

 private:
  friend class World;
  friend class TreeCopier;
  friend void Destroy(Object*);

  template <class T>
  static T* CastTo(Component* c) {
    if constexpr (std::is_base_of_v<Object, T>)
      return c->Class().IsA(ClassOf<T>()) ? static_cast<T*>(c) : nullptr;
    else
      return dynamic_cast<T*>(c);
  }
  template <class T>
  void Collect(std::vector<T*>& found, bool inactiveToo) const {
    if (!inactiveToo && !active_) return;
    for (Component* c : components_)
      if (T* match = CastTo<T>(c)) found.push_back(match);
    for (SceneObject* child : children_) child->Collect(found, inactiveToo);
  }
  void Attach(Component* component);
  void MoveTo(SceneObject* parent);  // the lists alone
  void PlaceChanged();
  void ChildrenChanged();

  std::string name_;
  SceneObject* parent_ = nullptr;
  std::vector<SceneObject*> children_;
  std::vector<Component*> components_;
  Vec3 position_{0}, scale_{1};
  Quat rotation_ = kNoRotation;
  mutable Mat4 toWorld_{1};
  mutable uint32_t placeVersion_ = 1;
  mutable bool placeOld_ = true;
  bool activeSelf_ = true, active_ = false, live_ = false, ending_ = false, keptWorldPlace_ = false;
};

template <class T>
T* Component::Get() const {
  return node_->Get<T>();
}

// --- The living scene ---

SceneObject& NewObject(std::string name, SceneObject* parent = nullptr);
// A copy with its own nodes, components and value data; references inside the tree point into the copy, assets stay
// shared. A living object can be copied too. The copy has the template's name; its StartUp and OnEnable have run when
// this returns.
SceneObject& Instantiate(const SceneObject& original, SceneObject* parent = nullptr, bool keepWorldPlace = false);
SceneObject& Instantiate(const SceneObject& original, Vec3 position, Quat rotation, SceneObject* parent = nullptr);
template <class T>
T& Instantiate(const T& component,
               SceneObject* parent = nullptr) {  // copies its object, returns the same component there
  SceneObject& node = component.Node();
  size_t index =
      size_t(std::find(node.Components().begin(), node.Components().end(), &component) - node.Components().begin());
  return static_cast<T&>(*Instantiate(node, parent).Components()[index]);
}

SceneObject* FindObject(std::string_view name);  // active, anywhere in the living scene
const std::vector<SceneObject*>& RootObjects();
template <class T>
T* FindComponent() {  // the first on an active object
  for (SceneObject* root : RootObjects())
    if (T* found = root->GetBelow<T>(false)) return found;
  return nullptr;
}

}  // namespace engine
