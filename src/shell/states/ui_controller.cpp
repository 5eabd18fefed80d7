#include "shell/states/ui_controller.h"

#include "engine/content/origins.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "sequencing/plover_sequence.h"

namespace game {

CLASS(UIController);

static const bool screensAreChecked = [] {
  engine::AddContentCheck([](const engine::SceneObject& tree, const std::string& file) {
    if (file.starts_with("screens/") && !tree.Get<UIController>())
      engine::ReportContent(tree, "", "", "a screen needs a UIController on its root", file);
  });
  return true;
}();

void UIController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("OpenDialogSound", OpenDialogSound).Optional("OnLoadSequences", OnLoadSequences);
}

void UIController::OnLoad() {
  for (auto& sequence : std::vector(OnLoadSequences)) {
    if (!sequence) continue;
    sequence->Play(true, false);
    sequence->CustomUpdate(engine::Time::Delta());  // the first picture shows its first step
  }
}

}  // namespace game
