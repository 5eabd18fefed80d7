#include "runner/track/triggers/eagle_animation_controller.h"

#include <array>

#include "engine/clips/clip_animation.h"
#include "engine/objects/scene_object.h"
#include "sequencing/bound_members.h"

namespace game {

CLASS(EagleAnimationController).Call("Play", &EagleAnimationController::Play);
BIND_MEMBERS(EagleAnimationController).Call<&EagleAnimationController::Play>("Play");

namespace {

const std::string& ClipOf(EagleAniType type) {
  static const std::array<std::string, 13> allAniNames = {"eagle_rufoKiteSet1_RunLoop1",
                                                          "eagle_rufoKiteSet1_KiteStart",
                                                          "eagle_rufoKiteSet1_RunLoop1",
                                                          "eagle_rufoTransitionRoof_Forward",
                                                          "eagle_rufoTransitionRoof_Intro",
                                                          "eagle_rufoTransitionRoof_IntroL",
                                                          "eagle_rufoTransitionRoof_IntroR",
                                                          "eagle_rufoTransitionRoof_Out",
                                                          "eagle_rufoTransitionRoof_Outro1",
                                                          "eagle_rufoTransitionRoof_Outro2",
                                                          "eagle_rufoKiteSet1_KiteLeft",
                                                          "eagle_rufoKiteSet1_KiteRight",
                                                          "Eagle_Upgrade_Appear"};
  return allAniNames[size_t(type)];
}

}  // namespace

void EagleAnimationController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("eagleAnimation", eagleAnimation)("eagleObject", eagleObject);
}

void EagleAnimationController::StartUp() { eagleObject->SetActive(false); }

void EagleAnimationController::FrameTick() {
  const bool plays = eagleAnimation->IsPlaying();
  if (plays != eagleObject->ActiveSelf()) eagleObject->SetActive(plays);
}

void EagleAnimationController::SetEagleActive(bool active) { eagleObject->SetActive(active); }

void EagleAnimationController::Play(EagleAniType type) {
  SetEagleActive(true);
  addPlay(type);
}

void EagleAnimationController::addPlay(EagleAniType type) { eagleAnimation->Queue(ClipOf(type)); }

void EagleAnimationController::PlayImmediality(EagleAniType type) {
  StopAll();
  eagleAnimation->Play(ClipOf(type));
}

void EagleAnimationController::StopAll() { eagleAnimation->Stop(); }

}  // namespace game
