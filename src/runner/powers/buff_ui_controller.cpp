/*
 * Counts down the boost icons in the run's display. ShowBuffIcon loads a Countdown, and FrameTick
 * then shows its icon, empties its ring and clears it when the time is out. There are two levels
 * of pause: isPause halts the whole tick, while SetCounting moves a single icon between start and
 * isPaused. StartUp leaves isPause set, through HideBuff, until ShowBuffIcon or ReStart lifts it.
 */
#include "runner/powers/buff_ui_controller.h"

#include "engine/interface/image.h"
#include "engine/objects/per_root.h"
#include "engine/objects/scene_object.h"
#include "runner/core/game_time.h"

namespace game {

CLASS(BuffUIController).MustBind();

namespace {
constexpr float kShortest = 0.1f;  // seconds; less clears the icon
constexpr float kEnding = 0.25f;   // of the ring
constexpr engine::Color kGreen{0.42f, 0.878f, 0.541f, 1}, kRed{1, 0.478f, 0.561f, 1};

engine::PerRoot<engine::Ref<BuffUIController>> theInstance;
}  // namespace

BuffUIController* BuffUIController::Instance() { return theInstance->Get(); }

void BuffUIController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("double_buff", doubleCoins.buff)("shield_buff", shield.buff)("magnet_buff", magnet.buff);
  f("heal_buff", heal.buff)("storm_buff", storm.buff);
  f("double_Tra", doubleCoins.Tra)("shield_Tra", shield.Tra)("magnet_Tra", magnet.Tra);
  f("heal_Tra", heal.Tra)("storm_Tra", storm.Tra);
  f("skill1_Tra", skill1_Tra)("skill2_Tra", skill2_Tra)("skill3_Tra", skill3_Tra);
}

void BuffUIController::StartUp() {
  // A controller that starts later doesn't replace one that is already set.
  if (!*theInstance) *theInstance = this;
  HideBuff();
}

// ALL gives null as well as the skills. IsCounting reads straight through the result, so it needs
// one of the five types listed here.
BuffUIController::Countdown* BuffUIController::Find(BUFFTYPE type) {
  switch (type) {
    case BUFFTYPE::DOUBLE_BUFF:
      return &doubleCoins;
    case BUFFTYPE::SHIELD_BUFF:
      return &shield;
    case BUFFTYPE::MAGNET_BUFF:
      return &magnet;
    case BUFFTYPE::HEAL:
      return &heal;
    case BUFFTYPE::STORM:
      return &storm;
    default:
      return nullptr;
  }
}

void BuffUIController::ShowBuffIcon(BUFFTYPE type, float time) {
  // This lifts the common pause for every icon, even when the call only clears one.
  isPause = false;
  if (time == -1) {
    if (type == BUFFTYPE::SKILL1) skill1_Tra->SetActive(true);
    if (type == BUFFTYPE::SKILL2) skill2_Tra->SetActive(true);
    if (type == BUFFTYPE::SKILL3) skill3_Tra->SetActive(true);
    return;
  }
  Countdown* icon = Find(type);
  if (!icon) return;
  if (time > kShortest) {
    // A boost taken again starts over instead of adding up: 5 seconds on top of 2 left gives 5,
    // with a full ring.
    icon->CD = icon->tpT = time;
    icon->start = true;
    icon->isPaused = false;
  } else if (type != BUFFTYPE::STORM) {  // a storm always blows to its end
    Clear(*icon);
  }
}

void BuffUIController::Clear(Countdown& icon) {
  icon.start = icon.isPaused = false;
  // The ring is filled again so that the icon's next showing doesn't begin empty.
  icon.buff->SetFillAmount(1);
  icon.Tra->SetActive(false);
}

void BuffUIController::SetCounting(BUFFTYPE type, bool counting) {
  for (Countdown* icon : {&magnet, &shield, &doubleCoins, &heal, &storm}) {
    if (type != BUFFTYPE::ALL && icon != Find(type)) continue;
    // An icon that was cleared or never started has neither flag, so resuming it leaves it off.
    const bool hasTimeLeft = icon->start || icon->isPaused;
    icon->start = hasTimeLeft && counting;
    icon->isPaused = hasTimeLeft && !counting;
  }
}

void BuffUIController::FrameTick() {
  if (isPause) return;
  for (Countdown* icon : {&magnet, &shield, &doubleCoins, &heal, &storm}) {
    if (!icon->start) continue;
    icon->Tra->SetActive(true);
    // The check comes before the subtraction, so an icon that reaches 0 is cleared on the next
    // tick.
    if (icon->tpT <= 0) {
      icon->tpT = icon->CD;
      Clear(*icon);
      continue;
    }
    icon->tpT -= GameTime::DeltaTime();
    const float left = icon->tpT / icon->CD;
    icon->buff->SetFillAmount(left);
    // With a CD of 5 and 1.25 seconds left, the share is exactly 0.25 and the ring is already red.
    icon->buff->SetColor(left > kEnding ? kGreen : kRed);
  }
}

void BuffUIController::HideSkill() {
  // The flag is shared, so hiding the skills also halts the boosts' countdowns.
  isPause = true;
  for (auto& skill : {skill1_Tra, skill2_Tra, skill3_Tra}) skill->SetActive(false);
}

void BuffUIController::HideBuff() {
  // The countdowns keep their start flags, so an icon hidden in mid-count comes back with its
  // remaining time once the pause is lifted.
  isPause = true;
  for (Countdown* icon : {&doubleCoins, &shield, &magnet, &heal}) icon->Tra->SetActive(false);
}

}  // namespace game
