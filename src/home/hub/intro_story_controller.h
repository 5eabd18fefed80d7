#pragma once
#include "engine/objects/component.h"
#include "engine/objects/delegate.h"

namespace engine {
class Renderer;
}
namespace sequencing {
class PloverSequence;
}

namespace game {

class CharacterAnimationEvents;
class CharacterInstance;
class HomeState;
class HomeTutorialController;

ENUM(IntroStoryState, None, BuilderFlyBy, HomeToRunner)

// The hub's older opening: the hero is welcomed, touches a crystal and is transformed. The comic has taken its place,
// so the hub's scene doesn't hold one.
class IntroStoryController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  // homeEvents attaches the hub to the hero's clips, or detaches it.
  void Init(HomeState& hub, HomeTutorialController& tutorial, engine::Delegate<void(bool)> homeEvents);

  static bool WasIntroSeen();
  static void IntroWasSeen();

  bool TryPlayIntroStoryAnimation();  // whether it began
  void PlayIntroStoryAnimation();
  void SetIntroState(IntroStoryState state) { ActiveIntroState = state; }
  void PrepareSuperpowerBackground();
  void ToggleBackground(bool show);
  void PlayIntroTransformationAnimation(CharacterInstance& normal);
  void TransformCharacter();  // the transformed hero takes the place of the selected one
  void SubscribeToAnimationEvents(bool subscribe);
  void LinkCharactersToVFX(const CharacterInstance& normal, const CharacterInstance& transformed);
  void OnIntroCrystalTransitionStart();
  void OnIntroGameTransitionFadeIn() { ToggleBackground(false); }

  IntroStoryState ActiveIntroState = IntroStoryState::None;

 private:
  void OnIntroCrystalTransitionEnd();

  engine::Ref<engine::SceneObject> IntroStoryCrystal;
  engine::Ref<sequencing::PloverSequence> TransformationSequence;
  engine::Ref<engine::Renderer> SuperpowerBackground;
  std::string TransformedSkin = "Rufo0";  // a character's id

  engine::Ref<HomeState> hub_;
  engine::Ref<HomeTutorialController> tutorial_;
  engine::Delegate<void(bool)> HomeEvents;
  engine::Ref<CharacterAnimationEvents> subscribedTo_;
};

}  // namespace game
