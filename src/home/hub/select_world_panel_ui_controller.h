#pragma once
#include "engine/objects/component.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

namespace game {

class FCGameStateManager;
class GameActionButton;

ENUM(ToBuilderScenario, StartTransitionToCurrentWorld, StartTransitionToSelectedWorld)  // data of the action Builder

// A world's picture that leads into the builder, with arrows to the worlds beside it (@widgets/select_world). The hub
// of this edition has arrows of its own and doesn't show it.
class SelectWorldPanelUIController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init(FCGameStateManager& states);
  void SetupUi(int currentWorld, int selectedWorld, bool mustUnlockWorld, bool isBossFight);  // leaves it hidden
  void TrySetUiVisible(bool visible);
  void SetSelectedWorld(int world);

 private:
  void SetupEnterWorldSprite(int world);

  std::vector<engine::Ref<engine::Sprite>> EnterWorldSprites;
  engine::Ref<GameActionButton> EnterWorldButton, EnterWorldAboveBuilderButton, PreviousWorldButton, NextWorldButton;
  engine::Ref<engine::SceneObject> ContentTransform;
  engine::Ref<engine::Image> EnterWorldImage, PreviousWorldImage, NextWorldImage;
  bool AllowWholeUiVisible = false;
  bool AllowPreviousNextButtonsVisible = false;
  int CurrentWorldIndex = 0;  // the furthest that is open
};

}  // namespace game
