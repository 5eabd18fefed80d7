#pragma once
#include <optional>

#include "engine/objects/component.h"
#include "engine/objects/delegate.h"
#include "shell/enums.h"

namespace engine {
class Canvas;
class UiRect;
}  // namespace engine
namespace sequencing {
class PloverSequence;
}

namespace game {

enum class GameStates : int;

// What the hand does; its sequence has a bookmark of each name.
ENUM(TutorialMode, Point, Click, SwipeLeft, SwipeRight, SwipeUp, SwipeDown, FastClick)

// The hand with which tutorials point. TutorialHelper owns the only one.
class TutorialHelperController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void SetVisible(bool visible);
  void SetAnimation(TutorialMode mode);
  void StopAnimation();
  void PlayGOAnimation();

 private:
  engine::Ref<sequencing::PloverSequence> sequence_;
  engine::Ref<engine::SceneObject> RenderersRoot;
  engine::Ref<engine::Canvas> canvas_;  // lifts it over the dim layer
};

// Points at controls with a hand, and dims the rest of the screen. Both are made when they are first wanted, and are
// taken down when a screen that isn't stacked is left. Times are seconds of the engine's scaled time.
struct TutorialHelper {
  static void SetData(TutorialMode mode);  // for the next show
  static void SetTargetAndRotation(engine::UiRect& target, float degrees);
  static void Show();
  // With a state the show is given up when another one is current by then. The callback follows what was shown.
  static void ShowWithDelay(float delay, std::optional<GameStates> state = {}, engine::Delegate<void()> callback = {});
  static void ShowForDuration(float duration);
  static void ShowGOText();
  static void Hide();   // also what waits to be shown
  static void Reset();  // and forgets target and state, and undims
  static bool Disabled();
  static void SetDisabled(bool disabled);  // meanwhile nothing shows

  static void DimBackground(bool enable, bool unblock);  // undimmed but not unblocked, it still takes the touches
  static void ChangeDimParent(bool overlay);             // over the popups, or only over the screens
  static void AddToBackground(engine::SceneObject& object, bool isLayoutGroup, bool reparent);  // stays bright
};

}  // namespace game
