#include "data/save/login_body.h"

namespace game {

void LoginBody::Describe(engine::Fields& f) {
  f("roleId", roleId)("createTime", createTime)("bIsRegister", bIsRegister)("serverTime", serverTime);
  f("acrossDayTime", acrossDayTime)("strengthLastTime", strengthLastTime)("strengthBoughtCount", strengthBoughtCount);
  f("ticketBoughtCount", ticketBoughtCount)("ticketShowADCount", ticketShowADCount);
  f("vorodGradeStageAwards", vorodGradeStageAwards)("MissionBoxState", MissionBoxState)("isSignUpArena", isSignUpArena);
  f("NewPlayerInfoPanalShow", NewPlayerInfoPanalShow)("IsShowNewPlayerGiftThisTime", IsShowNewPlayerGiftThisTime);
  f("isLastTutorialStep", isLastTutorialStep)("firstEnter", firstEnter)("firstEnterEndless", firstEnterEndless);
  f("totalOnlineTime", totalOnlineTime)("newrank", newrank)("activityDay", activityDay);
  f("shopFreeBoxCount", shopFreeBoxCount)("enterLevelCount", enterLevelCount)("enterEndlessCount", enterEndlessCount);
  f("trailCount", trailCount)("trailTime", trailTime)("enterGameCount", enterGameCount);
  f("isPassBaseRunnerTutorial", isPassBaseRunnerTutorial)("isFirstEnterBossQteSlice", isFirstEnterBossQteSlice);
  f("nomalEndlessCount", nomalEndlessCount)("guideEndlessCount", guideEndlessCount)("doingGuideStep", doingGuideStep);
  f("finishGuideStep", finishGuideStep)("GuideMissionInfos", GuideMissionInfos);
  f("GuidefinishMissionType", GuidefinishMissionType)("UnlockSysInfo", UnlockSysInfo)("isFirstEnd", isFirstEnd);
  f("isFirstBuySkin", isFirstBuySkin)("isFirstOpenBox", isFirstOpenBox)("isFirstSpecalEvent", isFirstSpecalEvent);
  f("isFirstUpgradeAttractions", isFirstUpgradeAttractions)("PlayerInfo", playerInfo);
  f("ZIZShopPlayerInfo", zizShopPlayerInfo)("TrailInfo", trailInfo)("GameWorldInfo", gameWorldInfo);
  f("GameLevelInfo", gameLevelInfo)("GameItemInfo", GameItemInfo)("WeaponsInfo", WeaponsInfo)("SkinInfo", skinInfo);
  f("GuideInfo", guideInfo)("OpenFunInfo", openFunInfo);
}

}  // namespace game
