// How the run camera follows the hero, and what it does in special motions, attacks and crashes.
#include <gtest/gtest.h>

#include "animation/animation_state_machine.h"
#include "engine/content/resources.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/material.h"
#include "engine/test_world.h"
#include "marker_run.h"
#include "runner/character/character_instance.h"
#include "runner/character/main_character_animation_controller.h"
#include "runner/core/camera/attack_effect_controller.h"
#include "runner/core/collision/collision_controller.h"
#include "runner/effects/camera_shake_controller.h"
#include "runner/effects/post_effect_base.h"
#include "runner/track/obstacles/collidable_object.h"

namespace game {
namespace {

using engine::SceneObject;
using engine::Vec3;

TEST(CameraHeights, EachEasesInFromWhereTheOthersAre) {
  CameraBlendingController heights(engine::Curve::Linear(0, 0, 1, 1));
  auto step = [&] { return heights.UpdateBlendStep(0.125f); };
  heights.AddBlendState(2, 0.5f);
  for (float height : {0.5f, 1.0f}) EXPECT_FLOAT_EQ(step(), height);
  heights.AddBlendState(4, 0.25f);
  EXPECT_FLOAT_EQ(step(), 2.75f) << "half the way from 1.5";
  EXPECT_FLOAT_EQ(step(), 4);
  EXPECT_EQ(heights.BlendStatesCount(), 1u);
  for (int i = 1; i <= 11; ++i) heights.AddBlendState(float(i), 1);
  EXPECT_EQ(heights.LastHeight(), 10) << "one too many is dropped";
  heights.HardReset(5);
  EXPECT_EQ(heights.UpdateBlendStep(0), 5);
  heights.AddBlendState(1, 0);
  EXPECT_EQ(heights.UpdateBlendStep(0), 1);
}

TEST(CameraCulling, TakesInTheTrackAheadHoweverTheCameraTurns) {
  engine::TestWorld world;
  auto& camera = engine::NewObject("Camera").Add<engine::Camera>();
  auto sees = [&](Vec3 point) {
    const engine::Vec4 clip = camera.CullingMatrix() * engine::Vec4(point, 1);
    return clip.w > 0 && std::abs(clip.x) < clip.w;
  };
  for (float yaw : {-70.0f, 0.0f, 70.0f}) {
    SCOPED_TRACE(yaw);
    const CameraState state{{0, 2, 10}, engine::EulerRotation({0, yaw, 0}), 60};
    state.ApplyToCamera(camera, {0, 0, 16}, true);
    EXPECT_TRUE(sees({0, 0, 70}));
    EXPECT_FALSE(sees({0, 0, -60}));
    state.ApplyToCamera(camera, {0, 0, 16}, false);
    EXPECT_EQ(sees({0, 0, 70}), yaw == 0);
  }
}

// The camera of the real first scene, in a run.
class RunCamera : public testing::Test {
 protected:
  RunCamera() {
    test_.Begin();
    Main& root = Main::Instance();
    SceneObject* first = engine::Resources::Load<SceneObject>("scenes/start");
    camera_ = engine::Instantiate(*first->FindBelow("RunCamera")).Get<CameraFollowPlayer>();
    root.cameraFollowPlayer = camera_;
    camera_->Init();
    camera_->setCameraState(true);
    camera_->runnerController = test_.run;
    Start();
    clip_ = engine::NewObject("Clip's camera");
    clip_->SetPosition({0.5f, 9, 3});
    clip_->SetLocalEuler({0, 180, 0});
    angle_ = engine::NewObject("Angle");
    angle_->SetLocalPosition({0, 0.3f, 0});
    camera_->SetCharacter(nullptr, clip_.Get(), angle_.Get());
  }
  CharacterPathKinematics& Hero() { return *test_.run->characterPathKinematics; }
  void Start() { camera_->StartRun(*test_.run->runnerStateData->StartWorld, Vec3(0)); }
  void Step(float seconds = 0.1f) {
    engine::World::Instance().Frame(seconds);
    GameTime::Advance(seconds);
    Hero().WorldSpacePosition.z += GameTime::DeltaTime() * 10;
    Hero().CurrentLanePosition = Hero().WorldSpacePosition;
    camera_->OnLateUpdate(Hero(), GameTime::DeltaTime());
  }
  void Steps(int count) {
    while (count-- > 0) Step();
  }
  Vec3 Place() { return camera_->Node().Position(); }
  // How far it is from the normal view.
  float Away() {
    const CameraConfig& normal = camera_->currentCameraFollowPlayerConfig.NormalConfig;
    return glm::length(Place() - Vec3(0, 0, Hero().WorldSpacePosition.z) - normal.PositionOffset);
  }
  float Angle() { return camera_->camera->fieldOfView; }

  MarkerRun test_;
  engine::Ref<CameraFollowPlayer> camera_;
  engine::Ref<SceneObject> clip_, angle_;
};

TEST_F(RunCamera, FollowsAClipsCameraAndComesBack) {
  const float normalAngle = Angle();
  EXPECT_EQ(normalAngle, camera_->currentCameraFollowPlayerConfig.NormalConfig.Fov);
  camera_->SetAnimatedCameraMode(1, 1.5f, {.lerpToNormalOnEnd = true});
  camera_->SetAnimatedCameraStartBlend(0.5f);
  Step();
  EXPECT_LT(Away(), 0.01f);
  Steps(2);
  EXPECT_GT(Away(), 1);
  EXPECT_NE(Place(), clip_->Position());
  Steps(4);
  EXPECT_EQ(Place(), clip_->Position());
  EXPECT_NEAR(camera_->Node().Forward().z, 1, 0.001f) << "the clips' camera looks backwards";
  EXPECT_FLOAT_EQ(Angle(), 30);
  EXPECT_TRUE(camera_->IsCameraInAnimation());
  Steps(10);
  EXPECT_FALSE(camera_->IsCameraInAnimation());
  EXPECT_LT(Away(), 0.01f);
  Steps(20);
  EXPECT_NEAR(Angle(), normalAngle, 0.5f);
}

TEST_F(RunCamera, LeavesAClipsViewWhenToldTo) {
  camera_->StopAnimatedCamera(0.5f);
  EXPECT_FALSE(camera_->IsCameraInAnimation());
  camera_->SetAnimatedCameraMode(30, 31, {.lerpToNormalOnEnd = true});
  camera_->SetAnimatedCameraStartBlend(0.2f);
  Steps(4);
  EXPECT_GT(Away(), 1);
  camera_->StopAnimatedCamera(0.5f);
  Steps(7);
  EXPECT_FALSE(camera_->IsCameraInAnimation());
  EXPECT_LT(Away(), 0.01f);
}

TEST_F(RunCamera, BlendsBackWhileTheHeroRunsOn) {
  for (float duration : {1.0f, 0.0f}) {
    SCOPED_TRACE(duration);
    camera_->SetAnimatedCameraMode(3000, 3000, {.clamped = false});
    clip_->SetPosition(Hero().WorldSpacePosition + Vec3(0, 9, 4));
    Step();
    const float away = Away();
    EXPECT_GT(away, 5);
    camera_->SetNormalCameraAfterBlend(duration);
    if (duration > 0) {
      Steps(5);
      EXPECT_NEAR(Away(), away / 2, 1);
      Steps(6);
    } else {
      GameTime::Pause();  // nor does a pause keep it there
      Step();
      GameTime::Resume(1);
    }
    EXPECT_EQ(camera_->CurrentFollowMode, CameraFollowMode::Normal);
    EXPECT_LT(Away(), 0.01f);
  }
}

TEST_F(RunCamera, ChangesItsAngleAfterADelay) {
  const float normal = Angle();
  camera_->EnableFOVOverride(true, 90, true, 0.5f);
  Steps(5);
  EXPECT_FLOAT_EQ(Angle(), normal);
  Steps(10);
  EXPECT_GT(Angle(), normal + 5);
  EXPECT_LT(Angle(), 89);
  Steps(12);
  EXPECT_FLOAT_EQ(Angle(), 90);
  Start();
  Start();  // the first picture of a new start may still have it
  EXPECT_FLOAT_EQ(Angle(), normal);
}

TEST_F(RunCamera, StaysWhereTheHeroFell) {
  Step();
  const Vec3 place = Place();
  Hero().GameOver = true;
  Steps(3);
  EXPECT_EQ(Place(), place);
  camera_->cameraShakeController->Shake(1, 0.5f);
  Steps(2);
  EXPECT_NE(Place(), place);
  EXPECT_LT(glm::length(Place() - place), 2);
  Steps(6);
  EXPECT_EQ(Place(), place);
  Hero().GameOver = false;
  Start();
  Step();
  EXPECT_LT(Away(), 0.01f) << "he was saved";
}

TEST_F(RunCamera, RisesWithWhatLasts) {
  const struct {
    float height;
    bool ramp;
    CollidableTypes type;
    bool rises;
  } cases[] = {{0.3f, true, CollidableTypes::Rooftop, false}, {1, false, CollidableTypes::Indestructible, true},
               {1, false, CollidableTypes::Rooftop, true},    {1, false, CollidableTypes::Portal, false},
               {1, true, CollidableTypes::Portal, true},      {1.4f, false, CollidableTypes::Portal, true}};
  auto& object = engine::NewObject("Block").Add<CollidableObject>();
  test_.run->collisionController->LastGroundCollidableObjectHit = object;
  for (auto& c : cases) {
    SCOPED_TRACE(c.height);
    camera_->ResetHeight(0);
    Hero().IsOnGround = true;
    Hero().IsOnRamp = c.ramp;
    Hero().WorldSpacePosition.y = object.ObstacleSize.y = c.height;
    object.CollidableType = c.type;
    Steps(7);
    EXPECT_EQ(camera_->GetHeight() > 0, c.rises);
    const float normal = camera_->currentCameraFollowPlayerConfig.NormalConfig.PositionOffset.y;
    EXPECT_NEAR(Place().y - normal, c.rises ? c.height : 0, 0.1f);
  }
}

TEST_F(RunCamera, SeesAsFarAsTheDeviceCanDraw) {
  PerformanceManager& performance = *Main::Instance().performanceManager;
  const std::pair<Quality, float> cases[] = {{Quality::Low, 40}, {Quality::Mid, 80}, {Quality::High, 92}};
  for (auto [quality, distance] : cases) {
    camera_->ApplySettingsForGameState(GameStateMode::Home);
    EXPECT_EQ(camera_->camera->farClip, 180);
    performance.SetDeviceQuality(quality);
    camera_->ApplySettingsForGameState(GameStateMode::Runner);
    EXPECT_EQ(camera_->camera->farClip, distance);
  }
}

TEST_F(RunCamera, AttacksBlurAndFreezeOnGoodDevices) {
  Main& root = Main::Instance();
  MainCharacterAnimationController& hero = *root.characterManager->SelectedCharacter->mainCharacterAnimationController;
  auto pace = [&] { return hero.animationStateMachine->Speed; };  // of the hero's clips
  BlurEffect& blur = *camera_->Get<BlurEffect>();
  for (auto& effect : camera_->Get<AttackEffectController>()->AtkFXList) effect->BlurEffect_Enable = true;
  root.performanceManager->SetDeviceQuality(Quality::Mid);
  camera_->SetAndTriggerAttackFX(0);
  EXPECT_FALSE(blur.Enabled());
  root.performanceManager->SetDeviceQuality(Quality::High);
  camera_->SetAndTriggerAttackFX(0);
  EXPECT_TRUE(blur.Enabled());
  EXPECT_NEAR(pace(), 1, 0.01);
  Step(0.01f);
  EXPECT_NEAR(pace(), 0.1, 0.01);
  Step(0.01f);
  EXPECT_NEAR(pace(), 1, 0.01);
  Steps(3);
  EXPECT_FALSE(blur.Enabled());

  camera_->SetAndTriggerAttackFX(3);
  Step(0.01f);
  EXPECT_NEAR(pace(), 0.1, 0.01);
  camera_->SetAndTriggerAttackFX(1);
  EXPECT_NEAR(pace(), 1, 0.01) << "a freeze that is cut short ends";
}

}  // namespace
}  // namespace game
