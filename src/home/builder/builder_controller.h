#pragma once
#include <vector>

#include "engine/geometry/math.h"
#include "shell/states/scene_controller.h"

namespace engine {
class Material;
class Renderer;
}  // namespace engine

namespace game {

class RZBuilderSceneCameraController;
class RZBuilderUIController;
class RZWorldController;

// The builder's scene: the worlds lie one behind the other, and all of them slide until the chosen one is under the
// camera. Only the shown world and the one being slid to are switched on and have their attractions.
class BuilderController : public SceneController {
 public:
  void Describe(engine::Fields&) override;
  float StateCameraDepth() const override { return 5; }
  void OnUpdate() override;

  void Init(RZBuilderUIController& screen);  // builds the scene anew, for the selected world
  void ClickMoveLeft();
  void ClickMoveRight(bool isUnlock);  // isUnlock: to reveal a world that has just been opened
  void OnClickContinue();              // a tap after that
  void RefreshUpgradeEnterAnimation();

  int GetCurrentShowWorldIndex() const { return CurrentShowWorldIndex; }
  RZWorldController* CurShowWorldController() const;  // null when its template is missing
  void ResetSelectedIndexIfNeed();

  engine::Ref<RZBuilderSceneCameraController> sceneCamera;
  bool IsMoveIndex = false;  // a slide runs
  bool IsSettled() { return !IsMoveIndex && !IsInvoking(&BuilderController::RefreshUpgradeEnterAnimation); }
  engine::Delegate<void()> Settled;  // what a slide has brought has been seen, and the player can go on

 private:
  RZWorldController* CreateWorldWithIndex(int worldIndex);
  void ShowWorld(int worldIndex);
  void CheckIfNeedLock();
  bool ShowsLockedWorld() const;
  void StartSlide(int step, float secondsToButtons);
  void ShowWay(float done);  // 0 to 1
  void EndSlide();
  void EndReveal();

  engine::Ref<engine::SceneObject> WorldParent;
  engine::Ref<engine::Renderer> skyBoxMesh;
  std::vector<engine::Ref<engine::Material>> skyBoxMaterials;  // by world

  engine::Ref<RZBuilderUIController> screen_;
  std::vector<engine::Ref<RZWorldController>> WorldList;
  engine::Ref<RZWorldController> PreviewWorld;  // the one being left
  engine::Ref<engine::Material> previewSky_;
  int CurrentShowWorldIndex = 0;  // during a slide already the one being slid to
  int CurrentShowWorldIndexPreEnter = 0;
  float CurMoveIndexTime = 0;
  bool IsUpgradeUnlock = false;  // the last slide revealed a new world
  bool IsPlayEffect = false;     // and that is still being celebrated
};

}  // namespace game
