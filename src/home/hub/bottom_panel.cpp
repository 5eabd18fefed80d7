#include "home/hub/bottom_panel.h"

#include "characters/items/gear_trade.h"
#include "data/config/mission_tables.h"
#include "engine/drawing/material.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/ui_rect.h"
#include "foundation/events/common_events.h"
#include "progression/guide/vi_vivor_openfun_mgr.h"
#include "shell/actions/game_action_button.h"
#include "shell/fc_event_bus.h"
#include "shell/main.h"
#include "shell/overlays/red_point_ui_controller.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game {

CLASS(BottomPanel).MustBind();

namespace {

struct Tab {
  const char* button;
  GameAction action;
  GameStates state;
  std::optional<OpenFunType> feature;  // none: always open
  std::optional<int> redPointEvent;
  bool (*hasNews)() = [] { return false; };
};

constexpr Tab kTabs[BottomPanel::kPageCount] = {
    {"BtnTask", GameAction::Tasking, GameStates::Mission, OpenFunType::Task, RedPointEvents::REDPOINT_Task},
    {"BtnVorod", GameAction::Rerur, GameStates::Rerur, OpenFunType::Fashion, {}, CanBuyNewWeapon},
    {"BtnWorld", GameAction::Home, GameStates::Home, {}, {}},
    {"BtnMount", GameAction::GadgetScreen, GameStates::Mount, OpenFunType::Skate, RedPointEvents::REDPOINT_Shop},
    {"BtnShop", GameAction::Mall, GameStates::Mall, OpenFunType::VorodMall, RedPointEvents::REDPOINT_Shop}};

}  // namespace

void BottomPanel::Describe(engine::Fields& f) {
  Component::Describe(f);
  for (size_t i = 0; i < kPageCount; ++i) f(kTabs[i].button, BtnList[i]);
  f("GrayMat", GrayMat)("mList", mList)("mlineList", mlineList)("mEffectList", mEffectList);
}

void BottomPanel::StartUp() {
  start = BtnList.front()->Node().LocalPosition().x;
  end = BtnList.back()->Node().LocalPosition().x;
  width = BtnList[1]->Node().LocalPosition().x - start;
  // In a moment: what he pays for becomes his after the payment.
  Main::Instance().eventBus->AddListener(CommonEvents::RZ_ITEM_DATA_CHANGE,
                                         {this, [this](const engine::Value&) { Invoke(&BottomPanel::OpenFun, 0); }});
}

void BottomPanel::OnSelectedPage(int page) {
  if (page < 0 || page >= kPageCount) return;
  constexpr int kLast = kPageCount - 1;
  for (size_t i = 0; i < kPageCount; ++i) {
    const bool isSelected = int(i) == page;
    GameActionButton& tab = *BtnList[i];
    const bool fromTheEnd = int(i) > page || int(i) == kLast;
    engine::Vec3 place = tab.Node().LocalPosition();
    place.x = fromTheEnd ? end - width * float(kLast - int(i)) : start + width * float(i);
    tab.Node().SetLocalPosition(place);
    tab.RegisterClick(*Main::Instance().gameStateManager, kTabs[i].action);
    tab.Get<engine::Image>()->SetEnabled(!isSelected);
    mList.at(i)->SetActive(isSelected);
    mEffectList.at(i)->SetActive(isSelected);
    mlineList.at(i)->SetActive(!isSelected);
    tab.Get<RedPointUIController>()->UpdateRedPointPos(isSelected ? mList[i]->Get<engine::UiRect>() : nullptr);
  }
  OpenFun();
}

void BottomPanel::OpenFun() {
  Main& root = Main::Instance();
  for (const FunOpenData& row : FunOpenDataMgr::List()) {
    const Tab* tab = std::ranges::find_if(kTabs, [&row](const Tab& tab) { return tab.feature == row.Function; });
    if (tab == std::end(kTabs)) continue;
    const bool isOpen = root.viVivorOpenfunMgr->UpdateFlag(row);
    const auto index = size_t(tab - kTabs);
    GameActionButton& button = *BtnList[index];
    button.Get<engine::Image>()->SetMaterial(isOpen ? nullptr : GrayMat);
    engine::Ref(button.Node().Find("suo"))->SetActive(!isOpen);
    const bool hasNews = isOpen && tab->hasNews();
    if (std::exchange(hasNews_[index], hasNews) != hasNews) button.Get<RedPointUIController>()->ShowPoint(hasNews);
    if (tab->redPointEvent) root.eventBus->FireEvent(*tab->redPointEvent);
  }
}

bool BottomPanel::Follow(BaseGameState& from, GameAction action) {
  const Tab* tab = std::ranges::find(kTabs, action, &Tab::action);
  if (tab == std::end(kTabs)) return false;
  if (tab->state == from.GameState) return true;
  if (!tab->feature || Main::Instance().viVivorOpenfunMgr->MayEnter(*tab->feature)) from.ChangeState(tab->state);
  return true;
}

}  // namespace game
