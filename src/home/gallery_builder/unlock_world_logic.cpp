/*
 * Celebrates a finished world and then leads on to the next one. UnlockWorldLogic creates the
 * celebration under the old world's node and starts its sequence, which calls back into
 * BuilderUnlockWorldController by name. The two classes talk through the shared BuilderEvents:
 * first the request to scroll, then the end of the sequence, upon which the instance is destroyed.
 * UnlockWorldLogic adds and removes its listeners step by step, so the order of these events
 * matters.
 */
#include "home/gallery_builder/unlock_world_logic.h"

#include "home/builder/builder_events.h"
#include "home/gallery_builder/builder_scroll_controller.h"
#include "home/gallery_builder/world_controller.h"
#include "sequencing/bound_members.h"
#include "sequencing/plover_sequence.h"

namespace game {

CLASS(BuilderUnlockWorldController).MustBind();
CLASS(UnlockWorldLogic).MustBind();
// The sequence finds these members by the quoted names, so a string must stay as it is even if the
// member behind it is renamed.
BIND_MEMBERS(BuilderUnlockWorldController)
    .Field<&BuilderUnlockWorldController::ReflectionColor>("ReflectionColor")
    .Field<&BuilderUnlockWorldController::ReflectionOffsetY>("ReflectionOffsetY")
    .Call<&BuilderUnlockWorldController::SetReflectionColor>("SetReflectionColor")
    .Call<&BuilderUnlockWorldController::SetReflectionOffset>("SetReflectionOffset")
    .Call<&BuilderUnlockWorldController::MoveClouds>("MoveClouds")
    .Call<&BuilderUnlockWorldController::ScrollToNextWorld>("ScrollToNextWorld");

// --- the celebration ---

void BuilderUnlockWorldController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("UnlockingSequence", UnlockingSequence);
}

void BuilderUnlockWorldController::Init(WorldController& previousWorld, WorldController& unlockingWorld) {
  previousWorld_ = previousWorld;
  UnlockingWorld = unlockingWorld;
}

void BuilderUnlockWorldController::UnlockWorld() {
  // The listener is added before Play, so that even a sequence that ends at once is heard.
  UnlockingSequence->e_OnEndDelegate.Add(this, &BuilderUnlockWorldController::UnlockWorldFinish);
  UnlockingSequence->Play(true, false);
  // Set at the start, so IsUnlocked is already true while the sequence is still running.
  AnimationPlayed = true;
}

void BuilderUnlockWorldController::OnUpdate() {
  // The sequence only changes the stored colour and offset; this loop carries them to the
  // materials each frame. Once it stops playing, the materials are no longer written from here.
  if (!UnlockingSequence->Playing()) return;
  for (const auto& attraction : previousWorld_->Attractions) {
    attraction->SetReflectionParametersToAttractionMaterials(attraction->LastLevel(), ReflectionColor,
                                                             ReflectionTilingOffset);
  }
}

void BuilderUnlockWorldController::SetShineColor(engine::Color color) {
  for (const auto& attraction : previousWorld_->Attractions)
    attraction->SetShineParametersToAttractionMaterials(attraction->LastLevel(), color);
}

void BuilderUnlockWorldController::MoveClouds() { UnlockingWorld->RunWorldUnlockCloudsClip(); }

// Only raises the event. The scroll itself is started by UnlockWorldLogic, which listens for it.
void BuilderUnlockWorldController::ScrollToNextWorld() { BuilderEvents::Get().OnWorldUnlockCelebrationFinish(); }

void BuilderUnlockWorldController::UnlockWorldFinish(sequencing::PloverSequence&) {
  // While the application is quitting the end is not passed on, so it does not set off
  // OnUnlockScrollEnd and its destruction of the node.
  if (!IsApplicationQuitting) BuilderEvents::Get().OnWorldUnlockFinish();
}

// --- its owner ---

void UnlockWorldLogic::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("BuilderUnlockWorldControllerPrefab", BuilderUnlockWorldControllerPrefab);
}

void UnlockWorldLogic::Init(BuilderScrollController& scrollController) { scrollController_ = scrollController; }

void UnlockWorldLogic::OnUpdate() {
  if (UnlockWorldInstance) UnlockWorldInstance->OnUpdate();
}

void UnlockWorldLogic::PlayUnlockWorldEffect(WorldController& previousWorld, WorldController& unlockingWorld) {
  UnlockWorldInstance = engine::Instantiate(*BuilderUnlockWorldControllerPrefab, &previousWorld.Node())
                            .Get<BuilderUnlockWorldController>();
  // Init comes first because the sequence and OnUpdate follow both world references without a
  // test. The listener is added before the start for the same reason as in UnlockWorld.
  UnlockWorldInstance->Init(previousWorld, unlockingWorld);
  BuilderEvents::Get().OnWorldUnlockCelebrationFinish.Add(this, &UnlockWorldLogic::OnWorldCelebrationFinish);
  UnlockWorldInstance->UnlockWorld();
}

void UnlockWorldLogic::OnWorldCelebrationFinish() {
  // The listener removes itself, so it answers once for each celebration. Left in place, it would
  // be called twice after the next PlayUnlockWorldEffect.
  BuilderEvents::Get().OnWorldUnlockCelebrationFinish.Remove(this, &UnlockWorldLogic::OnWorldCelebrationFinish);
  scrollController_->TryScrollToNextWorld(true, {.unlockWorld = true, .switchBuilderAudio = true});
  // The end is listened for only from here on, so the sequence has to ask for the scroll before it
  // ends if its instance is to be destroyed.
  BuilderEvents::Get().OnWorldUnlockFinish.Add(this, &UnlockWorldLogic::OnUnlockScrollEnd);
}

// Despite the name, this is called through the event that UnlockWorldFinish raises when the
// sequence ends, not by the scroll.
void UnlockWorldLogic::OnUnlockScrollEnd() {
  BuilderEvents::Get().OnWorldUnlockFinish.Remove(this, &UnlockWorldLogic::OnUnlockScrollEnd);
  if (UnlockWorldInstance) engine::Destroy(&UnlockWorldInstance->Node());
}

}  // namespace game
