#pragma once
#include "engine/objects/component.h"

namespace engine {
class MeshRenderer;
}

namespace game {

// The lights that show where a vehicle turns. Its vehicle steps it.
class TurningIndicatorComponent : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init();
  void OnUpdate();

 private:
  void TryEnableIndicators(float angle);  // degrees from straight ahead
  engine::Ref<engine::MeshRenderer> LeftIndicator, RightIndicator;
  float PreviousYRotation = 0;
};

}  // namespace game
