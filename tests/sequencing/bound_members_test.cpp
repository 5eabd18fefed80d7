// The members that authored sequences may name, of the engine's classes and of the game's.
#include <gtest/gtest.h>

#include "sequencing/property_reflection_compiled_output.h"

namespace sequencing {
namespace {

// Sequences name members by string, so a row lost from the accessor table still compiles and is
// felt only when a sequence asks for it. Whoever renames a class or member here has to change the
// sequences that name it as well.
TEST(BoundMembers, AreAllThere) {
  const struct {
    const char* type;
    // Values and calls stand side by side, as both are looked up in the same way. Where a value
    // can be reached by two names, such as FillAmount and SetFillAmount, each needs a row of its
    // own and is listed by itself.
    std::vector<std::string_view> members;
  } bound[] = {
      {"SceneObject",
       {"LocalPosition", "LocalEuler", "LocalScale", "LocalRotation", "Position", "Euler", "Rotation", "SetActive",
        "Static", "Layer", "ToText"}},
      {"UiRect", {"AnchoredPosition", "SizeDelta"}},
      {"ParticleSystem", {"Play", "Stop", "Clear"}},
      {"MeshRenderer", {"Enabled", "CompareTag", "ToText"}},
      {"TrailRenderer", {"Time", "Color", "StartColor", "Emitting"}},
      {"Camera", {"FieldOfView"}},
      {"CanvasGroup", {"Alpha"}},
      {"Text", {"Color"}},
      {"Image", {"Color", "FillAmount"}},
      {"Shadow", {"EffectColor"}},
      {"StatePlayer", {"Play", "SetBool"}},
      {"ClipAnimation", {"CrossFade"}},
      {"PloverSequence", {"Play", "PlayFrom"}},
      {"SkewedRectangle", {"FillAmount", "SetFillAmount"}},
      {"UpdateBannerController", {"CloseDialog"}},
      {"GadgetsController", {"ExitGadgetState", "RefreshUi", "UnlockEnd"}},
      {"EagleAnimationController", {"Play"}},
      {"Trail", {"LifeTime"}},
      {"ScorePanelController", {"CleanProgress", "SetCleanProgress", "ShineColor", "SetShineColor"}},
      {"RunnerUIController",
       {"IncreaseMultiplier", "GoToGameOverScreen", "PlayFadeIn", "PlayFadeOut", "StartLerpToPause",
        "UpdateRaccoonCurrency", "SetPowercoreTextValue", "PlayEffectSmoke"}},
      {"RunnerComboController", {"SetRaccoonsValue"}},
      {"GetMoreGadgetsUIController", {"UpdateProgressBar", "StartCountdown"}},
      {"GameOverUIController", {"PlayRaccoonBoxProgress"}},
      {"SaveMeUIController", {"StartCountDown"}},
      {"MainMissionSaveMeUIController", {"StartCountDown"}},
      {"EventsUIController", {"OnExit", "ShowBuilder"}},
      {"RewardPopupUIController", {"PlayCountToNumber", "PlayCurrencySequence", "OnCurrencySequenceEnd"}},
      {"CallBackForStateEnd", {"CloseLastState"}},
      {"AttractionUpgradeButtonUIController", {"StartUpgradeAnimation", "OverlayColor", "SetOverlayColor"}},
      {"BuilderUnlockWorldController",
       {"ScrollToNextWorld", "ReflectionOffsetY", "SetReflectionOffset", "ReflectionColor", "SetReflectionColor",
        "MoveClouds"}},
      {"HomeController", {"IsTransitioning", "EnableHubUi"}},
      {"HomeCameraController", {"SetCameraModeCharacterSelection", "SetCameraModeHome"}},
      {"BuilderUIController", {"UpdateHighScore"}},
      {"SelectWorldPanelUIController", {"TrySetUiVisible"}},
      {"CharacterSelectionController",
       {"PlayTeleportOfMainCharacter", "PlayTeleportOfSideCharacter", "SwitchPositionsOfCharacters",
        "EnableCharacterScreenUi", "PlayHighlightAnimationOfSwitchedCharacter", "DestroyCharacters"}},
      {"CharacterSelectionUIController",
       {"ChangeStateToHomeScreen", "ShowBuilder", "OnShowTransitionEnd", "UnlockCharacterAfterSkinPurchase"}},
      {"ShopUIController", {"ExitDialog", "TryToFocusOnTokens"}},
      {"SettingsUIController", {"ExitDialog"}},
      {"AutoScroll", {"Init", "EnableScrolling"}},
  };
  for (const auto& [type, members] : bound) {
    // Classes are found by their bare names at run time, without namespace, so this test needs
    // none of their headers, but they have to be registered in the program that runs it.
    const engine::ClassInfo* info = engine::ClassInfo::Find(type);
    // A class that isn't found ends the whole test here, because info is dereferenced below; the
    // rows after it are then not looked at.
    ASSERT_TRUE(info) << type;
    // Missing members are only noted, so one run lists them all for a class. What a base class
    // offers counts too: a row need not belong to the named class itself.
    for (std::string_view member : members)
      EXPECT_TRUE(PropertyReflectionCompiledOutput::Find(*info, member)) << type << "." << member;
  }
}

}  // namespace
}  // namespace sequencing
