/*
 * Lists the members of LoginBody for reading and writing, and makes the build fail when the list
 * is incomplete. CountMembers finds the size of the struct, CountNames the number of names given
 * to the macro, and a static_assert within Describe compares them.
 */
#include "data/save/login_body.h"

#include <algorithm>
#include <string_view>
#include <type_traits>

namespace game {

namespace {

// A record has as many members as can be put between its braces.
struct Anything {
  // Needs no body, as it is used only within a requires expression, which evaluates nothing.
  template <class T>
  requires(!std::is_aggregate_v<T>) operator T() const;
};

// Tries one initializer more each time until T can't be built from them. With three members, three
// initializers compile and four don't, so the result is 3.
template <class T, class... A>
consteval size_t CountMembers() {
  if constexpr (requires { T{A{}..., Anything{}}; })
    return CountMembers<T, A..., Anything>();
  else
    return sizeof...(A);
}

// "Id, Count" has one comma, which gives 2.
consteval size_t CountNames(std::string_view list) { return size_t(std::ranges::count(list, ',')) + 1; }

}  // namespace

#define DESCRIBE_ALL(...)                                                       \
  static_assert(CountNames(#__VA_ARGS__) == CountMembers<LoginBody>(),          \
                "a member of LoginBody isn't in this list, so it isn't saved"); \
  f.Named(#__VA_ARGS__, __VA_ARGS__)

// The macro uses each name both as text and as value. PlayerInfo is thus the stored key while the
// value comes from playerInfo; renaming such an alias would lose that member of existing saves.
void LoginBody::Describe(engine::Fields& f) {
  // These are stored under the names of their types, which a member can't have.
  auto& PlayerInfo = playerInfo;
  auto& ZIZShopPlayerInfo = zizShopPlayerInfo;
  auto& TrailInfo = trailInfo;
  auto& GameWorldInfo = gameWorldInfo;
  auto& GameLevelInfo = gameLevelInfo;
  auto& SkinInfo = skinInfo;
  auto& GuideInfo = guideInfo;
  auto& OpenFunInfo = openFunInfo;
  DESCRIBE_ALL(roleId, createTime, bIsRegister, serverTime, acrossDayTime, strengthLastTime, strengthBoughtCount,
               ticketBoughtCount, ticketShowADCount, vorodGradeStageAwards, MissionBoxState, isSignUpArena,
               NewPlayerInfoPanalShow, IsShowNewPlayerGiftThisTime, isLastTutorialStep, firstEnter, firstEnterEndless,
               totalOnlineTime, newrank, activityDay, shopFreeBoxCount, enterLevelCount, enterEndlessCount, trailCount,
               trailTime, enterGameCount, isPassBaseRunnerTutorial, isFirstEnterBossQteSlice, nomalEndlessCount,
               guideEndlessCount, doingGuideStep, finishGuideStep, GuideMissionInfos, GuidefinishMissionType,
               UnlockSysInfo, isFirstEnd, isFirstBuySkin, isFirstOpenBox, isFirstSpecalEvent, isFirstUpgradeAttractions,
               PlayerInfo, ZIZShopPlayerInfo, TrailInfo, GameWorldInfo, GameLevelInfo, GameItemInfo, WeaponsInfo,
               SkinInfo, GuideInfo, OpenFunInfo);
}

}  // namespace game
