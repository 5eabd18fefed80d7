/*
 * Serves its callers with one hand and one dim layer, kept with their settings in a Helper that
 * the first call makes. A caller sets mode and target, then shows the hand at once, after a delay
 * or for a time; all three ways go through Show, which begins with Hide. Hide stops the routines
 * that run on the hand, but target and state outlast it until they are replaced or Reset forgets
 * them.
 */
#include "progression/tutorial/tutorial_helper.h"

#include "engine/content/resources.h"
#include "engine/interface/canvas.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/per_root.h"
#include "engine/objects/scene_object.h"
#include "sequencing/plover_sequence.h"
#include "shell/layout/ui_manager.h"
#include "shell/main.h"
#include "shell/overlays/dim_background_controller.h"
#include "shell/states/base_game_state.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

// --- the hand ---

CLASS(TutorialHelperController)
    .MustBind()
    .Needs(engine::Bookmark, "Point", "Click", "SwipeLeft", "SwipeRight", "SwipeUp", "SwipeDown", "FastClick", "Stop",
           "Go");

void TutorialHelperController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("PloverSequence", sequence_)("RenderersRoot", RenderersRoot)("Canvas", canvas_);
}

void TutorialHelperController::SetVisible(bool visible) {
  if (visible) canvas_->SetOverrideSorting(true);
  RenderersRoot->SetActive(visible);
}

// The mode's name is the bookmark to play, so a new mode needs one in the sequence and in the list
// above.
void TutorialHelperController::SetAnimation(TutorialMode mode) { sequence_->Play(engine::NameOf(mode), false); }
void TutorialHelperController::StopAnimation() { sequence_->Play("Stop", true); }
void TutorialHelperController::PlayGOAnimation() { sequence_->Play("Go", false); }

// --- its front ---

namespace {

engine::SceneObject& CanvasNode(bool overlay) {
  const UIManager& ui = *Main::Instance().uiManager;
  return (overlay ? ui.OverlayCanvas : ui.MainCanvas)->Node();
}

template <class T>
T* MakeWidget(const char* path) {
  return engine::Instantiate(*engine::Resources::Load<engine::SceneObject>(path), &CanvasNode(true)).Get<T>();
}

struct Helper : engine::Object {
  Helper()
      : dim(MakeWidget<DimBackgroundController>("widgets/dim")),
        hand(MakeWidget<TutorialHelperController>("widgets/tutorial_hand")) {
    Main::Instance().gameStateManager->OnStatePreExit.Add(this, &Helper::OnStatePreExit);
  }

  void OnStatePreExit(BaseGameState*, const engine::Value&) {
    // Reads CurrentState as the one being left, which holds only as long as the event comes before
    // the manager changes it.
    const auto& left = Main::Instance().gameStateManager->CurrentState;
    if (left && left->Data.Mode != StateMode::Stack) TutorialHelper::Reset();
  }

  engine::Routine ShowAfter(float delay) {
    co_await engine::Seconds{delay};
    TutorialHelper::Show();  // forgets the callback when it is given up
    // Emptied before the call, so that a callback which asks for another delayed show doesn't lose
    // the new one.
    if (auto callback = std::exchange(Callback, {})) callback();
  }

  engine::Routine HideAfter(float duration) {
    co_await engine::Seconds{duration};
    TutorialHelper::Hide();
  }

  engine::Ref<DimBackgroundController> dim;
  engine::Ref<TutorialHelperController> hand;  // the routines that show and hide it later run on it
  engine::Ref<engine::UiRect> Target;
  std::optional<GameStates> TargetState;
  engine::Delegate<void()> Callback;  // called when a delayed hand appears
  engine::RoutineHandle delayedShow_;
  TutorialMode Mode = TutorialMode::Point;
  bool Disabled = false;
};

// Even Hide or Disabled makes both widgets when it is the first to call this.
Helper& The() {
  static engine::PerRoot<Helper> helper;
  return *helper;
}

}  // namespace

void TutorialHelper::SetData(TutorialMode mode) { The().Mode = mode; }

void TutorialHelper::SetTargetAndRotation(engine::UiRect& target, float degrees) {
  // The target's position is read at the next Show, while the turn below takes effect at once.
  The().Target = target;
  The().hand->Node().SetLocalEuler({0, 0, degrees});
}

void TutorialHelper::Show() {
  Helper& helper = The();
  Hide();
  if (helper.Target) helper.hand->Node().SetPosition(helper.Target->Node().Position());
  if (helper.Disabled) return;
  const auto& current = Main::Instance().gameStateManager->CurrentState;
  // With no current state at all the show is given up too. Reset also clears the target and
  // undims.
  if (helper.TargetState && (!current || current->GameState != helper.TargetState)) return Reset();
  helper.hand->SetVisible(true);
  helper.hand->SetAnimation(helper.Mode);
}

void TutorialHelper::ShowWithDelay(float delay, std::optional<GameStates> state, engine::Delegate<void()> callback) {
  Helper& helper = The();
  // While disabled, the callback is dropped without a call.
  if (helper.Disabled) return;
  helper.TargetState = state;
  helper.Callback = std::move(callback);
  helper.hand->StopRoutine(helper.delayedShow_);  // one that is to be hidden keeps its own time
  helper.delayedShow_ = helper.hand->StartRoutine(helper.ShowAfter(delay));
}

// Show comes first because its Hide stops the hand's routines and would take the timer with it.
// For the same reason a later show isn't cut short by this timer.
void TutorialHelper::ShowForDuration(float duration) {
  if (Disabled()) return;
  Show();
  The().hand->StartRoutine(The().HideAfter(duration));
}

// Makes nothing visible by itself; Show has to come before.
void TutorialHelper::ShowGOText() { The().hand->PlayGOAnimation(); }

void TutorialHelper::Hide() {
  TutorialHelperController& hand = *The().hand;
  hand.StopAnimation();
  hand.SetVisible(false);
  hand.StopRoutines();
}

void TutorialHelper::Reset() {
  Helper& helper = The();
  helper.Target = nullptr;
  helper.TargetState.reset();
  helper.Callback = {};
  // Undoes the position from Show and the turn from SetTargetAndRotation.
  helper.hand->Node().SetLocalPose(engine::Vec3(0), engine::kNoRotation, engine::Vec3(1));
  Hide();
  helper.dim->Undim(false);
}

bool TutorialHelper::Disabled() { return The().Disabled; }

void TutorialHelper::SetDisabled(bool disabled) {
  Hide();
  The().Disabled = disabled;
}

void TutorialHelper::DimBackground(bool enable, bool unblock) {
  DimBackgroundController& dim = *The().dim;
  if (enable)
    dim.Dim();
  else if (unblock)
    dim.Undim(false);
  else
    dim.UndimAndBlock(false);
}

void TutorialHelper::ChangeDimParent(bool overlay) { The().dim->Node().SetParent(&CanvasNode(overlay), false); }

void TutorialHelper::AddToBackground(engine::SceneObject& object, bool isLayoutGroup, bool reparent) {
  The().dim->AddToBackground(object, isLayoutGroup, reparent);
}

}  // namespace game
