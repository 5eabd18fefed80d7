/*
 * Copies node trees and assets at run time. A tree copy first makes the new nodes and components
 * and marks on each original which object became its twin. It then walks the reference fields of
 * the new components and points those that led into the original tree at the twins, while
 * references to anything outside stay shared. Instantiate puts the finished copy under a parent or
 * among the world's roots. An asset copy uses only the step that copies fields, so its references
 * keep their targets.
 */
#include "engine/content/resources.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/world.h"

namespace engine {

// Copies a tree in two passes: first the nodes and components with their data, then the references that point inside.
class TreeCopier {
 public:
  SceneObject& Copy(const SceneObject& original) {
    SceneObject& copy = CopyNode(original);
    // This waits until the whole tree is copied: a component may refer to a node that comes later
    // in the walk and has no twin before then.
    for (auto& [from, to] : components_) {
      for (const Field& field : from->Class().Fields().fields) {
        if (field.references) Redirect(*field.type, reinterpret_cast<char*>(static_cast<Object*>(to)) + field.offset);
      }
    }
    // The marks sit on the originals and would outlive this copier; a leftover one would send the
    // references of a later copy into this one.
    for (const Object* touched : touched_) touched->twin_ = nullptr;
    return copy;
  }

  static void Place(SceneObject& copy, SceneObject* parent) {
    if (parent) {
      copy.SetParent(parent, false);
    } else {
      World& world = World::Instance();
      world.Roots().push_back(&copy);
      world.SetLive(copy);
      world.RefreshActive(copy);
    }
  }

  // Both objects must be of the same class, as the offsets come from the table of `from` and are
  // used on both. They count from the Object base, which is why the pointers are taken from
  // Object.
  static void CopyFields(const Object& from, Object& to) {
    const char* source = reinterpret_cast<const char*>(&from);
    char* target = reinterpret_cast<char*>(&to);
    for (const Field& field : from.Class().Fields().fields)
      field.type->copy(target + field.offset, source + field.offset);
  }

 private:
  SceneObject& CopyNode(const SceneObject& from) {
    auto* to = new SceneObject(from.name_);
    Pair(from, *to);
    to->tag = from.tag;
    to->layer = from.layer;
    to->isStatic = from.isStatic;
    to->activeSelf_ = from.activeSelf_;
    to->position_ = from.position_;
    to->rotation_ = from.rotation_;
    to->scale_ = from.scale_;
    to->components_.reserve(from.components_.size());
    for (const Component* component : from.components_) {
      auto* made = static_cast<Component*>(component->Class().Create());
      CopyFields(*component, *made);
      to->Attach(made);
      Pair(*component, *made);
      components_.push_back({component, made});
    }
    to->children_.reserve(from.children_.size());
    for (const SceneObject* child : from.children_) {
      SceneObject& made = CopyNode(*child);
      // Both sides of the link are set by hand; the copied local pose fits, since the parent is a
      // copy as well.
      made.parent_ = to;
      to->children_.push_back(&made);
    }
    return *to;
  }

  void Pair(const Object& from, Object& to) {
    from.twin_ = &to;
    touched_.push_back(&from);
  }

  void Redirect(const Type& type, void* at) {
    switch (type.kind) {
      case TypeKind::Reference: {
        auto& ref = *static_cast<AnyRef*>(at);  // a Ref is nothing but its AnyRef
        Object* target = ref.Get();
        // A target without a twin lies outside the copied tree, such as an asset, and stays
        // shared.
        if (target && target->twin_) ref = AnyRef(target->twin_);
        break;
      }
      case TypeKind::Value: {
        auto& value = *static_cast<Value*>(at);
        Object* target = value.As<Object>();
        if (target && target->twin_) value = Value(target->twin_);
        break;
      }
      case TypeKind::Record:
        for (const Field& field : type.fields().fields) Redirect(*field.type, static_cast<char*>(at) + field.offset);
        break;
      case TypeKind::List:
      case TypeKind::Map:
      case TypeKind::Optional:
        for (size_t i = 0, count = type.count(at); i < count; ++i) Redirect(*type.item, type.at(at, i));
        break;
      default:
        break;
    }
  }

  std::vector<std::pair<const Component*, Component*>> components_;
  std::vector<const Object*> touched_;
};

SceneObject& Instantiate(const SceneObject& original, SceneObject* parent, bool keepWorldPlace) {
  SceneObject& copy = TreeCopier().Copy(original);
  if (keepWorldPlace && parent) {
    // The copy has no parent yet, so the original's world pose can be set as its local one;
    // SetParent then keeps that place under the new parent.
    copy.SetLocalPose(original.Position(), original.Rotation(), original.WorldScale());
    copy.SetParent(parent, true);
  } else {
    TreeCopier::Place(copy, parent);
  }
  return copy;
}

SceneObject& Instantiate(const SceneObject& original, Vec3 position, Quat rotation, SceneObject* parent) {
  SceneObject& copy = TreeCopier().Copy(original);
  // Position and rotation are meant in the world even when there is a parent, because they are set
  // before the copy joins it.
  copy.SetLocalPose(position, rotation, original.LocalScale());
  if (parent)
    copy.SetParent(parent, true);
  else
    TreeCopier::Place(copy, nullptr);
  return copy;
}

Asset* Resources::CopyAsset(const Asset& asset) {
  auto* made = static_cast<Asset*>(asset.Class().Create());
  TreeCopier::CopyFields(asset, *made);
  made->SetName(asset.Name());
  // OnLoad derives data from the fields, so it has to run after they are copied.
  made->OnLoad();
  return static_cast<Asset*>(&KeepAsset(made));
}

}  // namespace engine
