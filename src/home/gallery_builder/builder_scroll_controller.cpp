#include "home/gallery_builder/builder_scroll_controller.h"

#include "engine/objects/scene_object.h"
#include "home/builder/builder_events.h"
#include "home/gallery_builder/builder_state_logic.h"
#include "sequencing/plover_sequence.h"

namespace game {

CLASS(BuilderScrollController).MustBind();

void BuilderScrollController::Describe(engine::Fields& f) {
  TouchController::Describe(f);
  f("BuilderScrollSequence", BuilderScrollSequence)("ScrollDistance", ScrollDistance);
  f("MinimumSwipeDistance", MinimumSwipeDistance);
}

void BuilderScrollController::Init(int worldsCount, const attractions::BuilderState& state) {
  MaxWorldIndex = worldsCount - 1;
  State = &state;
  BuilderScrollSequence->e_OnEndDelegate.Add(this, &BuilderScrollController::OnScrollEnd);
}

void BuilderScrollController::SetWorldIndex(int index) {
  _WorldIndex = index;
  const engine::Vec3 place = Node().LocalPosition();
  Node().SetLocalPosition({place.x, place.y, -ScrollDistance * float(index)});
}

// --- touches ---

void BuilderScrollController::SetTouchesEnabled(bool enable) {
  if (std::exchange(TouchesEnabled, enable) == enable || !mainTouchController) return;
  IgnoreTouch = false;  // the end of that touch may never be heard
  StartPositionY.reset();
  if (enable)
    mainTouchController->Register(*this);
  else
    mainTouchController->Unregister(*this);
}

bool BuilderScrollController::HandleTouch(const TouchWrapper& touch) {
  if (BuilderScrollSequence->Playing()) return false;
  if (touch.Phase == engine::TouchPhase::Began) StartPositionY = touch.Position.y;
  if (touch.Phase != engine::TouchPhase::Ended) return true;
  const std::optional<float> start = std::exchange(StartPositionY, std::nullopt);
  if (std::exchange(IgnoreTouch, false) || !start || std::fabs(touch.Position.y - *start) < MinimumSwipeDistance)
    return false;
  TryScrollToNextWorld(touch.Position.y < *start, {.switchBuilderAudio = true});
  return true;
}

// --- scrolling ---

bool BuilderScrollController::TryScrollToNextWorld(bool forward, const Scroll& how) {
  if (_WorldIndex == (forward ? MaxWorldIndex : 0)) return false;
  if (forward && how.toCurrentWorldOnly && _WorldIndex == State->CurrentWorldIndex) return false;
  StartScrollingAnimation(_WorldIndex + (forward ? 1 : -1), how.unlockWorld, how.switchBuilderAudio);
  return true;
}

void BuilderScrollController::TryScrollToCurrentWorld(bool unlockWorld, bool switchBuilderAudio) {
  if (_WorldIndex != State->CurrentWorldIndex)
    StartScrollingAnimation(State->CurrentWorldIndex - (unlockWorld ? 1 : 0), unlockWorld, switchBuilderAudio);
}

void BuilderScrollController::StartScrollingAnimation(int newWorldIndex, bool unlockWorld, bool switchBuilderAudio) {
  _OldWorldIndex = std::exchange(_WorldIndex, newWorldIndex);
  BuilderScrollSequence->SetVectorParameter("MoveDistance", {0, 0, -ScrollDistance * float(newWorldIndex), 0});
  BuilderScrollSequence->SetBoolParameter("UnlockWorld", unlockWorld);
  BuilderScrollSequence->SetTimeScale(unlockWorld ? 0.5 : 1);
  BuilderScrollSequence->Play(true, false);
  IsUnlockWorld = unlockWorld;
  IsScrolling = true;
  BuilderEvents::Get().OnBuilderScrollStart(_OldWorldIndex, _WorldIndex, switchBuilderAudio);
}

void BuilderScrollController::OnScrollEnd(sequencing::PloverSequence&) {
  if (!std::exchange(IsScrolling, false) || !Running()) return;  // a sequence also ends when its scene does
  BuilderEvents::Get().OnBuilderScrollEnd(_OldWorldIndex, _WorldIndex, IsUnlockWorld);
}

}  // namespace game
