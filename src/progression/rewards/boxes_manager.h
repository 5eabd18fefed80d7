#pragma once
#include <optional>

#include "data/backend/boxes_config.h"
#include "engine/objects/object.h"
#include "engine/platform/date_time.h"

namespace game {

ENUM(BoxType, None, Free, Raccoon, Premium)

// A box that the player has opened: all that it held is his already, and the opening screen shows it.
struct OpenBoxData {
  static constexpr const char* kFirstBox = "tutorial";  // how the player's first raccoon box was opened

  game::BoxType BoxType = game::BoxType::None;
  std::string BoxOperate;  // how it was opened, in the words of the log service
  int QuickenSpeed = 0;    // gems paid to skip its timer
  RZRewardBoxsConfig::Rewards Rewards = {};
  DESCRIBE(BoxType, BoxOperate, QuickenSpeed, Rewards)
};

// The three kinds of reward boxes. Raccoon boxes are earned in runs and held in the inventory; one at a time is cracked
// on a timer. Free ones come for a video, a few a day; premium ones for gems. Timers follow the device's local clock.
//
// Whoever takes a box has it opened in the same save: price, box and rewards reach the disk together.
class BoxesManager : public engine::Object {
 public:
  static constexpr int FreeId = 910001, RaccoonId = 910002, PremiumId = 910003;  // their items
  static constexpr int MaxRaccoonBoxes = 4;

  void Init();
  void ResetDefaultConfig();  // for a player whose first box is still to come
  void OnLateUpdate();

  int RaccoonBoxPrice() const { return Parameters().RaccoonBoxPrice; }
  int PremiumBoxPrice() const { return Parameters().PremiumBoxPrice; }
  int RaccoonsPerBox() const { return Parameters().RaccoonsPerBox; }
  int GetMaxRaccoonBoxCount() const { return MaxRaccoonBoxes; }
  static int GetBoxIdByType(BoxType type);
  int GetBoxAmountByType(BoxType type) const;
  bool HasMaxRaccoonBoxes() const { return GetBoxAmountByType(BoxType::Raccoon) >= MaxRaccoonBoxes; }

  // --- raccoon boxes ---
  void SetRaccoonsHit(int amount);
  bool AddRaccoonBox(int amount, const std::string& getType);  // as many as there is room for; false for none
  bool CanBuyRaccoonBox() const;
  void BuyRaccoonBox();
  void SetRaccoonBoxOpening();                         // begins to crack one
  engine::TimeSpan GetRaccoonBoxOpenNeedTime() const;  // 0 while none cracks, negative once it is ready
  bool IsRaccoonBoxReady() const { return IsRaccoonBoxOpening && GetRaccoonBoxOpenNeedTime().ticks <= 0; }
  int GetOpenNowPrice() const;  // gems
  bool CanPayOpenNow() const;
  bool IsCanVideoFinishRaccoonBox() const { return RaccoonBoxOpeningTimes >= Parameters().RaccoonBoxInBetweenVideo; }
  void FinishRaccoonBoxOpenNeedTime();

  // --- free and premium boxes ---
  bool CheckIsCanGetFreeBox() const;
  bool CheckIsCanGetPremiumBox() const;  // for a video; no screen offers that
  int GetFreeBoxOpenEveryTime() const { return free_.takenToday; }
  int GetPremiumBoxOpenEveryTime() const { return premium_.takenToday; }
  int GetPremiumBoxOpenLastTime() const { return std::max(Parameters().MaxPremiumBoxes - premium_.takenToday, 0); }
  void SetPremiumBoxOpening();  // starts the premium timer, unless it runs
  engine::TimeSpan GetPremiumBoxOpenNeedTime() const;

  // --- the ways to a box, each of which opens it; nothing when there is none or it can't be paid ---
  std::optional<OpenBoxData> FinishRaccoonBoxOpen();  // when it is ready; the player's first one also before that
  std::optional<OpenBoxData> FinishRaccoonBoxOpenByGems();
  std::optional<OpenBoxData> FinishRaccoonBoxOpenByVideo();  // when gems have opened it meanwhile, they come back
  std::optional<OpenBoxData> BuyPremiumBox();
  OpenBoxData RefreshRewardFree();  // each after its video
  OpenBoxData RefreshRewardPremium();

  // --- red dots ---
  bool IsCanShowOpenRaccoonBoxRedPos() const;
  bool IsCanShowOpenPremiumBoxRedPos() const;
  bool IsCanShowOpenBoxRedPos() const;  // any box waits

  static void ForgetFirstBox();  // stores that the player has opened one

  bool IsFirstOpenRaccoonBox = false;  // no raccoon box was opened yet: the next one has rules of its own
  bool IsRaccoonBoxOpening = false;    // one cracks, or has cracked and waits
  bool IsPremiumBoxOpening = false;    // the premium timer runs
  int CurRaccoonsHit = 0;              // towards the next box

 private:
  // Boxes of which there are so many a day, with a wait after each.
  struct Ration {
    void Load();
    void Store() const;
    void FollowClock(int waitSeconds);  // begins anew on a new day
    bool Allows(int boxesPerDay) const;

    const char* endTimeKey;
    const char* countKey;
    engine::DateTime endTime = {};  // of the wait; also the only record of the day that the count is for
    int takenToday = 0;
  };

  static const RZBoxesManagerConfig& Config();
  static const RZBoxesParametersConfig& Parameters() { return Config().BoxesParametersConfig; }
  int CrackingSeconds() const;
  bool TakeRaccoonBox(int openingTimes);  // not while a video is awaited for it
  OpenBoxData Open(OpenBoxData box);      // draws, credits, saves and reports
  void StartPremiumTimer();

  engine::DateTime RaccoonBoxCrackingEndTime;
  int RaccoonBoxOpeningTimes = 0;  // since a video last skipped a timer
  int gemsForLastBox_ = 0;         // paid to open the last one at once
  Ration free_{"BoxesManager.freeBoxCrackingTime", "BoxesManager.freeBoxOpening"};
  Ration premium_{"BoxesManager.premiumBoxCrackingTime", "BoxesManager.premiumBoxOpening"};
};

BoxesManager& Boxes();

}  // namespace game
