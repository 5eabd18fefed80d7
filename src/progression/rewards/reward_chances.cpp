#include "progression/rewards/reward_chances.h"

#include <algorithm>
#include <cmath>
#include <set>
#include <vector>

#include "data/config/mission_tables.h"
#include "data/config/run_tables.h"
#include "data/config/shop_tables.h"
#include "data/config/text_tables.h"
#include "data/items/rz_item_mgr.h"
#include "foundation/text/localization_manager.h"
#include "shell/default_grid_configuration.h"
#include "shell/main.h"
#include "shell/player_data.h"

namespace game {

namespace {

const char* NameOfKind(ItemType type) {
  switch (type) {
    case ItemType::Gold:
      return "chances.gold";
    case ItemType::Gems:
      return "chances.gems";
    case ItemType::Token:
      return "chances.token";
    case ItemType::Sign:
      return "chances.skill";
    case ItemType::Clothes:
      return "chances.skin";
    default:
      return "chances.other";
  }
}

// One draw: the weight of each kind, in the order in which they came.
class Draw {
 public:
  void Add(ItemType type, int weight) {
    const char* name = NameOfKind(type);
    const auto known = std::ranges::find(kinds_, name, &Kind::name);
    (known == kinds_.end() ? kinds_.emplace_back(Kind{name, 0}) : *known).weight += std::max(weight, 0);
  }
  std::string Text() const {
    int total = 0;
    for (const Kind& kind : kinds_) total += kind.weight;
    std::string text;
    for (const Kind& kind : kinds_) {
      const int percent = total == 0 ? 0 : int(std::lround(100.0 * kind.weight / total));
      text += (text.empty() ? "" : " · ") + L10n::GetText(kind.name) + " " + std::to_string(percent) + "%";
    }
    return text + "\n";
  }

 private:
  struct Kind {
    std::string name;
    int weight;
  };
  std::vector<Kind> kinds_;
};

std::string Title(const std::string& key) { return "\n<color=#086B66>" + L10n::GetText(key) + "</color>\n"; }

std::string OfChests() {
  std::set<int> ids{DefaultConfigMgr::Get().OneMoreBox};
  for (const LevelDifficultData& run : LevelDifficultDataMgr::List()) {
    ids.insert(run.Mountreward.begin(), run.Mountreward.end());
    ids.insert(run.Bossreward.begin(), run.Bossreward.end());
  }
  std::string text;
  for (int id : ids) {
    const GameLottey* chest = GameLotteyMgr::Find(id);
    if (!chest) continue;
    const GameItemsData* item = GameItemsDataMgr::Find(id);
    text += Title(item ? item->name : "chances.chest");
    for (int group : chest->groups) {
      Draw draw;
      for (const GameCage& prize : GameCageMgr::OfType(group)) {
        const int granted = Items().JudgeDebrisExchange({{prize.itemId, 1}}).at(0).at(0);
        draw.Add(RZItemMgr::GetItemData(granted).type, prize.weight);
      }
      text += draw.Text();
    }
  }
  return text;
}

std::string OfBox(const char* title, const RZRewardBoxsConfig& box) {
  std::string text = Title(title);
  RZRewardBoxsConfig::Rewards certain;  // what the lines so far always give
  for (const auto& [round, all] : box.RandomItems) {
    if (round < 1 || round > box.RandomTimes) continue;
    const auto prizes = RZRewardBoxsConfig::FindCanRewardList(Items(), certain, all);
    if (prizes.empty()) continue;
    Draw draw;
    bool isOneKind = true;
    for (const RZBoxsRewardItem& prize : prizes) {
      if (prize.Priority != prizes.front().Priority) break;
      draw.Add(RZItemMgr::GetCurrencyByRewardType(prize.Type), prize.Probability);
      isOneKind = isOneKind && prize.Type == prizes.front().Type;
    }
    if (isOneKind) certain.push_back(prizes.front());
    text += draw.Text();
  }
  return text;
}

std::string OfStars() {
  Draw draw;
  bool grows = false;
  for (const SpecialEventReward& prize : SpecialEventRewardMgr::List()) {
    if (Items().CheckIsHaveItemById(prize.RewardId)) continue;
    const ItemType type = RZItemMgr::GetItemData(prize.RewardId).type;
    draw.Add(type, prize.InitProb);
    grows = grows || type == ItemType::Clothes;
  }
  return Title("chances.stars") + draw.Text() + (grows ? L10n::GetText("chances.stars_grow") : "");
}

}  // namespace

std::string RewardChances() {
  const RZBoxesManagerConfig& boxes = Main::Instance().defaultGridConfiguration->boxesManagerConfig;
  return L10n::GetText("chances.rule") + "\n" + OfBox("boxes.free_box", boxes.FreeBoxRewardConfig) +
         OfBox("boxes.raccoon_box", boxes.RaccoonBoxRewardConfig) +
         OfBox("boxes.premium_box", boxes.PremiumBoxRewardConfig) + OfChests() + OfStars();
}

}  // namespace game
