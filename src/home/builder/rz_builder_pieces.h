#pragma once
// The components of what an attraction spawns: the pieces of its building, and its raccoons.
#include <string>

#include "engine/objects/component.h"

namespace engine {
class AnimationClip;
class ClipAnimation;
class Material;
class Renderer;
}  // namespace engine

namespace game {

// A piece of a building. It moves by itself once it stands, and plays the clips with which levels come and go.
class RZBuilderAnimController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void InitController();
  void PlayIdleAnim();
  void SetUpgradeAnimClip(engine::AnimationClip* clip);
  void PlayUpgradeAnim();
  void SetMat(engine::Material* material);  // for all of it that is drawn
  void SetFVXRootState(bool on);
  void HideMeahRoot() { SetMeshShown(false); }
  void ShowMeshRoot() { SetMeshShown(true); }

 private:
  void SetMeshShown(bool shown);

  std::string CustomIdleAnimClipPath;
  engine::Ref<engine::ClipAnimation> SelfAnimation;
  engine::Ref<engine::AnimationClip> IdleAnimationClip, UpgradeAnimationClip;
  engine::Ref<engine::SceneObject> MeshRoot, FVXRoot;
  engine::Ref<engine::Renderer> meshrenderer;
};

// Where a raccoon sits on an attraction, and what it does there.
struct RaccoonInfo {
  std::string prefabName;
  engine::Vec3 LocalPosition{0}, LocalRotation{0}, LocalScale{1};
  engine::Ref<engine::AnimationClip> DefeatClip, IdleClip;
  void Describe(engine::Fields&);
};

// A raccoon on an attraction: it idles until a repair drives it off.
class RZBuilderEnemyController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void InitEnemy(engine::AnimationClip* idle, engine::AnimationClip* defeat);
  void SetEnemyState(bool defeated);

 private:
  engine::Ref<engine::SceneObject> IdleEffectRoot, DefeatEffectRoot;
  engine::Ref<engine::ClipAnimation> Anim;
  engine::Ref<engine::AnimationClip> idleClip_, defeatClip_;
};

// Lets the events of a clip say when the new pieces show and the old ones go. Unused in this edition.
class RZBuilderAnimationController : public engine::Component {
 public:
  void RegisterUpgradeAction(engine::Delegate<void()> reset, engine::Delegate<void()> clear);
  void UnRegisterUpgradeAction() { RegisterUpgradeAction({}, {}); }
  void ResetVisiblePrefabsBuffer();
  void ClearVisiblePrefabs();
  void SetAndPlayAnimClip(engine::AnimationClip* clip);

 private:
  engine::Delegate<void()> ResetVisiblePrefabs, ClearOldVisiblePrefabs;
};

}  // namespace game
