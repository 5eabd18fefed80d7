#include "app/bot/newcomer.h"

#include <algorithm>

#include "app/bot/touch_targets.h"
#include "engine/interface/canvas.h"
#include "engine/interface/selectable.h"
#include "engine/interface/ui_rect.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"

namespace game {

using engine::SceneObject;
using engine::Vec2;

// Something that he sees, and what he does about it: he touches the control that it belongs to, unless a swipe is
// named. Where the path ends with a star he takes one of those that begin so, by chance. Where there is {0} in it, it
// stands for the place in a list, and he takes the first entry that doesn't show `done` yet.
struct Newcomer::Wish {
  const char* sight;
  int every = 0;  // runs from the hub, before he follows it again; 0 for at once
  const char* swipe = nullptr;
  const char* done = nullptr;
};

// The first that he can fulfil is the one that he follows.
const Newcomer::Wish Newcomer::kWishes[] = {
    // The guide, and whoever talks to him
    {"Guide/m_FullBtn"},
    {"Guide/m_Hand"},
    {"EnterComicState/ComicBtn"},
    {"StoryDialogState/BtnNext"},
    {"Runner/mLeftArrow", 0, "left"},
    {"Runner/mRightArrow", 0, "right"},
    {"Runner/mUpArrow", 0, "up"},
    {"Runner/mDownArrow", 0, "down"},

    // The run, a beaten boss in it, and its end. He uses the skills that he owns, and pays gems to go on once a run.
    {"Runner/m_Possess", 1},
    {"Runner/BossFightQTEClickSlider"},
    {"Runner/BossFightQTESlice", 0, "left"},
    {"Runner/FeverButton"},
    {"SaveMe/ButtonTokens", 1},
    {"SaveMe/PanelQuit"},
    {"MainMissionSaveMe/ButtonTokens", 1},
    {"MainMissionSaveMe/PanelQuit"},
    {"GameOver/GetRewardPopup"},
    {"GameOver/GuideButtonClose"},

    // Rewards
    {"SignIn/m_SignBtn"},
    {"AlertCommonReward/m_Close"},
    {"AlertCommonReward/m_Close2"},
    {"AlertSelectReward/m_ConfirmButton"},
    {"AlertSelectReward/m_Item*"},
    {"BoxesReward/NextButton"},
    {"BountyBoxes/RewardBtn"},
    {"BountyBoxes/OpenBtn"},
    {"BountyBoxes/ButtonClose"},
    {"MainMission/EndDialog"},
    {"MainMission/GetRewardPopup"},
    {"MainMission/ChapterFinishBtn"},
    {"MainMission/GetRewardTxt"},
    {"MainMission/CloseBtn"},

    // Repairs
    {"BuilderState/BuildGuideCloseBtn"},
    {"BuilderState/CoinsRedPos"},
    {"BuilderState/CloseBtn"},

    // The special event
    {"SpecialEventSaveMe/SavemeTokenBtn", 1},
    {"SpecialEventSaveMe/StartCountDown"},
    {"SpecialEventEnd/OpenBoxBtn"},
    {"SpecialEventEnd/CloseBtn"},
    {"SpecialEvent/GoBtn", 1},
    {"SpecialEvent/CloseBtn"},

    // The levels, one at each visit: the first that he hasn't won, on the next page when there is none, and in the end
    // those that lack a star. A lost one he tries once more.
    {"GameLevelEnter/btn_enter"},
    {"GameLevelEnd/btn_continue2"},
    {"GameLevelEnd/btn_continue3"},
    {"GameLevelEnd/btn_restart2", 1},
    {"GameLevelEnd/btn_continue"},
    {"GameLevel/Effect_ui_gkbaoxiang_loop"},
    {"GameLevel/btn_Go[{0}]", 1, nullptr, "GameLevel/Stars[{0}]/First"},
    {"GameLevel/RightButton", 1},
    {"GameLevel/btn_Go[{0}]", 1, nullptr, "GameLevel/Stars[{0}]/Third"},
    {"GameLevel/CloseButton"},

    // The wardrobe: he tries something on, and asks for its price
    {"SkinState/SuitItem*", 6},
    {"SkinState/Skin*", 6},
    {"SkinState/BuyBtn", 6},
    {"SkinState/CloseBtn"},
    {"NotMoneyTipUIState/CloseBtn"},

    // The hub: where a red dot shines he looks once, then he runs again; repairs he makes as long as he can
    {"Home/BuildGuide", 0, "left"},
    {"Home/MainMissionButton/SERedPos", 1},
    {"Home/BtnMap/RedDot"},
    {"Home/BtnBox/RedDot", 1},
    {"Home/SpecialEventButton/RedDot", 1},
    {"Home/BtnLevels/RedDot", 1},
    {"Home/BtnLevels", 4},
    {"Home/BtnSkin", 6},
    {"Home/GoButton"},
};

namespace {

constexpr float kThinks = 0.8f;  // seconds before each touch

SceneObject* ControlOf(SceneObject* node) {
  while (node && !node->Get<engine::Selectable>()) node = node->Parent();
  return node;
}

// The place of what has no size, such as the finger of the guide's hand.
Vec2 PlaceOf(const SceneObject& node) { return WorldToScreen(node.Position(), engine::Canvas::Of(node)->GetCamera()); }

}  // namespace

Newcomer::Newcomer(std::function<void()> frame, uint32_t seed)
    : frame_(std::move(frame)), player_(frame_), bot_(BotSkill::Human(), seed), luck_(seed) {}

void Newcomer::GoOn() {
  if (Player::State() == "Runner")
    Run();
  else
    Wait(kThinks);
  for (const Wish& wish : kWishes)
    if (Follow(wish)) return;
}

bool Newcomer::Follow(const Wish& wish) {
  const auto last = followedIn_.find(wish.sight);
  if (last != followedIn_.end() && runs_ < last->second + wish.every) return false;
  if (!Answer(wish)) return false;
  followedIn_[wish.sight] = runs_;
  lastDeed_ = wish.sight;
  if (lastDeed_ == "Home/GoButton") ++runs_;
  return true;
}

bool Newcomer::Answer(const Wish& wish) {
  const std::string_view path = wish.sight;
  if (path.ends_with('*')) return TouchOneOf(path.substr(0, path.size() - 1));
  SceneObject* sight = wish.done ? FirstNotDone(wish) : Player::Find(path);
  if (!sight) return false;
  if (wish.swipe) {
    player_.Swipe(wish.swipe);
    return true;
  }
  engine::Canvas::UpdateAll();
  const SceneObject* control = ControlOf(sight);
  const Reach reach = control ? ReachOf(*control) : Reach{PlaceOf(*sight), ""};
  if (!reach.refusal.empty()) return false;
  player_.Touch(reach.middle);
  return true;
}

SceneObject* Newcomer::FirstNotDone(const Wish& wish) {
  for (int place = 1;; ++place) {
    SceneObject* entry = Player::Find(engine::Format(wish.sight, place));
    if (!entry || !Player::Find(engine::Format(wish.done, place))) return entry;
  }
}

bool Newcomer::TouchOneOf(std::string_view path) {
  std::vector<TouchTarget> targets = TouchTargets();
  std::erase_if(targets, [&](const TouchTarget& target) { return !target.path.starts_with(path); });
  if (targets.empty()) return false;
  player_.Touch(targets[luck_() % targets.size()].middle);
  return true;
}

// Half a second: then he has time for a look at the buttons.
void Newcomer::Run() {
  for (int i = 0; i < 30 && Player::State() == "Runner"; ++i) {
    bot_.Play(Player::Run());
    frame_();
  }
}

void Newcomer::Wait(float seconds) {
  for (int i = int(seconds * 60); i > 0; --i) frame_();
}

}  // namespace game
