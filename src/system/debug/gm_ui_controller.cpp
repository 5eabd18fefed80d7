/*
 * Runs typed commands of the form name.number or name.number.number on the live game. SendGm hands
 * the text to Run, which parses the numbers, finds the name in kCommands, calls its handler and
 * then saves all game data. The handlers share one signature with two ints, so a command that
 * needs fewer ignores the rest.
 */
#include "system/debug/gm_ui_controller.h"

#include "data/config/run_tables.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/game_data_manager.h"
#include "engine/interface/button.h"
#include "engine/interface/input_field.h"
#include "engine/objects/scene_object.h"
#include "engine/platform/log.h"
#include "engine/text/format.h"
#include "progression/guide/guide_ui_controller.h"
#include "progression/levels/game_level_manager.h"
#include "runner/core/rz_game_manager.h"
#include "shell/main.h"
#include "system/account/account_data.h"

namespace game {

CLASS(GmUIController).MustBind();

namespace {

// The currency is a template argument so that each one yields a plain function that fits the
// table.
template <ItemType currency>
void AddCurrency(int count, int) {
  Main::Instance().rzItemMgr->AddCurrency(currency, count, GameItemChangedReason::GM);
}

void AddItems(int id, int count) {
  if (!GameItemsDataMgr::Find(id)) return engine::LogWarning(engine::Format("GM: there is no item {0}", id));
  Main::Instance().rzItemMgr->AddItems(id, count, GameItemChangedReason::GM);
}

void PassLevel(int id, int = 0) { Main::Instance().gameLevelManager->PassLevel(id); }

void PassAllLevels(int, int) {
  for (const GameLevelData& level : GameLevelDataMgr::List()) PassLevel(level.Id);
}

void PassGuide(int, int) {
  constexpr int kGuideLevels = 8;
  for (int id = 1; id <= kGuideLevels; ++id) PassLevel(id);
  Main::Instance().guideUIController->ClickClose();
}

void ChooseDifficulty(int id, int) {
  // An unknown id leaves the earlier choice in place. Index and speed are set together, from the
  // same row.
  const LevelDifficultData* row = LevelDifficultDataMgr::Find(id);
  if (!row) return;
  RZGameManager& game = *Main::Instance().RZGameMgr;
  game.m_GmDifficultIndex = row->Id;
  game.m_GmCurrentSpeed = row->Speed;
}

// Names are compared whole and with their case, so "Gold.5" finds nothing. A new command needs
// only a row here.
constexpr std::pair<std::string_view, void (*)(int first, int second)> kCommands[] = {
    {"exp", AddCurrency<ItemType::Exp>},
    {"gold", AddCurrency<ItemType::Gold>},
    {"gems", AddCurrency<ItemType::Gems>},
    {"token", AddCurrency<ItemType::Token>},
    {"level", AddCurrency<ItemType::Level>},
    {"item", AddItems},
    {"passlevel", PassLevel},
    {"passlevelall", PassAllLevels},
    {"leveldiff", ChooseDifficulty},
    {"guide", PassGuide},
    {"gmdel", [](int, int) { AccountData::DeleteOnServer(); }},
};

}  // namespace

void GmUIController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("inputField", inputField)("closeBtn", closeBtn)("enterBtn", enterBtn);
}

void GmUIController::StartUp() {
  closeBtn->OnClick.Add(this, &GmUIController::Close);
  enterBtn->OnClick.Add(this, &GmUIController::SendGm);
}

void GmUIController::Close() { Node().SetActive(false); }

void GmUIController::SendGm() {
  const std::string text = inputField->GetText();
  // The text was copied before the field is emptied, and the view that Run receives points into
  // that copy.
  inputField->SetText("");
  Run(text);
}

void GmUIController::Run(std::string_view text) {
  const size_t point = text.find('.');
  // The point is required even for commands that ignore their numbers: "guide" does nothing,
  // "guide.0" runs.
  if (point == text.npos) return;
  const std::string_view numbers = text.substr(point + 1);
  const size_t secondPoint = numbers.find('.');
  // "item.12.5" gives 12 and 5, while "gold.500" gives 500 and leaves the second at -1. Without a
  // second point, secondPoint is npos and the first substr takes all that remains.
  int first = 0, second = -1;
  if (!engine::ParseNumber(numbers.substr(0, secondPoint), first)) return;
  if (secondPoint != numbers.npos && !engine::ParseNumber(numbers.substr(secondPoint + 1), second)) return;
  for (const auto& [name, run] : kCommands) {
    if (name != text.substr(0, point)) continue;
    run(first, second);
    GameDataManager::SaveAll();
  }
}

}  // namespace game
