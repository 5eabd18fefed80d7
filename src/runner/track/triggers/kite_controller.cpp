#include "runner/track/triggers/kite_controller.h"

#include "engine/objects/scene_object.h"
#include "publisher/runner_report_record_manager.h"
#include "runner/track/triggers/eagle_animation_controller.h"

namespace game {

CLASS(KiteController);

void KiteController::Describe(engine::Fields& f) {
  AddOnController::Describe(f);
  f.Optional("EagleAnimController", EagleAnimController);
}

void KiteController::EnableKite(bool on) {
  Node().SetActive(on);
  if (on) ++RunnerReportRecordManager::Instance().ParagliderCnt;
}

void KiteController::EnableKite_Anim(bool on) {
  if (!EagleAnimController) return;
  EnableKite(on);
  EagleAnimController->SetEagleActive(on);
  for (EagleAniType type : {EagleAniType::KiteIdle, EagleAniType::KiteStart, EagleAniType::RunLoop1})
    EagleAnimController->addPlay(type);
}

void KiteController::KiteMoveLeft_Anim() { Steer(true); }
void KiteController::KiteMoveRight_Anim() { Steer(false); }

void KiteController::Steer(bool left) {
  if (!EagleAnimController) return;
  EagleAnimController->PlayImmediality(left ? EagleAniType::Left : EagleAniType::Right);
  EagleAnimController->addPlay(EagleAniType::RunLoop1);
}

void KiteController::KiteUpgrade_Anim() {
  if (!EagleAnimController) return;
  EagleAnimController->SetEagleActive(true);
  EagleAnimController->PlayImmediality(EagleAniType::Upgrade);
}

}  // namespace game
