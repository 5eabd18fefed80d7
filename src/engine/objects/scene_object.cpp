#include "engine/objects/scene_object.h"

#include "engine/objects/world.h"

namespace engine {

CLASS(SceneObject);

SceneObject::SceneObject(std::string name) : name_(std::move(name)) {}

SceneObject::~SceneObject() {
  for (Component* component : components_) delete component;
  for (SceneObject* child : children_) delete child;
}

std::string SceneObject::Path() const { return parent_ ? parent_->Path() + "/" + name_ : name_; }

void SceneObject::SetLayerBelow(int value) {
  layer = value;
  for (SceneObject* child : children_) child->SetLayerBelow(value);
}

void SceneObject::SetActive(bool active) {
  if (activeSelf_ == active || ending_) return;  // what ends stays off
  activeSelf_ = active;
  if (live_) World::Instance().RefreshActive(*this);
}

void SceneObject::MoveTo(SceneObject* parent) {
  SceneObject* left = std::exchange(parent_, parent);
  if (left)
    std::erase(left->children_, this);
  else if (live_)
    std::erase(World::Instance().Roots(), this);
  if (parent)
    parent->children_.push_back(this);
  else if (live_)
    World::Instance().Roots().push_back(this);
  for (SceneObject* changed : {left, parent})  // told when all is in its place: they may end one another
    if (changed) changed->ChildrenChanged();
}

void SceneObject::ChildrenChanged() {
  if (live_) World::Instance().ChildrenChanged(*this);
}

void SceneObject::RectChanged() {
  if (live_) World::Instance().CallHook(*this, kOnRectChange, &Component::OnRectChange);
}

void SceneObject::SetParent(SceneObject* parent, bool keepWorldPlace) {
  if (parent == parent_ || ending_) return;  // what ends stays where it is
  if (parent && parent->IsBelow(*this)) throw std::invalid_argument(name_ + " can't be moved below itself.");
  if (parent && live_ && !parent->live_)
    throw std::invalid_argument(name_ + " lives and can't become part of a template.");
  if (keepWorldPlace) {
    Mat4 local = parent ? parent->WorldToLocal() * LocalToWorld() : LocalToWorld();
    rotation_ = parent ? glm::inverse(parent->Rotation()) * Rotation() : Rotation();
    position_ = Vec3(local[3]);
    scale_ = {glm::length(Vec3(local[0])), glm::length(Vec3(local[1])), glm::length(Vec3(local[2]))};
  }
  keptWorldPlace_ = keepWorldPlace;
  MoveTo(parent);
  placeOld_ = false;
  PlaceChanged();
  if (parent && parent->live_ && !live_) World::Instance().SetLive(*this);
  if (live_) World::Instance().ParentChanged(*this);
}

int SceneObject::SiblingIndex() const {
  auto& siblings = parent_ ? parent_->children_ : World::Instance().Roots();
  return int(std::find(siblings.begin(), siblings.end(), this) - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index) {
  auto& siblings = parent_ ? parent_->children_ : World::Instance().Roots();
  const int count = int(siblings.size()), from = SiblingIndex();
  if (from == count) return;  // it has ended, or is a template
  const int to = std::clamp(index, 0, count - 1);
  if (from == to) return;
  auto first = siblings.begin();
  if (from < to)
    std::rotate(first + from, first + from + 1, first + to + 1);
  else
    std::rotate(first + to, first + from, first + from + 1);
  if (parent_) parent_->ChildrenChanged();
}

bool SceneObject::IsBelow(const SceneObject& other) const {
  for (const SceneObject* o = this; o; o = o->parent_)
    if (o == &other) return true;
  return false;
}

SceneObject* SceneObject::Find(std::string_view path) const {
  const SceneObject* at = this;
  while (at && !path.empty()) {
    size_t slash = path.find('/');
    std::string_view step = path.substr(0, slash);
    auto found =
        std::find_if(at->children_.begin(), at->children_.end(), [&](SceneObject* c) { return c->name_ == step; });
    at = found == at->children_.end() ? nullptr : *found;
    path = slash == std::string_view::npos ? std::string_view() : path.substr(slash + 1);
  }
  return at == this ? nullptr : const_cast<SceneObject*>(at);
}

SceneObject* SceneObject::FindBelow(std::string_view name) const {
  for (SceneObject* child : children_) {
    if (child->name_ == name) return child;
    if (SceneObject* found = child->FindBelow(name)) return found;
  }
  return nullptr;
}

// --- place ---

void SceneObject::PlaceChanged() {
  if (placeOld_) return;  // then everything below is old too
  placeOld_ = true;
  for (SceneObject* child : children_) child->PlaceChanged();
}

const Mat4& SceneObject::LocalToWorld() const {
  if (placeOld_) {
    Mat4 local = Transformation(position_, rotation_, scale_);
    toWorld_ = parent_ ? parent_->LocalToWorld() * local : local;
    placeOld_ = false;
    ++placeVersion_;
  }
  return toWorld_;
}

void SceneObject::SetLocalPosition(Vec3 position) {
  if (position_ == position) return;
  position_ = position;
  PlaceChanged();
}
void SceneObject::SetLocalRotation(Quat rotation) {
  if (rotation_ == rotation) return;
  rotation_ = rotation;
  PlaceChanged();
}
void SceneObject::SetLocalScale(Vec3 scale) {
  if (scale_ == scale) return;
  scale_ = scale;
  PlaceChanged();
}
void SceneObject::SetLocalPose(Vec3 position, Quat rotation, Vec3 scale) {
  position_ = position;
  rotation_ = rotation;
  scale_ = scale;
  PlaceChanged();
}

Quat SceneObject::Rotation() const { return parent_ ? parent_->Rotation() * rotation_ : rotation_; }

Vec3 SceneObject::WorldScale() const {
  const Mat4& m = LocalToWorld();
  return {glm::length(Vec3(m[0])), glm::length(Vec3(m[1])), glm::length(Vec3(m[2]))};
}

void SceneObject::SetPosition(Vec3 position) {
  // Most of what moves through the world hangs from a node that only gathers it.
  const bool sameSpace = !parent_ || parent_->LocalToWorld() == Mat4(1);
  SetLocalPosition(sameSpace ? position : parent_->PointToLocal(position));
}
void SceneObject::SetRotation(Quat rotation) {
  SetLocalRotation(parent_ ? glm::inverse(parent_->Rotation()) * rotation : rotation);
}
void SceneObject::Turn(Vec3 axis, float degrees, bool worldAxis) {
  if (worldAxis)
    SetRotation(glm::normalize(AngleAxis(degrees, axis) * Rotation()));
  else
    SetLocalRotation(glm::normalize(rotation_ * AngleAxis(degrees, axis)));
}
void SceneObject::LookAt(Vec3 point, Vec3 up) { SetRotation(LookRotation(point - Position(), up)); }

// --- components ---

Component* SceneObject::Get(const ClassInfo& type) const {
  for (Component* c : components_)
    if (c->Class().IsA(type)) return c;
  return nullptr;
}

void SceneObject::Attach(Component* component) {
  component->SetUp(component->Class(), *this);
  components_.push_back(component);
}

Component& SceneObject::Add(const ClassInfo& type) {
  if (!type.IsA(ClassOf<Component>())) throw std::invalid_argument(type.Name() + " is no component.");
  auto* component = static_cast<Component*>(type.Create());
  Attach(component);
  if (active_) World::Instance().SwitchOn({Ref<Component>(component)});
  return *component;
}

}  // namespace engine
