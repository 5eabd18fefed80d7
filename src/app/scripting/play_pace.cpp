#include "app/scripting/play_pace.h"

#include <algorithm>
#include <cmath>

#include "data/backend/builder_upgrade_config.h"
#include "data/config/run_tables.h"
#include "data/config/shop_tables.h"
#include "data/items/rz_item_mgr.h"
#include "engine/text/format.h"
#include "home/builder/builder_manager.h"
#include "shell/main.h"

namespace game {

namespace {

constexpr double kMinute = 60, kHour = 3600;
constexpr double kFirstHalfHour = 30 * kMinute;

int GoldIn(const ItemPairs& rewards) {
  int gold = 0;
  for (const ItemPair& reward : rewards)
    if (RZItemMgr::GetItemData(reward[0]).type == ItemType::Gold) gold += reward[1];
  return gold;
}

// Of the price of everything that the town can have mended: what the levels' first victories and gifts pay in gold.
double LevelsPartOfTown() {
  int levels = 0, town = 0;
  for (const GameLevelData& level : GameLevelDataMgr::List()) levels += GoldIn(level.firstReward);
  for (const GameWorldData& world : GameWorldDataMgr::List())
    for (const auto& gift : world.worldGift) levels += GoldIn(GameGiftMgr::Find(gift[1])->rewards);
  for (const BuilderUpgradeData& repair : Main::Instance().builderManager->builderUpgradeConfig().BuilderUpgradeDatas)
    town += repair.UpgradePrice;
  return double(levels) / town;
}

class Lines {
 public:
  void Add(const char* what, const std::string& is, const std::string& shouldBe, bool holds) {
    text_ += engine::Format("  {0,-57}{1,7}   {2}{3}\n", what, is, shouldBe, holds ? "" : "   MISSED");
    allHold_ &= holds;
  }
  void AddWait(const char* what, double seconds, double most, const std::string& note = "") {
    Add(what, ClockText(seconds), "at most " + ClockText(most) + note, seconds <= most);
  }
  const std::string& Text() const { return text_; }
  bool AllHold() const { return allHold_; }

 private:
  std::string text_;
  bool allHold_ = true;
};

}  // namespace

std::string ClockText(double seconds) {
  const int whole = int(seconds);
  return engine::Format("{0}:{1:00}:{2:00}", whole / 3600, whole / 60 % 60, whole % 60);
}

void PlayPace::Wait::End(double now) {
  if (now - last > longest) {
    longest = now - last;
    until = now;
  }
  last = now;
}

void PlayPace::Reach(double now) {
  early_.last = news_.last;
  if (runs_ > 1 && now < kFirstHalfHour) early_.End(now);
  news_.End(now);
  runs_ = 0;
}

void PlayPace::EndMission(double now) { missions_.End(now); }

std::string PlayPace::Report(double now, bool isOver, bool& holds) const {
  Lines lines;
  if (isOver) {
    lines.Add("the whole game", ClockText(now), "4 to 6 hours", now >= 4 * kHour && now <= 6 * kHour);
    lines.AddWait("between the last repair and the last mission", std::abs(lastRepair_ - missions_.last), 15 * kMinute);
  }
  const auto addWait = [&](const char* what, const Wait& wait, double most) {
    lines.AddWait(what, wait.longest, most, ", until " + ClockText(wait.until));
  };
  addWait("longest time without anything new", news_, 6 * kMinute);
  addWait("the same in the first half hour, over more than one run", early_, 3 * kMinute);
  addWait("longest time without a finished mission", missions_, 25 * kMinute);
  const double levels = LevelsPartOfTown();
  lines.Add("levels' first victories and gifts, of the town's price", engine::Format("{0:0} %", levels * 100),
            "at most 16 %", levels <= 0.16);
  holds = lines.AllHold();
  return "how it went, and how it should\n" + lines.Text();
}

}  // namespace game
