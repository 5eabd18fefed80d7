#include "progression/events/special_event_views.h"

#include "characters/items/item_node.h"
#include "data/items/rz_item_mgr.h"
#include "engine/interface/image.h"
#include "engine/interface/slider.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/sound/audio_clip.h"
#include "engine/sound/audio_source.h"
#include "foundation/text/localization_manager.h"
#include "home/hub/home_state_data.h"
#include "progression/events/runner_special_event_ui_controller.h"
#include "progression/events/special_events_manager.h"
#include "runner/core/camera/camera_follow_player.h"
#include "runner/hud/runner_ui_controller.h"
#include "shell/lists/cells.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"
#include "shell/states/game_states.h"

namespace game::event_views {

void ShowIcon(engine::Image& icon, const SpecialEventMission& task) {
  icon.SetSprite(RZItemMgr::GetItemIconImageName(task.Icon));
}

void ShowDescription(engine::Text& text, const SpecialEventMission& task, int targetIndex) {
  text.SetText(L10n::GetText(task.DescL10, SpecialEventsManager::CountAtTarget(task, targetIndex)));
}

void ShowTargets(const std::vector<engine::Ref<engine::Text>>& labels, const SpecialEventMission& task) {
  if (labels.size() != task.StarTarget.size()) return;
  const std::string form = SpecialEventsManager::GetTextFormat(L10n::GetText(task.DescL10));
  for (size_t i = 0; i < labels.size(); ++i)
    labels[i]->SetText(L10n::Fill(form, SpecialEventsManager::CountAtTarget(task, int(i))));
}

std::string MissingText(const SpecialEventMission& task, int missing) {
  return missing > 0 ? L10n::GetText(task.SaveMeDesc, missing) : "";
}

void ShowPossibleRewards(engine::SceneObject& parent) {
  ClearCells(parent);
  for (int item : SpecialEventsRewardData::GetMaybeRewardList())
    if (engine::SceneObject* icon = RZItemMgr::GetItemIcon(parent)) icon->Get<ItemIconController>()->Init(item, 1);
}

void ShowOnly(const std::vector<engine::Ref<engine::SceneObject>>& nodes, int index) {
  for (size_t i = 0; i < nodes.size(); ++i) nodes[i]->SetActive(int(i) == index);
}

void SetBar(engine::Slider& bar, float value) {
  bar.SetValue(value);
  if (engine::UiRect* handle = bar.HandleRect()) handle->Node().SetActive(value > 0 && value < 1);
}

void PlaySound(engine::AudioSource* source, engine::AudioClip* clip) {
  if (!source) return;
  source->Stop();
  source->SetClip(clip);
  if (clip) source->Play();
}

void ShowRunPanel(bool show) {
  const auto& display = Main::Instance().gameStateManager->StateOf(GameStates::Runner).uiController;
  if (!display) return;
  if (const auto& panel = static_cast<RunnerUIController&>(*display).runnerSpecialEventUIController)
    panel->SetShow(show);
}

void StartRun(BaseGameState& from, const GoalState& bar) {
  Main& root = Main::Instance();
  root.specialEventsManager->BeginRun(bar);
  from.ChangeState(GameStates::Home, engine::Value::Of(HomeStateData(HomeStateScenario::GoDirectlyToRunner, false)));
  root.cameraFollowPlayer->setCameraState(true);
}

}  // namespace game::event_views
