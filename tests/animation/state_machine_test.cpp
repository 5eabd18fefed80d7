// Machines as content writes them, on a model whose pose shows the clips' weights.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "allocations.h"
#include "animation/animation_graph.h"
#include "animation/animation_manager.h"
#include "animation/animation_state_machine.h"
#include "engine/content/template_reader.h"
#include "engine/objects/scene_object.h"
#include "engine/test_world.h"
#include "foundation/util/static_random.h"

namespace game {
namespace {

using engine::Vec3;
using testing::HasSubstr;

ENUM(Move, None, Jump, Duck)
ANIMATION_ENUM("TestMove", Move);

class Notes : public engine::Component {
 public:
  void Note(std::string text) { all += text + " "; }
  void Landed() { ++landings; }
  void Take(engine::Ref<engine::AnimationClip> clip, const engine::Curve& curve, Move move) {
    all += engine::Format("{0} {1} {2}", clip->Name(), curve.Evaluate(0), engine::NameOf(move));
  }
  void SwitchOff() { Node().SetActive(false); }
  void StepAgain() { Get<AnimationStateMachine>()->CustomUpdate(0.25f); }
  std::string all;
  int landings = 0;
};
CLASS_NAMED(Notes, "MachineTestNotes")
    .Call("Note", &Notes::Note)
    .Call("Landed", &Notes::Landed)
    .Call("Take", &Notes::Take)
    .Call("SwitchOff", &Notes::SwitchOff)
    .Call("StepAgain", &Notes::StepAgain)
    .Needs(MachineParameter, "Move")
    .Needs(MachineState, "A")
    .Needs(ClipEvent, "Landed");

// The clips x, y and z hold the head at 1 on their axis, so its position is their three weights.
const std::initializer_list<engine::TestFile> kClips = {
    {"clips/x.json", R"({ "class": "AnimationClip", "Length": 1,
        "Nodes": { "Head": { "Position": [[0, 1, 0, 0]] }, "Arm": { "Position": [[0, 1, 0, 0]] } } })"},
    {"clips/y.json", R"({ "class": "AnimationClip", "Length": 0.5,
        "Nodes": { "Head": { "Position": [[0, 0, 1, 0]] }, "Arm": { "Position": [[0, 0, 1, 0]] } } })"},
    {"clips/z.json",
     R"({ "class": "AnimationClip", "Length": 2, "Nodes": { "Head": { "Position": [[0, 0, 0, 1]] } } })"},
    {"clips/rise.json",
     R"({ "class": "AnimationClip", "Ease": "Linear", "Nodes": { "Head": { "Position": [[0, 0], [1, 0, 1]] } },
        "Enter": [ { "Call": "Note", "With": ["in"] } ], "Exit": [ { "Call": "Note", "With": ["out"] } ],
        "Events": [ { "Call": "Note", "With": ["start"] }, { "Time": 0.5, "Call": "Note", "With": ["half"] },
                    { "Time": 1, "Call": "Note", "With": ["end"] } ] })"}};

class Machine : public testing::Test {
 protected:
  void Read(const std::string& layers) {
    const std::string text = R"({ "name": "Model", "children": [ { "name": "Head" }, { "name": "Arm" } ],
        "ClipAnimation": {}, "MachineTestNotes": {}, "AnimationStateMachine": { "UpdateTime": false, "Graph": {
          "ClipFolder": "clips", "Attributes": ["Low", "High"], "Sets": ["Plain", "Other"],
          "Parameters": { "Move": "IntTrigger TestMove", "Go": "BoolTrigger", "Flag": "Bool", "N": "Int", "X": "Float", "Y": "Float" },
          "Layers": [)" + layers +
                             "] } } }";
    tree = engine::ReadTemplate(engine::Json::Parse(text), "model.json", owned);
  }
  void Make(const std::string& layers) {
    Read(layers);
    model = engine::Instantiate(*tree);
    machine = model->Get<AnimationStateMachine>();
    notes = model->Get<Notes>();
    ASSERT_EQ(world.Errors(), "");
    Step(0);
  }
  void Step(float seconds) {
    machine->CustomUpdate(seconds);
    machine->GetTargetAnimation()->Sample();
  }
  void Set(const char* name, int value) { machine->SetIntParameter(machine->FindParameterIndex(name), value); }
  void Set(const char* name, float value) { machine->SetFloatParameter(machine->FindParameterIndex(name), value); }
  std::string State(size_t layer = 0) { return machine->Layers[layer].CurrentState->Name; }
  std::string Heard() { return std::exchange(notes->all, ""); }
  void ExpectPose(Vec3 wanted, const char* node = "Head") {
    const Vec3 at = model->Find(node)->LocalPosition();
    EXPECT_LT(glm::distance(at, wanted), 0.001f) << node << " is at " << at.x << " " << at.y << " " << at.z;
  }

  engine::TestWorld world{kClips};
  engine::OwnedAssets owned;
  std::unique_ptr<engine::SceneObject> tree;
  engine::Ref<engine::SceneObject> model;
  engine::Ref<AnimationStateMachine> machine;
  engine::Ref<Notes> notes;
};

TEST_F(Machine, ConditionsAreReadAsWritten) {
  const struct {
    std::string when;
    bool holds;
  } cases[] = {{"Move == Duck", true}, {"Move != Duck", false}, {"Flag", true},         {"!Flag", false},
               {"N < 2", false},       {"N <= 2", true},        {"N > 1 && Go", false}, {"Go || N >= 2", true},
               {"N has High", true},   {"N has 33", true},      {"N lacks Low", true},  {"N == Move", true},
               {"X == 1.00005", true}, {"X != 1.00005", false}, {"Y < X", true},        {"End", false}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.when);
    Make(R"({ "States": { "A": { "Next": [ { "When": "Flag", "To": "Test" } ] }, "B": {},
                          "Test": { "Switch": true, "Next": [ { "When": ")" +
         c.when + R"(", "To": "B" } ] } } })");
    Set("Move", int(Move::Duck));
    Set("Flag", 1);
    Set("N", 2);
    Set("X", 1.0f);
    Step(0);
    EXPECT_EQ(State(), c.holds ? "B" : "Test");
  }
}

TEST_F(Machine, ATriggerReachesEveryLayerAndWaitsUntilItIsUsed) {
  const std::string layer = R"({ "States": { "A": { "Next": [ { "When": "Go", "To": "B" } ] }, "B": {} } })";
  Make(layer + "," + layer);
  Set("Go", 1);
  Set("Move", 1);
  Step(0.1f);
  EXPECT_EQ(State(0) + State(1), "BB");
  EXPECT_FALSE(machine->GetBoolParameter(machine->FindParameterIndex("Go")));
  EXPECT_EQ(machine->GetIntParameter(machine->FindParameterIndex("Move")), 1);
  EXPECT_THROW(Set("Missing", 1), std::exception);
}

TEST_F(Machine, AFadeSharesTheWeightAndAnAtomicOneIsNotInterrupted) {
  Make(R"({ "Any": [ { "When": "Go", "To": "C" } ], "States": {
      "A": { "Clip": "x", "Next": [ { "When": "Move == Jump", "To": "B", "Fade": 1 } ] },
      "B": { "Clip": "y", "Attributes": ["High"] }, "C": { "Clip": "z" } } })");
  ExpectPose({1, 0, 0});
  Set("Move", int(Move::Jump));
  Step(0.25f);
  ExpectPose({0.75f, 0.25f, 0});
  EXPECT_EQ(machine->GetLayerStateAttributeMask(0), 2);
  EXPECT_EQ(machine->GetLayerCurrentNormalizedTime(0), 0) << "a new state starts at its beginning";
  Set("Go", 1);
  Step(0.75f);
  ExpectPose({0, 1, 0});
  Step(0.01f);
  ExpectPose({0, 0, 1});
}

TEST_F(Machine, BlendsAlongALine) {
  Make(R"({ "States": { "A": { "X": "X", "Loop": true, "Blend": [
      { "At": [0], "Clip": "x" }, { "At": [1], "Clip": "y" }, { "At": [3], "Clip": "z" } ] } } })");
  for (auto [x, pose] : {std::pair(-5.0f, Vec3(1, 0, 0)),
                         {1, {0, 1, 0}},
                         {2, {0, 0.5f, 0.5f}},
                         {9, {0, 0, 1}},
                         {0.25f, {0.75f, 0.25f, 0}}}) {
    Set("X", x);
    Step(0);
    ExpectPose(pose);
  }
  Step(0.4375f);
  EXPECT_FLOAT_EQ(machine->GetLayerCurrentNormalizedTime(0), 0.5f) << "the lap is as long as the clips' weighted mean";
}

TEST_F(Machine, BlendsWithinTheNearestTriangle) {
  Make(R"({ "States": { "A": { "X": "X", "Y": "Y", "Areas": [[0, 1, 2], [1, 2, 3]], "Blend": [
      { "At": [0, 0], "Clip": "x" }, { "At": [1, 0], "Clip": "y" }, { "At": [0, 1], "Clip": "z" }, { "At": [1, 1], "Clip": "x" } ] } } })");
  for (auto [at, pose] : {std::pair(engine::Vec2(0.2f, 0.3f), Vec3(0.5f, 0.2f, 0.3f)),
                          {{0.9f, 0.7f}, {0.6f, 0.3f, 0.1f}},
                          {{0.25f, -4}, {0.75f, 0.25f, 0}},
                          {{-2, 3}, {0, 0, 1}}}) {
    Set("X", at.x);
    Set("Y", at.y);
    Step(0);
    ExpectPose(pose);
  }
}

TEST_F(Machine, LaterLayersCoverTheirBonesOrAddToThem) {
  Make(R"({ "States": { "A": { "Clip": "x" } } }, { "Mix": ["Arm"], "Weight": 0.5, "States": { "A": { "Clip": "y" } } },
          { "Additive": true, "States": { "A": { "Clip": "rise" } } })");
  Step(2);
  ExpectPose({0.5f, 0.5f, 0}, "Arm");
  ExpectPose({1, 1, 0});
  EXPECT_EQ(Heard(), "in start half end ");
  machine->EnableLayer(1, false);
  Step(0);
  ExpectPose({1, 0, 0}, "Arm");
}

TEST_F(Machine, VariantsAndSetsChooseTheClip) {
  Make(R"({ "Any": [ { "When": "Go", "To": "A" }, { "When": "Move", "To": "B" } ], "States": {
      "A": { "Clip": ["x", "y"], "Index": "N", "Sets": { "Other": "z" } }, "B": { "Clip": "y" } } })");
  auto enter = [&](const char* trigger, Vec3 pose) {
    Set(trigger, 1);
    Step(0);
    ExpectPose(pose);
  };
  Set("N", 7);
  enter("Go", {0, 1, 0});
  machine->CurrentAnimationSetIndex = machine->FindAnimationSetIndex("Other");
  enter("Go", {0, 0, 1});
  enter("Move", {0, 1, 0});
  AnimationClipTable table;
  const AnimationStateMachineHelper::ClipPaths own = {{"A", {"clips/x"}}};
  AnimationStateMachineHelper::PreloadAllGameStateAnimationsBySetsName(*machine, table, 1, &own);
  enter("Go", {1, 0, 0});
  EXPECT_EQ(table.size(), 2u);
}

TEST_F(Machine, EventsFireOnceALapAndExitsAlsoWhenCutShort) {
  Make(R"({ "States": {
      "A": { "Clip": "rise", "Loop": true, "Exit": ["Landed"], "Next": [ { "When": "Go", "To": "B", "Fade": 5 } ] },
      "B": { "Events": [ { "Time": 2, "Call": "Take", "With": ["@clips/z", { "keys": [ { "value": 3 } ] }, "Duck"] } ], "Exit": ["Landed"] } } })");
  EXPECT_EQ(Heard(), "in ");
  Step(0.5f);
  EXPECT_EQ(Heard(), "start ");
  Step(0.75f);
  EXPECT_EQ(Heard(), "half end start ");
  EXPECT_EQ(machine->GetFloatParameter(0), 1.25f);
  Set("Go", 1);
  Step(0.1f);
  Step(1);
  EXPECT_EQ(Heard(), "out ") << "what blends out is silent";
  Step(1.5f);
  EXPECT_EQ(Heard(), "z 3 Duck");
  model->SetActive(false);
  EXPECT_EQ(notes->landings, 2);
}

TEST_F(Machine, LoopsAndPlayRangesBoundTheTime) {
  Make(R"({ "States": { "A": { "Clip": "x", "Loop": true, "LoopRange": [0.2, 0.8] } } },
          { "States": { "A": { "Clip": "z", "PlayRange": [0.25, 0.5], "Next": [ { "When": "End", "To": "B" } ] }, "B": {} } })");
  Step(0.85f);
  EXPECT_NEAR(machine->GetLayerCurrentNormalizedTime(0), 0.25f, 1e-5f);
  EXPECT_EQ(machine->GetLayerCurrentNormalizedTime(1), 0.5f);
  Step(0);
  EXPECT_EQ(State(1), "B");
}

TEST_F(Machine, ReceiversMayStepItOrSwitchItOff) {
  Make(R"({ "States": { "A": { "Clip": "x", "Exit": ["StepAgain"], "Next": [ { "When": "Go", "To": "B" } ] },
      "B": { "Clip": "x", "Events": [ { "Time": 0.5, "Call": "SwitchOff" }, { "Time": 0.6, "Call": "Landed" } ] } } })");
  Set("Go", 1);
  Step(0.1f);
  EXPECT_EQ(machine->GetLayerCurrentNormalizedTime(0), 0.25f);
  Step(0.5f);
  EXPECT_EQ(notes->landings, 0);
  model->SetActive(true);
  Step(0);
  EXPECT_EQ(State(), "A");
}

TEST_F(Machine, JunctionsInACircleAreAnError) {
  Make(R"({ "States": { "A": { "Switch": true, "Next": [ { "When": "Flag", "To": "B" } ] },
                        "B": { "Switch": true, "Next": [ { "To": "A" } ] } } })");
  Set("Flag", 1);
  EXPECT_THAT([&] { Step(0); }, testing::ThrowsMessage<std::exception>("Infinite loop!"));
}

TEST_F(Machine, ByItselfItDoesNotFollowASuddenLongFrame) {
  Make(R"({ "States": { "A": {} } })");
  machine->UpdateTime = true;
  world.Frames(1, 0.02);
  world.Frames(1, 0.1);
  EXPECT_NEAR(machine->GetFloatParameter(0), 0.02f + 0.06f, 1e-5f);
}

TEST_F(Machine, NewStatesAndEventsTakeNoMemory) {
  Make(R"({ "Fade": 0.2, "States": { "A": { "Next": [ { "When": "Go", "To": "B" } ] },
      "B": { "Clip": "z", "Enter": ["Landed"], "Next": [ { "When": "End", "To": "C" } ] },
      "C": { "Clip": ["x", "y"], "Next": [ { "When": "End", "To": "C" } ] } } })");
  Set("Go", 1);
  StaticRandom::Next();  // makes the generator
  const int64_t before = AllocationsSoFar();
  for (int i = 0; i < 100; ++i) Step(0.1f);
  EXPECT_EQ(AllocationsSoFar(), before);
  EXPECT_EQ(State(), "C");
}

TEST_F(Machine, WhatIsWrongInContentIsNamed) {
  const std::pair<std::string, const char*> cases[] = {
      {R"("A": { "Clip": "walk" })", "there is no clip clips/walk"},
      {R"("A": { "Next": [ { "To": "Z" } ] })", "there is no state Z"},
      {R"("A": { "Next": [ { "When": "Gone", "To": "A" } ] })", "there is no parameter Gone"},
      {R"("A": { "Next": [ { "When": "Move == Fly", "To": "A" } ] })", "Fly is no value of Move"},
      {R"("A": { "Next": [ { "When": "Go", "To": "A", "Atomic": false } ] })", "A leads to itself"},
      {R"("A": { "Lop": true })", "A.Lop"},
      {R"("A": { "Enter": ["Note"] })", "calls Note with 0 arguments"},
      {R"("A": { "Enter": [ { "Call": "Note", "With": [4] } ] })", "4 is no text"},
      {R"("A": {})", "needs the clip event Landed"},
      {R"("B": {})", "needs the machine state A"}};
  for (const auto& [states, fault] : cases) {
    Read(R"({ "States": {)" + states + "} }");
    engine::CheckContent(*tree, "model.json");
    EXPECT_THAT(world.Errors(), HasSubstr(fault));
  }
  Read(R"({ "States": { "A": { "Clip": "rise", "Exit": ["Landed"] } } })");
  engine::CheckContent(*tree, "model.json");
  EXPECT_EQ(world.Errors(), "");
}

TEST_F(Machine, TheCacheUnloadsOnlyIdleClipsWithATimeout) {
  AnimationClipInfo& idle = AnimationManager::LoadFromResources("clips/x", 1.5f);
  AnimationClipInfo& used = AnimationManager::LoadFromResources("clips/y", 1.5f);
  AnimationClipInfo& kept = AnimationManager::LoadFromResources("clips/z", 0);
  EXPECT_EQ(&AnimationManager::LoadFromResources("clips/z", 1), &kept);
  for (int frame = 0; frame < 180; ++frame) {
    world.Frames();
    used.SetUsed();
    AnimationManager::UnloadTick();
  }
  EXPECT_TRUE(!idle.Clip && used.Clip && kept.Clip);
  EXPECT_TRUE(AnimationManager::LoadFromResources("clips/x", 1.5f).Clip);
}

}  // namespace
}  // namespace game
