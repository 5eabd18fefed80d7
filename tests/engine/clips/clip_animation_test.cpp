// Clips on living nodes: what is on screen after so many frames.
#include <gtest/gtest.h>

#include <set>

#include "allocations.h"
#include "engine/clips/state_player.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/mesh_renderer.h"
#include "engine/drawing/screen.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/world.h"
#include "engine/test_world.h"

namespace engine {
namespace {

// Each clip moves along its own axis or to its own place, so that shares can be read off.
const std::initializer_list<TestFile> kClips = {
    {"clips/rise.json", R"({ "class": "AnimationClip", "Length": 1, "Ease": "Linear",
        "Nodes": { "Head": { "Position": [[0, 0, 0], [1, 0, 10]] } },
        "Events": [ { "Time": 0.5, "Call": "Note", "With": ["half"] }, { "Time": 1, "Call": "Note", "With": ["end"] },
                    { "Time": 0.5, "Call": "NobodyHasThis" } ] })"},
    {"clips/swing.json", R"({ "class": "AnimationClip", "Length": 1, "Wrap": "Loop", "Ease": "Linear",
        "Nodes": { "Head": { "Position": [[0, 10], [0.5, 20], [1.5, 90]], "Rotation": [[0, 0, 90]], "Scale": [[0, 1], [1, 3]] },
                   "Arm": { "Position": [[0, 5]], "Rotation": [[0, 0], [1, 0, 0, 360]], "Scale": [[0.5, 1], [0.75, 2], [1, 1]] } },
        "Events": [ { "Call": "Note", "With": ["lap"] } ] })"},
    {"clips/nod.json", R"({ "class": "AnimationClip", "Length": 1, "Wrap": "ClampForever", "Ease": "Linear",
        "Nodes": { "Head": { "Position": [[0, 7, 0, 0], [0.1, 7, 0, 3]], "Rotation": [[0, 0, 10], [0.1, 0, 40]] } } })"},
    {"clips/lost.json",
     R"({ "class": "AnimationClip", "Length": 1, "Nodes": { "Wing": { "Scale": [[0, 2]] }, "Arm": { "Scale": [[0, 2]] } } })"}};

class Notes : public Component {
 public:
  void Note(std::string text) { all += text + " "; }
  std::string all;
};
CLASS_NAMED(Notes, "ClipTestNotes").Call("Note", &Notes::Note);

class Clips : public testing::Test {
 protected:
  Clips() {
    notes = &model.Add<Notes>();
    for (const char* name : {"rise", "swing", "nod", "lost"})
      player.AddClip(*Resources::Load<AnimationClip>(std::string("clips/") + name));
  }
  void Frames(int count) { world.Frames(count, 0.125); }  // a fraction that adds up exactly

  TestWorld world{kClips};
  SceneObject& model = NewObject("Model");
  SceneObject& body = NewObject("Body", &model);
  SceneObject& head = NewObject("Head", &body);
  SceneObject& arm = NewObject("Arm", &model);
  ClipAnimation& player = model.Add<ClipAnimation>();
  Notes* notes;
};

TEST_F(Clips, AClipPlaysOnceAndLeavesItsLastPose) {
  EXPECT_TRUE(player.Play("rise"));
  Frames(1);
  EXPECT_EQ(head.LocalPosition(), Vec3(0, 0, 0));  // the first frame shows the start
  Frames(4);
  EXPECT_EQ(head.LocalPosition(), Vec3(0, 5, 0));
  EXPECT_EQ(notes->all, "");
  Frames(4);
  EXPECT_EQ(head.LocalPosition(), Vec3(0, 10, 0));
  EXPECT_EQ(notes->all, "half end ");
  EXPECT_FALSE(player.IsPlaying("rise"));
  head.SetLocalPosition({1, 2, 3});
  Frames(2);
  EXPECT_EQ(head.LocalPosition(), Vec3(1, 2, 3));
  EXPECT_EQ(world.Errors(), "");
}

TEST_F(Clips, ALoopGoesFromItsLastKeyToItsFirstAndTellsEachLap) {
  player.Play("swing");
  Frames(7);  // at 0.75 s; the key behind the lap's end doesn't count
  EXPECT_EQ(head.LocalPosition().x, 15);
  EXPECT_NEAR(head.LocalEuler().y, 90, 0.01);
  EXPECT_NEAR(arm.LocalEuler().z, 270, 0.01);
  EXPECT_EQ(head.LocalScale().x, 2.5f);
  EXPECT_EQ(arm.LocalScale().x, 2);
  Frames(11);  // at 2.125 s
  EXPECT_NEAR(arm.LocalEuler().z, 45, 0.01);
  EXPECT_EQ(head.LocalScale().x, 1.25f);
  EXPECT_EQ(arm.LocalScale().x, 1);
  EXPECT_EQ(notes->all, "lap lap lap ");
  world.Frames(1, 5.0);  // a frame of many laps
  EXPECT_EQ(notes->all, "lap lap lap lap ");
}

TEST_F(Clips, HigherLayersTakeTheirWeightFirst) {
  struct {
    float high, low, x;  // the high one holds the head at 7, the low one at 10
  } cases[] = {{1, 1, 7}, {0.25f, 1, 9.25f}, {0.25f, 0.25f, 8.5f}, {0, 0.5f, 10}, {0.5f, 0, 7}};
  player.Play("swing");
  player.State("nod")->layer = 20;
  player.Play("nod");
  for (const char* name : {"swing", "nod"}) player.State(name)->speed = 0;
  for (auto& c : cases) {
    SCOPED_TRACE(c.x);
    player.State("nod")->weight = c.high;
    player.State("swing")->weight = c.low;
    Frames(1);
    EXPECT_NEAR(head.LocalPosition().x, c.x, 1e-4);
    EXPECT_EQ(arm.LocalPosition().x, 5);  // the low one's alone, whatever its weight
  }
  for (const char* name : {"swing", "nod"}) player.State(name)->weight = 1;
  player.State("nod")->AddMixing(arm);
  Frames(1);
  EXPECT_EQ(head.LocalPosition().x, 10);
}

TEST_F(Clips, AdditiveClipsAddWhatChangedSinceTheirFirstFrameAndNeverPileUp) {
  head.SetLocalPose({1, 1, 1}, EulerRotation({0, 5, 0}), Vec3(1));
  ClipState& nod = *player.State("nod");
  nod.blend = ClipBlend::Additive;
  nod.layer = 1;
  player.Play("nod");
  nod.weight = 0.5f;
  Frames(5);
  EXPECT_NEAR(glm::distance(head.LocalPosition(), Vec3(1, 1, 2.5f)), 0, 1e-5);
  EXPECT_NEAR(head.LocalEuler().y, 20, 0.01);
  player.Play("swing");
  player.State("swing")->speed = 0;
  Frames(2);
  EXPECT_NEAR(glm::distance(head.LocalPosition(), Vec3(10, 0, 1.5f)), 0, 1e-5);
  player.Stop();
  Frames(1);
  EXPECT_NEAR(glm::distance(head.LocalPosition(), Vec3(10, 0, 0)), 0, 1e-5);
}

TEST_F(Clips, FadesAndQueues) {
  player.Play("swing");
  player.State("swing")->speed = 0;
  player.CrossFade("nod", 1);
  Frames(2);
  EXPECT_NEAR(head.LocalPosition().x, 10 * 0.75f + 7 * 0.25f, 1e-4);
  Frames(6);
  EXPECT_FALSE(player.IsPlaying("swing"));
  EXPECT_EQ(head.LocalPosition().x, 7);
  EXPECT_EQ(player.State("swing")->weight, 1);

  player.Play("rise");
  player.Queue("swing");
  Frames(8);
  EXPECT_FALSE(player.IsPlaying("swing"));
  Frames(1);
  EXPECT_TRUE(player.IsPlaying("swing"));
  EXPECT_FALSE(player.IsPlaying("rise"));
}

TEST_F(Clips, TheSameClipPlaysTwiceUnderTwoNames) {
  AnimationClip& copy = *Resources::Copy(*player.State("swing")->Clip());
  player.AddClip(copy, "swing_0").layer = 3;
  player.Play("swing");
  player.Play("swing_0");
  player.State("swing_0")->speed = 0;
  Frames(5);
  EXPECT_EQ(head.LocalPosition().x, 10);
  Ref<ClipState> state = player.State("swing_0");
  Destroy(&copy);
  Frames(1);
  EXPECT_GT(head.LocalPosition().x, 15);
  player.RemoveClip("swing_0");
  EXPECT_FALSE(state);
}

TEST_F(Clips, WhatIsMissingIsNamedOnceAndTheRestPlays) {
  player.Play("lost");
  Frames(3);
  EXPECT_EQ(arm.LocalScale(), Vec3(2));
  EXPECT_EQ(world.Errors(), "Model lacks what the clip lost moves: Wing.\n");
  EXPECT_FALSE(player.Play("dance"));
  EXPECT_FALSE(player.CrossFade("dance"));
  EXPECT_EQ(world.Errors(), "Model has no clip dance.\n");
}

TEST_F(Clips, WhatNoCameraSeesKeepsItsPoseWhileItsTimeGoesOn) {
  Screen::Instance().Open({.size = {60, 80}, .draw = false});
  world->AddStep(World::Step::Draw, DrawScene);
  auto& mesh = NewAsset<Mesh>();
  AddShape(mesh, {});
  mesh.Changed();
  model.Add<MeshFilter>().mesh = &mesh;
  model.Add<MeshRenderer>();
  SceneObject& eye = NewObject("Camera");
  eye.Add<Camera>();
  eye.SetPosition({0, 0, -5});
  player.onlySeen = true;
  player.Play("rise");
  Frames(3);
  EXPECT_EQ(head.LocalPosition().y, 2.5f);
  eye.SetEuler({0, 180, 0});
  Frames(4);  // the first of them still knows the last picture
  EXPECT_EQ(head.LocalPosition().y, 3.75f);
  EXPECT_EQ(notes->all, "half ");
  eye.SetEuler({0, 0, 0});
  Frames(2);
  EXPECT_EQ(head.LocalPosition().y, 10);
}

TEST_F(Clips, PlayingAsksForNoMemory) {
  player.Play("swing");
  player.State("nod")->layer = 1;
  player.State("nod")->blend = ClipBlend::Additive;
  player.Play("nod");
  notes->all.reserve(4000);
  Frames(20);
  int64_t before = AllocationsSoFar();
  Frames(100);
  EXPECT_EQ(AllocationsSoFar(), before);
}

TEST(StatePlayer, ChangesByParametersAndWhenAClipIsOver) {
  TestWorld world(
      {{"clips/a.json", R"({ "class": "AnimationClip", "Length": 1, "Nodes": { "": { "Position": [[0, 1]] } } })"},
       {"chest.json", R"({ "name": "Chest", "StatePlayer": { "States": [
                       { "Name": "closed", "Clip": "@clips/a", "Next": [ { "To": "open", "When": "Start" }, { "To": "gone", "When": "Gone" } ] },
                       { "Name": "open", "Clip": "@clips/a", "Speed": 2, "Next": [ { "To": "closed" } ] },
                       { "Name": "gone" } ] } })"}});
  auto& chest = *Instantiate(*Resources::Load<SceneObject>("chest")).Get<StatePlayer>();
  EXPECT_TRUE(chest.IsIn("closed"));
  world.Frames(13, 0.125);
  EXPECT_EQ(chest.NormalizedTime(), 1.5f);  // it holds its last frame, and time goes on
  EXPECT_TRUE(chest.IsOver("closed"));
  chest.SetTrigger("Start");
  world.Frames(1, 0.125);
  EXPECT_TRUE(chest.IsIn("open"));
  world.Frames(5, 0.125);
  EXPECT_TRUE(chest.IsIn("closed"));  // once only: the trigger is used up
  world.Frames(3, 0.125);
  EXPECT_TRUE(chest.IsIn("closed"));
  chest.SetBool("Gone", true);
  world.Frames(1, 0.125);
  EXPECT_TRUE(chest.IsIn("gone"));
  chest.Play("closed");
  EXPECT_FALSE(chest.IsOver("closed"));
  EXPECT_EQ(world.Errors(), "");
}

// What a clip leaves out keeps the pose of the clip before, so the clips of a folder all move the same. Those that only
// lean lie over others.
TEST(FiguresClips, LeaveNothingOfOneAnotherBehind) {
  World world(WorldOptions{{.persistent = testing::TempDir(), .cache = testing::TempDir()}});
  auto moved = [](const AnimationClip& clip) {
    std::set<std::pair<std::string, ClipChannel>> all;
    for (auto& curve : clip.Curves()) all.emplace(curve.path, curve.channel);
    return all;
  };
  for (const std::string model : {"rufo/run", "rufo/stage/stage", "raccoon/run", "raccoon/track/run"}) {
    const std::string folder = "clips/" + model.substr(0, model.rfind('/'));
    auto all = moved(*Resources::Load<AnimationClip>("clips/" + model));
    EXPECT_GT(all.size(), 3u);
    for (auto& path : Resources::List(folder)) {
      if (path.rfind('/') != folder.size() || path.find("lane_") != std::string::npos) continue;
      auto expected = all;
      if (path.find("/ride") != path.npos)  // each also ends the drop onto the road with which a level begins
        expected.insert({{"Stage", ClipChannel::Position}, {"Stage", ClipChannel::Rotation}});
      EXPECT_EQ(moved(*Resources::Load<AnimationClip>(path)), expected) << path;
    }
  }
}

}  // namespace
}  // namespace engine
