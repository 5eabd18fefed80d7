#include "popups/alert_fun_open_state.h"

#include "data/config/mission_tables.h"
#include "data/items/rz_item_mgr.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "foundation/threading/timer_manager.h"
#include "progression/guide/vi_vivor_openfun_mgr.h"
#include "shell/main.h"

namespace game {

CLASS(AlertFunOpenController).MustBind();

namespace {
constexpr double kShownFor = 2.5;  // seconds
constexpr float kIconSpeed = 5;    // world units a second
}  // namespace

void AlertFunOpenState::OnLoad(BaseGameState* previousState, const Value& data) {
  PopupState::OnLoad(previousState, data);
  openTime = engine::Time::UnscaledSeconds();
  Screen().Init(data.Or(0));
}

void AlertFunOpenState::OnUpdate() {
  PopupState::OnUpdate();
  if (engine::Time::UnscaledSeconds() - openTime > kShownFor) GoBack();
}

// The manager may announce the next feature, and that popup can't open while this one is still closing.
void AlertFunOpenState::OnUnload() { TimerManager::Instance().DoFrame(1, {this, &AlertFunOpenState::TellFeatures}, 1); }

void AlertFunOpenState::TellFeatures(float) { Main::Instance().viVivorOpenfunMgr->FireAction(); }

void AlertFunOpenController::Describe(engine::Fields& f) {
  UIController::Describe(f);
  f("m_FunIcon", m_FunIcon)("Plate", Plate);
}

void AlertFunOpenController::Init(int featureId) {
  const FunOpenData* feature = FunOpenDataMgr::Find(featureId);
  if (!feature) return;
  tarObj = feature->MoveIcon.empty() ? nullptr : engine::FindObject(feature->MoveIcon);
  m_FunIcon->SetSprite(RZItemMgr::GetOpenFunIcon(feature->Img));
}

void AlertFunOpenController::OnUpdate() {
  if (!tarObj) return;
  Plate->SetPosition(engine::MoveTowards(Plate->Position(), tarObj->Position(), kIconSpeed * engine::Time::Delta()));
}

}  // namespace game
