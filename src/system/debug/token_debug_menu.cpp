#include "system/debug/token_debug_menu.h"

#include "data/items/rz_item_mgr.h"
#include "engine/interface/button.h"
#include "engine/interface/input_field.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "progression/missions/rz_token_collect_mgr.h"
#include "shell/main.h"

namespace game {

CLASS(TokenDebugMenu)
    .MustBind()
    .Call("OnApplyBtnClick", &TokenDebugMenu::OnApplyBtnClick)
    .Call("ClosePanelOnly", &TokenDebugMenu::ClosePanelOnly)
    .Call("ShowAndRefreshPackageItems", &TokenDebugMenu::ShowAndRefreshPackageItems);

void TokenDebugMenu::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("SpecialWorldTokenEnable", SpecialWorldTokenEnable)("SpecialWorldTokenIDField", SpecialWorldTokenIDField);
  f("SpecialEventTokenEnable", SpecialEventTokenEnable)("SpecialEventTokenIDField", SpecialEventTokenIDField);
  f("MainMissionTokenEnable", MainMissionTokenEnable)("MainMissionTokenIDField", MainMissionTokenIDField);
  f("FeatureMissionTokenEnable", FeatureMissionTokenEnable)("FeatureMissionTokenIDField", FeatureMissionTokenIDField);
  f("MissionTokenQueue", MissionTokenQueue)("ItemsLogArea", ItemsLogArea)("ScrollViewObject", ScrollViewObject);
}

void TokenDebugMenu::OnEnable() {
  RZTokenCollectMgr& tokens = *Main::Instance().RZTokenCollectManager;
  const auto idOf = [](const RZTokenCollectMgr::TokenInfo* token) { return token ? token->Id : std::string(); };
  SpecialWorldTokenEnable->SetIsOn(tokens.GreatRewardEnable);
  SpecialEventTokenEnable->SetIsOn(tokens.SpecialEventEnable);
  MainMissionTokenEnable->SetIsOn(tokens.MainMissionEnable);
  FeatureMissionTokenEnable->SetIsOn(tokens.DailyMissionEnable);
  SpecialWorldTokenIDField->SetText(idOf(tokens.GetGreatRewardTokenMesh()));
  SpecialEventTokenIDField->SetText(idOf(tokens.GetSpecialEventTokenMesh()));
  MainMissionTokenIDField->SetText(idOf(tokens.GetMainMissionTokenMesh()));
  FeatureMissionTokenIDField->SetText(idOf(tokens.GetDailyMissionTokenMesh()));
  MissionTokenQueue->SetText(tokens.MissionSpawnQueue);
  ScrollViewObject->SetActive(false);
}

void TokenDebugMenu::OnApplyBtnClick() {
  RZTokenCollectMgr& tokens = *Main::Instance().RZTokenCollectManager;
  tokens.GreatRewardEnable = SpecialWorldTokenEnable->IsOn();
  tokens.SpecialEventEnable = SpecialEventTokenEnable->IsOn();
  tokens.MainMissionEnable = MainMissionTokenEnable->IsOn();
  tokens.DailyMissionEnable = FeatureMissionTokenEnable->IsOn();
  tokens.SetGreatRewardTokenMesh(SpecialWorldTokenIDField->GetText());
  tokens.SetSpecialEventTokenMesh(SpecialEventTokenIDField->GetText());
  tokens.SetMainMissionTokenMesh(MainMissionTokenIDField->GetText());
  tokens.SetDailyMissionTokenMesh(FeatureMissionTokenIDField->GetText());
  tokens.MissionSpawnQueue = MissionTokenQueue->GetText();
  ClosePanelOnly();
}

void TokenDebugMenu::ClosePanelOnly() { Node().SetActive(false); }

void TokenDebugMenu::ShowAndRefreshPackageItems() {
  ScrollViewObject->SetActive(true);
  std::string log = ItemsLogArea->GetText();
  for (const auto& [id, item] : Main::Instance().rzItemMgr->GetItemDic())
    log += engine::Format("{0}:{1}\n", id, item->Count);
  ItemsLogArea->SetText(log);
}

}  // namespace game
