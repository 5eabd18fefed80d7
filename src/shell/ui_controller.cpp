/*
 * Starts a screen's sequences when it loads, skipping empty entries.
 */
#include "shell/ui_controller.h"

#include "engine/time.h"
#include "sequencing/plover_sequence.h"

namespace game {

CLASS(UIController);

void UIController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("OpenDialogSound", OpenDialogSound).Optional("OnLoadSequences", OnLoadSequences);
}

void UIController::OnLoad() {
  // Loops over a copy, so a sequence that changes the list as it plays can't upset the loop.
  for (auto& sequence : std::vector(OnLoadSequences)) {
    if (!sequence) continue;
    sequence->Play(true, false);
    sequence->CustomUpdate(engine::Time::Delta());  // the first picture shows its first step
  }
}

}  // namespace game
