#pragma once
#include "engine/objects/component.h"

namespace game {

// The SDK's test panel: a button for each of a list of names, which calls the bridge's operations of that name with
// made-up arguments and logs each call.
class GenerialButton : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override;
  static void ButtonAction(const std::string& methodName);

 private:
  engine::Ref<engine::SceneObject> TestButton;  // the template
  std::vector<std::string> SDkMethod;
};

}  // namespace game
