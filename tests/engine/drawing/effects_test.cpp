// Particles, trails and lines, without drawing: what they hand to the cameras is in the frame's record.
#include <gtest/gtest.h>

#include "engine/drawing/camera.h"
#include "engine/drawing/frame_record.h"
#include "engine/drawing/particle_system.h"
#include "engine/drawing/ribbon.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/test_world.h"

namespace engine {
namespace {

class Effects : public testing::Test {
 protected:
  void SetUp() override {
    world_->AddStep(World::Step::Draw, DrawScene);
    NewObject("Camera").Add<Camera>().Node().SetPosition({0, 0, -20});
  }
  ParticleSystem& AddSystem(SceneObject* parent = nullptr) {
    SceneObject& node = NewObject("Sparks", parent);
    node.SetActive(false);
    auto& system = node.Add<ParticleSystem>();
    system.playOnStart = false;
    system.rate = 0;
    system.lifetime = {1, 1};
    node.SetActive(true);
    return system;
  }
  TestWorld world_;
};

TEST_F(Effects, ParticlesComeByRateAndInBursts) {
  ParticleSystem& system = AddSystem();
  system.rate = 20;
  system.duration = 2;
  system.loop = false;
  system.bursts = {{.time = 0.5f, .minimum = 5, .maximum = 5, .cycles = 2, .interval = 0.25f}};
  system.lifetime = {10, 10};
  system.Play();
  struct {
    double until;
    size_t count;
  } steps[] = {{0.4, 8}, {0.6, 17}, {1.0, 30}, {2.5, 50}};
  double now = 0;
  for (auto& step : steps) {
    world_.Run(step.until - now);
    now = step.until;
    EXPECT_NEAR(double(system.ParticleCount()), double(step.count), 1) << now;
  }
  EXPECT_FALSE(system.Playing());
  EXPECT_TRUE(system.Alive());
  world_.Run(10);
  EXPECT_FALSE(system.Alive());
}

TEST_F(Effects, ParticlesObeyTheirSwitches) {
  ParticleSystem &parent = AddSystem(), &child = AddSystem(&parent.Node());
  parent.rate = child.rate = 60;
  parent.Play();
  world_.Run(0.5);
  EXPECT_NEAR(child.ParticleCount(), 30, 1);
  parent.Pause(false);
  parent.emissionEnabled = false;
  world_.Run(0.25);
  EXPECT_NEAR(parent.ParticleCount(), 30, 1);
  EXPECT_NEAR(child.ParticleCount(), 45, 1);
  parent.simulationSpeed = 0;  // as the run's clock stops effects
  parent.Play();
  world_.Run(2);
  EXPECT_NEAR(parent.ParticleCount(), 30, 1);
  parent.simulationSpeed = 1;
  parent.Clear(false);
  EXPECT_EQ(parent.ParticleCount(), 0u);
  EXPECT_GT(child.ParticleCount(), 0u);
  parent.Stop();
  world_.Run(1.1);
  EXPECT_EQ(child.ParticleCount(), 0u);
  parent.Emit(7);
  EXPECT_EQ(parent.ParticleCount(), 7u);
  Time::SetScale(0);
  world_.Run(2);
  EXPECT_EQ(parent.ParticleCount(), 7u);
}

TEST_F(Effects, SystemsOfOneMaterialAreOneDraw) {
  for (int i = 0; i < 5; ++i) AddSystem().Emit(10);
  world_.Frames();
  ASSERT_EQ(FrameRecord::Last().draws.size(), 1u);
  EXPECT_EQ(FrameRecord::Last().draws[0].copies, 50);
}

TEST_F(Effects, ATrailFollowsAndFades) {
  SceneObject& node = NewObject("Star");
  auto& trail = node.Add<TrailRenderer>();
  trail.time = 0.5f;
  trail.minVertexDistance = 0.09f;
  auto triangles = [] { return FrameRecord::Last().Triangles(); };
  for (int i = 0; i < 60; ++i) {
    node.SetPosition({float(i) * 0.1f, 0, 0});
    world_.Frames();
  }
  EXPECT_NEAR(triangles(), 2 * 30, 2);
  EXPECT_NEAR(trail.WorldBounds().center.x, 4.4f, 0.1f);
  ShiftEffects({-100, 0, 0});
  node.SetPosition({5.9f - 100, 0, 0});
  world_.Frames();
  EXPECT_NEAR(trail.WorldBounds().center.x, -95.6f, 0.1f);
  EXPECT_LT(trail.WorldBounds().extents.x, 3);
  world_.Run(1);
  EXPECT_EQ(triangles(), 0);
}

}  // namespace
}  // namespace engine
