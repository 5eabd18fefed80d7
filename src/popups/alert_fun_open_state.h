#pragma once
#include "shell/states/popup_state.h"

namespace engine {
class Image;
}

namespace game {

class AlertFunOpenController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void Init(int featureId);
  void OnUpdate() override;

 private:
  engine::Ref<engine::Image> m_FunIcon;
  engine::Ref<engine::SceneObject> Plate;   // with the icon on it
  engine::Ref<engine::SceneObject> tarObj;  // where both fly
};

// Announces a feature that was just unlocked; its data is the id of a row of FunOpenData. It closes by itself, and then
// the features' manager goes on.
class AlertFunOpenState : public PopupState<AlertFunOpenController> {
 public:
  using PopupState::PopupState;
  void OnLoad(BaseGameState* previousState, const Value& data) override;
  void OnUpdate() override;
  void OnUnload() override;

 private:
  void TellFeatures(float);
  double openTime = 0;  // seconds of the engine: the device's clock may be set back meanwhile
};

}  // namespace game
