/*
 * Pairs a ship, made anew for each boss, with one animation controller that stays and is set up
 * again for it. SpawnBoss joins the two and leaves them hidden; SetBossVisible shows them, and
 * from then on OnUpdate steps both. Most other calls are handed to the controller, some of them
 * only while it is running.
 */
#include "runner/boss/boss_character_manager.h"

#include "engine/clips/clip_animation.h"
#include "engine/objects/scene_object.h"
#include "runner/boss/boss_animation_events.h"
#include "runner/boss/boss_data.h"
#include "runner/boss/boss_fight_animation_controller.h"
#include "runner/boss/boss_ship_controller.h"
#include "runner/character/character_instance.h"
#include "runner/character/character_manager.h"
#include "shell/main.h"

namespace game {

using Action = BossFightAnimationAction;

CLASS(BossCharacterManager).MustBind();

void BossCharacterManager::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("ShipAnimationController", ShipAnimationController);
}

// --- the ship ---

void BossCharacterManager::SpawnBoss(const BossData& boss) {
  // The last ship goes first. This also resets the controller and switches its node off, which is
  // why the new ship starts hidden.
  DespawnBossWithCagedCharacter();
  ShipAnimationController->SetBossASM(*boss.ASMprefab);
  // The ship is made below the controller's node, so it is inactive along with it. OnAwake is
  // therefore called by hand, before the ship's animation is handed to the controller.
  bossShipController =
      engine::Instantiate(*boss.BossPrefab, &ShipAnimationController->Node()).Get<BossShipController>();
  bossShipController->OnAwake();
  const auto& hero = Main::Instance().characterManager->SelectedCharacter;
  // Without a selected hero the controller is told None.
  ShipAnimationController->Init(*bossShipController->ShipAnimation, hero ? hero->CharacterType : CharacterType::None);
}

void BossCharacterManager::DespawnBossWithCagedCharacter() {
  // The controller lets go of the ship before the ship is destroyed. Both this and the hiding
  // happen without a ship too, so the call can be repeated.
  ShipAnimationController->Reset();
  ShipAnimationController->Node().SetActive(false);
  if (bossShipController) engine::Destroy(&bossShipController->Node());
}

void BossCharacterManager::SetBossVisible(bool visible) {
  if (!bossShipController) return;
  // Both nodes are switched, because SetParent may have moved the ship away from the controller's
  // node, and then hiding that one alone would leave the ship in view.
  ShipAnimationController->Node().SetActive(visible);
  bossShipController->Node().SetActive(visible);
}

void BossCharacterManager::SetPosition(engine::Vec3 position) {
  if (bossShipController) bossShipController->Node().SetPosition(position);
}

void BossCharacterManager::SetParent(engine::SceneObject& parent) {
  // There has to be a ship when this is called, whereas SetPosition does nothing without one.
  bossShipController->Node().SetParent(&parent, false);
}

void BossCharacterManager::OnUpdate(float deltaTime) {
  // A boss who is hidden or not yet set up stands still: neither ship nor animation gets the time
  // that passes meanwhile.
  if (!bossShipController || !ShipAnimationController->IsInitedAndActive()) return;
  bossShipController->OnUpdate(deltaTime);
  ShipAnimationController->OnUpdate(deltaTime);
}

// --- what it plays ---

void BossCharacterManager::SetBossAnimation(Action action) {
  // An action that comes too early is dropped, not kept for later, so the boss has to be shown
  // before he is told what to play.
  if (ShipAnimationController->Running()) ShipAnimationController->SetAction(action);
}

void BossCharacterManager::SetBuilderFarAnimationIndex(int index) {
  if (ShipAnimationController->Running()) ShipAnimationController->SetBuilderFarAnimationIndex(index);
}

void BossCharacterManager::SetBossBuilderLoopAnimation(BossBuilderLoopAnimation loop) {
  ShipAnimationController->SetBuilderLoopAnimation(loop);
}

// The four QTE calls work alike: the action passes the check in SetBossAnimation, while the index
// goes to the controller in any case.
void BossCharacterManager::QteStart(int index) {
  SetBossAnimation(Action::QTEStart);
  ShipAnimationController->QteStart(index);
}

void BossCharacterManager::QteAttack(int index) {
  SetBossAnimation(Action::QTE);
  ShipAnimationController->QteAttack(index);
}

void BossCharacterManager::QteEnd(int index) {
  SetBossAnimation(Action::QTEEnd);
  ShipAnimationController->QteEnd(index);
}

void BossCharacterManager::QteFail(int index) {
  SetBossAnimation(Action::QTEFailed);
  ShipAnimationController->QteFail(index);
}

void BossCharacterManager::SetBossStage(BossFightAnimationStage stage) { ShipAnimationController->SetStage(stage); }
void BossCharacterManager::DropWeapon(WeaponType type) { ShipAnimationController->DirtyDropAnim(type); }
void BossCharacterManager::ResetAnimationTriggers() { ShipAnimationController->ResetTriggers(); }
void BossCharacterManager::SetASMSpeed(float speed) { ShipAnimationController->SetASMScale(speed); }

// --- what it tells ---

BossAnimationEvents* BossCharacterManager::GetAnimationEvents(AnimationCallbackTarget target) const {
  // Other targets get null, so callers have to check the answer before they listen.
  return target == AnimationCallbackTarget::Ship ? ShipAnimationController->AnimationEvents.Get() : nullptr;
}

void BossCharacterManager::SubscribeForAnimationEvents(engine::Delegate<void()> onEndState) {
  // There is room for one listener: a new one replaces the last, and an empty delegate ends the
  // subscription.
  ShipAnimationController->OnEndStateReached = std::move(onEndState);
}

}  // namespace game
