#pragma once
#include "home/hub/boss_animation_crm_source.h"
#include "shell/states/scene_controller.h"

namespace game {

class AspectUtility;
class CharacterInstance;
class FCCharacterController;
class HomeCameraController;
class HomeUIController;

// The hub's scene: the selected world in its hoop, as far as it is mended, and the hero before it. Another world takes
// its place while clouds pass in front.
class HomeController : public SceneController, public IBossAnimationCRMSource {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;
  void OnUpdate() override;

  void Init(HomeUIController& screen);
  void OnEnter(bool bossPresent);
  void OnExit() { IsActive = false; }

  // To the previous or the next open world, which is selected and saved at once. Ignored while the clouds pass.
  void ClickMoveLeft() { StartMove(-1); }
  void ClickMoveRight() { StartMove(1); }
  void RefreshWorld(int worldIndex);  // without the clouds

  void RunIEUnloadUnusedResources();  // a while after a run, forgets what that has loaded
  void PauseHubHover(bool resetX);
  void ParentCharacterAndSetPosition(FCCharacterController& hero);
  void SetCharacterController(CharacterInstance& character);
  void EnableCamera(bool enabled);
  void EnableHubUi(bool enabled);

  engine::SceneObject* GetFarAnimationCRM(int) override { return GetRoot(); }
  engine::SceneObject* GetRoot() override;

  engine::Ref<FCCharacterController> characterController;
  bool IsBossPresent = false, IsActive = false, IsTransitioning = false;

 private:
  engine::SceneObject* CreateWorldByIndex(int worldIndex, const engine::SceneObject& slot);
  void StartMove(int step);
  void SwapWorlds();
  void ForgetResources();

  engine::Ref<engine::SceneObject> RootTransform, BossRootTransform;
  engine::Ref<HomeCameraController> CameraController;
  engine::Ref<game::AspectUtility> AspectUtility;
  engine::Ref<engine::SceneObject> WorldParent, MidTransform, LeftTransform, RightTransform;
  engine::Ref<engine::SceneObject> YunTransform, YunLeftTransform, YunRightTransform;  // the clouds and their two ends
  float MoveIndexTime = 0.5f;

  engine::Ref<HomeUIController> screen_;
  engine::Ref<engine::SceneObject> CurShowWorld, NextShowWorld;
  int SelectedWorldIndex = 0;
  int moveStep_ = 0;  // -1 or 1 while the clouds pass
  bool swapped_ = false;
  float CurMoveIndexTime = 0;
};

}  // namespace game
