#pragma once
#include "engine/objects/component.h"

namespace engine {
class InputField;
class Text;
class Toggle;
}  // namespace engine

namespace game {

// Edits which tokens come up in runs, until the app ends, and lists what the player owns.
class TokenDebugMenu : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void OnEnable() override;  // shows what is set now
  void OnApplyBtnClick();
  void ClosePanelOnly();
  void ShowAndRefreshPackageItems();

 private:
  engine::Ref<engine::Toggle> SpecialWorldTokenEnable, SpecialEventTokenEnable, MainMissionTokenEnable,
      FeatureMissionTokenEnable;
  engine::Ref<engine::InputField> SpecialWorldTokenIDField, SpecialEventTokenIDField, MainMissionTokenIDField,
      FeatureMissionTokenIDField, MissionTokenQueue;
  engine::Ref<engine::Text> ItemsLogArea;
  engine::Ref<engine::SceneObject> ScrollViewObject;
};

}  // namespace game
