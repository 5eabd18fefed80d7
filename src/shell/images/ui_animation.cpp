/*
 * Starts clips by state name and reacts to their ends. Two classes register a method by name for a
 * clip to call: the curtain then tells whoever asked it to close, and the lock clears its flag and
 * turns its node upright. The particle scaling stands apart from these.
 */
#include "shell/images/ui_animation.h"

#include "engine/clips/state_player.h"
#include "engine/drawing/particle_system.h"
#include "engine/drawing/screen.h"
#include "engine/objects/scene_object.h"

namespace game {

using engine::StatePlayer;

CLASS(UIAnimationComponent);
CLASS(UIParticleScale);
CLASS(StartAniController).MustBind().Call("animEventOnCloseFinish", &StartAniController::animEventOnCloseFinish);
CLASS(UnlockSysEvent).Call("UnlockSys", &UnlockSysEvent::UnlockSys);

namespace {
constexpr const char* kUnlocking = "jiesuo";
}

void UIAnimationComponent::Play(const std::string& stateName) { engine::Ref(Get<StatePlayer>())->Play(stateName); }

bool UIAnimationComponent::IsAniEnd(std::string_view stateName) const {
  return engine::Ref(Get<StatePlayer>())->IsOver(stateName);
}

void UIParticleScale::StartUp() {
  // The scales are noted before FirstFrame changes them, so the factor applies to the authored
  // ones.
  for (auto* particles : Node().GetAllBelow<engine::ParticleSystem>())
    scaleDatas.push_back({particles->Node(), particles->Node().LocalScale()});
}

void UIParticleScale::FirstFrame() {
  constexpr float kAuthoredAspect = 0.5622189f;  // 750 by 1334
  const engine::Vec2 size(engine::Screen::Instance().Size());
  // A screen of 1080 by 2400 has an aspect of 0.45 and gives about 0.8; one wider than authored
  // stays at 1.
  const float factor = std::min(size.x / size.y / kAuthoredAspect, 1.0f);
  for (const ScaleData& data : scaleDatas) {
    if (data.transform) data.transform->SetLocalScale(data.beginScale * factor);
  }
}

void StartAniController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("animator", animator);
}

void StartAniController::StartUp() {
  if (!askedFor_) Node().SetActive(false);  // one that was authored hidden starts up only when it is to play
}

void StartAniController::Play(const std::string& state) {
  // This must come before SetActive, which may run StartUp for the first time; StartUp would
  // otherwise hide the node again.
  askedFor_ = true;
  Node().SetActive(true);
  animator->Play(state);
}

void StartAniController::SetOpenWindow() { Play("Effect_ui_UIStartAniController2"); }

void StartAniController::SetCloseWindow(engine::Delegate<void()> onFinished) {
  // Stored before the clip starts, because the clip's end calls it. It stays set until the next
  // close replaces it.
  onClose = std::move(onFinished);
  Play("Effect_ui_UIStartAniController1");
}

void StartAniController::animEventOnCloseFinish() {
  if (onClose) onClose();
}

void UnlockSysEvent::StartUp() { anim = Get<StatePlayer>(); }

void UnlockSysEvent::UnlockSys() {
  anim->SetBool(kUnlocking, false);
  isAnimFinish = true;
  Node().SetLocalRotation(engine::kNoRotation);
}

void UnlockSysEvent::FrameTick() {
  // Once the clip has ended, this undoes any later turn of the node, but leaves it alone while the
  // flag is set again.
  if (!isAnimFinish || anim->GetBool(kUnlocking) || Node().LocalRotation() == engine::kNoRotation) return;
  Node().SetLocalRotation(engine::kNoRotation);
}

}  // namespace game
