#pragma once
// Every state of the game: its class and the state manager's member that holds it, in the order of their making.
#define GAME_STATES(S)                                                                                             \
  S(HomeState, homeState) S(RunnerState, runnerState) S(NewsProxyState, newsProxyState) S(ShopState, shopState)    \
  S(NoConnectionState, noConnectionState) S(InterstitialState, interstitialState) S(OrbwallState, orbwallState)    \
  S(VideoState, videoState) S(RouletteState, rouletteState) S(AgeGateState, ageGateState)                          \
  S(GenderGateState, genderGateState) S(GDPRState, gdprState) S(BuilderState, builderState)                        \
  S(SaveMeState, saveMeState) S(GiveUpState, giveUpState) S(GameOverState, gameOverState)                          \
  S(SettingsState, settingsState) S(LegalTermsState, legalTermsState)                                              \
  S(CountryOverrideState, countryOverrideState) S(ExitState, exitState) S(BountyBoxesState, bountyBoxesState)      \
  S(GDPR2State, gdpr2State) S(RateAppState, rateAppState) S(EventsState, eventsState)                              \
  S(PrivacyPolicyState, privacyPolicyState) S(ChildSafeState, childSafeState) S(RestoreState, restoreState)        \
  S(RestoreConfirmState, restoreConfirmState) S(NotEnoughCurrencyState, notEnoughCurrencyState)                    \
  S(VideoGalleryState, videoGalleryState) S(ProbabilityInfoState, probabilityInfoState)                            \
  S(BoxesRewardState, boxesRewardState) S(RescueInfoState, rescueInfoState)                                        \
  S(RewardPopupState, rewardPopupState) S(BenchmarkRunnerState, benchmarkRunnerState)                              \
  S(NotEnoughGemsState, notEnoughGemsState) S(CharacterSelectionState, characterSelectionState)                    \
  S(LoadingState, loadingState) S(EventsBannerState, eventsBannerState)                                            \
  S(AutoNewsProxyState, autoNewsProxyState) S(EventsInfoState, eventsInfoState)                                    \
  S(EnterCouponState, enterCouponState) S(BemobiRewardState, bemobiRewardState) S(WhatsNewState, whatsNewState)    \
  S(UnlockSpecialEventsState, unlockSpecialEventsState) S(NewSpecialEventsState, newSpecialEventsState)            \
  S(SpecialOfferState, specialOfferState) S(GadgetState, gadgetState)                                              \
  S(GetMoreGadgetsState, getMoreGadgetsState) S(GameLevelState, gameLevelState) S(ZIZShopState, zizShopState)      \
  S(ZIZMainState, zizMainState) S(ZIZShopDesState, zizShopDesState) S(ZIZShopPRTipsState, zizShopPRTipsState)      \
  S(ZIZShopLotteryState, zizShopLotteryState) S(ZIZShopLotteryRewardsState, zizShopLotteryRewardsState)            \
  S(ZIZMainRankState, zizMainRankState) S(ZIZMainApplyState, zizMainApplyState)                                    \
  S(ZIZMainSeasonRewardState, zizMainSeasonRewardState) S(BagState, bagState)                                      \
  S(GameLevelPauseState, gameLevelPauseState) S(GameLevelEnterState, gameLevelEnterState)                          \
  S(GameLevelEndState, gameLevelEndState) S(ZIZRankChangeState, zizRankChangeState)                                \
  S(ViVivorState, viVivorState) S(VorodWeaponPreviewState, vorodWeaponPreviewState)                                \
  S(ZIZPauseState, zizPauseState) S(AlertState, alertState) S(AlertDialogState, alertDialogState)                  \
  S(AlertNoDiamondsState, alertNoDiamondsState) S(AlertItemConversionState, alertItemConversionState)              \
  S(AlertCommonRewardState, alertCommonRewardState) S(AlertSelectRewardState, alertSelectRewardState)              \
  S(AlertPrizeState, alertPrizeState) S(AlertChangeNameState, alertChangeNameState)                                \
  S(TreasureState, treasureState) S(PlayerInfoState, playerInfoState) S(MissionState, missionState)                \
  S(RZLoadingState, rzLoadingState) S(ViVivorGradeState, viVivorGradeState)                                        \
  S(ViVivorGradeTutorialState, viVivorGradeTutorialState) S(AlertFunOpenState, alertFunOpenState)                  \
  S(MallState, mallState) S(RZNetTipState, rzNetTipState) S(MountState, mountState)                                \
  S(NewPlayerGiftUIState, newPlayerGiftUIState) S(PlayerDeleteDataState, playerDeleteDataState)                    \
  S(NotMoneyTipUIState, notMoneyTipUIState) S(SkinSceneState, skinSceneState)                                      \
  S(MainMissionState, mainMissionState) S(MainMissionPauseState, mainMissionPauseState)                            \
  S(MainMissionSaveMeState, mainMissionSaveMeState) S(SpecialEventState, specialEventState)                        \
  S(SpecialEventRunnerEndUIState, specialEventRunnerEndUIState)                                                    \
  S(SpecialEventRunnerSavemeUIState, specialEventRunnerSavemeUIState)                                              \
  S(SpecialEventPasueUIState, specialEventPasueUIState) S(EnterComicState, enterComicState)                        \
  S(StoryDialogState, storyDialogState) S(RZShopState, rzShopState) S(RZRewardDialogState, rzRewardDialogState)
