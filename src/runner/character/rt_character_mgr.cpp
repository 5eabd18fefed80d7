#include "runner/character/rt_character_mgr.h"

#include "animation/animation_state_machine.h"
#include "characters/common_bg_controller.h"
#include "data/config/run_tables.h"
#include "engine/clips/clip_animation.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/texture.h"
#include "engine/geometry/random.h"
#include "engine/interface/button.h"
#include "engine/interface/image.h"
#include "engine/objects/world.h"
#include "engine/platform/input.h"
#include "progression/guide/vi_vivor_guide_mgr.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "runner/character/character_path_kinematics.h"
#include "runner/character/character_ui_camera_mgr.h"
#include "runner/character/fc_character_controller.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/core/runner_controller.h"
#include "runner/effects/particle_system_component.h"
#include "shell/main.h"

namespace game {

using engine::SceneObject;
using engine::Vec3;

CLASS(RTCharacterMgr);

namespace {

constexpr float kFacing = 180, kHalfFacing = 150;  // yaws
constexpr float kDegreesPerPixel = 0.004f;         // at the speed 1

// Null outside of runs.
CharacterPathKinematics* Kinematics() {
  auto& run = Main::Instance().cameraFollowPlayer->runnerController;
  return run ? run->characterPathKinematics.Get() : nullptr;
}

Vec3 PlaceInRun() { return Kinematics() ? Kinematics()->WorldSpacePosition : Vec3(0); }

void Pose(SceneObject& hero, Vec3 position, Vec3 rotation, float scale) {
  hero.SetLocalScale(Vec3(scale));
  hero.SetPosition(position);
  hero.SetEuler(rotation);
}

}  // namespace

void RTCharacterMgr::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("camera_model", camera_model)("model_parent", model_parent)("xSpeed", xSpeed);
}

void RTCharacterMgr::Init() {
  CharacterManager& characters = *Main::Instance().characterManager;
  const std::string& id = characters.State.CurrentSelectCharacterId;
  characters.LoadCharacter(id, false);
  characters.SetCharacterSelected(id);
  characters.OnUpdate(0.01f);
  characterController = Hero().characterController;
  characterController->TryEnableSpecialItem(true);
}

void RTCharacterMgr::SetCameraState(bool on) { camera_model->Node().SetActive(on); }

void RTCharacterMgr::AddCharacterToRT(engine::RawImage& image, UIType type) {
  Main& root = Main::Instance();
  const ShowUIType layout = root.ShowUItype;
  m_enableInteraction = type != UIType::GameOver;
  Hero().Reset();
  auto& played = Hero().animationStateMachine->Callbacks.OnPlayEvent;
  played.Remove(this, &RTCharacterMgr::OnPlayAnimation);
  played.Add(this, &RTCharacterMgr::OnPlayAnimation);
  camera_model->Node().SetParent(&Node(), false);
  camera_model->Node().SetLocalPose(Vec3(0), engine::kNoRotation, Vec3(1));
  camera_model->cullingMask = kHeroMask;  // a save-me leaves it open to everything
  image.SetTexture(camera_model->target.Get());

  SceneObject& hero = characterController->Node();
  const float yaw = layout == ShowUIType::mount ? kFacing : kHalfFacing;
  hero.SetParent(model_parent.Get(), false);
  hero.SetLocalPose(Vec3(0), engine::EulerRotation({0, yaw, 0}), Vec3(1));
  hero.SetActive(true);
  ShowRufoInfo(layout);
  root.characterUICameraMgr->ShowRufoInfo(layout);
  x = layout == ShowUIType::main ? hero.Euler().y : yaw;

  if (type != UIType::Home || image.Node().ChildCount() == 0) return;
  if (auto* button = image.Node().Child(0).Get<engine::Button>()) {
    button->OnClick.Remove(this, &RTCharacterMgr::PickIdleAnimation);
    button->OnClick.Add(this, &RTCharacterMgr::PickIdleAnimation);
  }
}

// --- poses ---

void RTCharacterMgr::ShowRufoInfo(ShowUIType layout) {
  if (!characterController) return;
  Main& root = Main::Instance();
  const FCCharacterController& model = *characterController;
  SceneObject& hero = model.Node();
  const bool withSkate = root.ShowUItype == ShowUIType::runner || root.ShowUItype == ShowUIType::mount;
  model.SkateTransform->SetActive(withSkate && IsNotSkate);
  x = root.ShowUItype == ShowUIType::main ? 0 : kHalfFacing;
  switch (layout) {
    case ShowUIType::main:
      hero.SetParent(&root.Node(), false);
      return Pose(hero, model.m_MainPos, model.m_MainRot, model.m_MainScale);
    case ShowUIType::gameover:
      hero.SetParent(&root.Node(), false);
      Pose(hero, model.m_FightPos, model.m_FightRot, model.m_FightScale);
      return hero.SetActive(false);
    case ShowUIType::saveMe:
      return PoseForSaveMe();
    case ShowUIType::skin:
      return Pose(hero, model.m_SkinPos, model.m_SkinRot, model.m_SkinScale);
    default:
      return;
  }
}

void RTCharacterMgr::PoseForSaveMe() {
  const FCCharacterController& model = *characterController;
  SceneObject& hero = model.Node();
  const Vec3 camera = SaveMeCameraPosition();
  camera_model->Node().SetLocalPosition(camera);
  hero.SetParent(model_parent.Get(), false);
  hero.SetLocalPosition({model.m_SaveMePos.x, model.m_SaveMePos.y, camera.z});
  hero.SetEuler(model.m_SaveMeRot);
}

Vec3 RTCharacterMgr::SaveMeCameraPosition() const {
  return PlaceInRun() - model_parent->LocalPosition() - Node().LocalPosition();
}

void RTCharacterMgr::FrameTick() {
  if (m_gamePlay || !InMask || !m_enableInteraction || !characterController) return;
  const auto& touches = engine::Input::Touches();
  const bool drags = touches.empty() ? engine::Input::MouseHeld(0)
                                     : touches.size() == 1 && touches[0].phase == engine::TouchPhase::Moved;
  if (!drags) return;
  SceneObject& hero = characterController->Node();
  x = hero.Euler().y - engine::Input::MouseMotion().x * xSpeed * kDegreesPerPixel;
  hero.SetEuler({characterController->m_MainRot.x, x, characterController->m_MainRot.z});
}

// --- runs ---

void RTCharacterMgr::SetASMState(bool onFoot) {
  const FCCharacterController& model = *characterController;
  Hero().animationStateMachine->SetTargetAnimation((onFoot ? model.Animation : model.nullSkateAnimation).Get());
  model.SkateTransform->SetActive(!onFoot);
  if (CharacterPathKinematics* hero = Kinematics()) hero->HandleUpAction();
  IsNotSkate = !onFoot;
}

void RTCharacterMgr::SetGameState(bool on) {
  m_gamePlay = on;
  if (!characterController) return;
  for (auto& effect : characterController->AttackVfx) effect->SetActive(false);
  if (!on) return characterController->SkateTransform->SetActive(false);
  ViVivorGuideMgr& guide = *Main::Instance().viVivorGuideMgr;
  if (guide.mGuideIng) guide.CancelBranch();
}

// --- idling ---

void RTCharacterMgr::PickIdleAnimation() {
  std::vector<int> weights;  // a row's place among those of its type is the idle clip
  int sum = 0;
  for (const RoleInteract& row : RoleInteractMgr::List())
    if (row.type == int(UIType::Home)) sum += weights.emplace_back(row.weight);
  if (sum <= 0) return;
  int drawn = engine::Random::Shared().Range(0, sum);
  for (size_t i = 0; i < weights.size(); ++i) {
    if (drawn < weights[i]) return Hero().mainCharacterAnimationController->SetParameterIdleAnimationPicker(int(i));
    drawn -= weights[i];
  }
}

void RTCharacterMgr::OnPlayAnimation(const ClipInfo* clip) {
  if (!Running() || !characterController) return;
  auto& fire = characterController->effect_idle_fire;
  if (fire) clip->AnimationClipReference.ends_with(ConstAnimationName::Idle_Fire) ? fire->Play() : fire->Stop();
}

}  // namespace game
