// How values and calls reach their targets.
#include <gtest/gtest.h>

#include "engine/drawing/material.h"
#include "engine/drawing/particle_system.h"
#include "engine/interface/ui_rect.h"
#include "engine/sound/audio_source.h"
#include "sequencing/bound_members.h"
#include "sequencing/plover_animation_data_kinds.h"
#include "sequencing/plover_material_tracker.h"
#include "stage.h"

namespace sequencing {
namespace {

using engine::Color;
using engine::SceneObject;
using engine::Vec3;

// A sequence of one track that lasts a second at 10 frames, with one event over all of it.
std::string Track(const std::string& track, const std::string& event, const std::string& more = "") {
  // The event covers frames 0 to 10, so a time of 0.5 is its middle. What is given as more lands
  // behind the tracks and has to bring its own leading comma.
  return "{ \"Fps\": 10, \"Tracks\": [ { " + track + ", \"Events\": [ { \"For\": 10, " + event + " } ] } ]" + more +
         " }";
}
// An update applies the value of the time it starts from and then moves on. The first one
// therefore writes the value at 0, and the second, without time passing, is what writes the value
// at the given time.
void RunTo(PloverSequence& sequence, double seconds) {
  sequence.Play(true, false);
  sequence.CustomUpdate(seconds);
  sequence.CustomUpdate(0);
}

TEST(Values, MeetTheTargetsInEachWay) {
  struct {
    const char* event;
    // The level starts at 10 and the event is half over, so 0 to 4 gives 2. A missing end is the
    // level's own: (10 + 4) / 2 = 7. Multiplier and Offset make 2 * 2 + 1 = 5, Add 10 + 2,
    // Multiply 10 * 2, and InQuad 4 * 0.25 = 1. RelativeAdd builds on what it finds: 0 is added in
    // the first update, 2 in the second, and 2 more in the third.
    float expected[2];
  } cases[] = {
      // after 0.5 s, and again without time passing
      {R"("From": 0, "To": 4)", {2, 2}},
      {R"("To": 4)", {7, 7}},  // from its own value
      {R"("From": 4)", {7, 7}},
      {R"("From": 0, "To": 4, "Multiplier": 2, "Offset": 1)", {5, 5}},
      {R"("From": 0, "To": 4, "Blend": "Add")", {12, 12}},
      {R"("From": 0, "To": 4, "Blend": "RelativeAdd")", {12, 14}},
      {R"("From": 0, "To": 4, "Blend": "Multiply")", {20, 20}},
      {R"("From": 0, "To": 4, "Blend": "RelativeMultiply")", {0, 0}},  // nothing came out of the first step
      {R"("From": 0, "To": 4, "Ease": "InQuad")", {1, 1}},
      {R"("From": 0, "To": 4, "Repeat": 4)", {4, 4}},  // the end of a cycle holds
      {R"("From": 0, "To": 4, "Repeat": 2, "Mirror": true)", {4, 4}},
      {R"("From": 0, "To": 1, "Remap": [100, 200])", {150, 150}},
      {R"("Set": 3)", {3, 3}},
      {R"("Curves": [ { "keys": [ { "value": 2 }, { "time": 1, "value": 2 } ] } ])", {2, 2}},
      {R"("Current": true, "Curves": [ { "keys": [ { "value": 0 }, { "time": 1, "value": 4 } ] } ])", {7, 7}},
      {R"("From": { "Parameter": "Level" }, "To": 9)", {8, 8}},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(c.event);
    Stage stage(Track(R"("Member": "Dummy.Level")", c.event,
                      R"(, "Parameters": [ { "Name": "Level", "Type": "Float", "Float": 7 } ])"));
    stage.dummy.level = 10;
    RunTo(stage.sequence, 0.5);
    EXPECT_FLOAT_EQ(stage.dummy.level, c.expected[0]);
    // Of all these ways only RelativeAdd moves on when no time passes; the others must give the
    // same value again, however often they are updated.
    stage.sequence.CustomUpdate(0);
    EXPECT_FLOAT_EQ(stage.dummy.level, c.expected[1]);
    EXPECT_EQ(stage.world.Errors(), "");
  }
}

// A time within the whole duration is turned into one within a cycle, stretched to the full
// duration. With 2 seconds and 2 cycles, 0.5 is half of the first cycle and gives 1, and 1 gives
// 2, the end of the first cycle and not the start of the second. Mirrored, the second cycle runs
// back, so 2 gives 0. No repeats give 0.
TEST(Values, FoldIntoTheirCycles) {
  struct {
    double time, duration;
    int repeat;
    bool mirror;
    double result;
  } cases[] = {
      {0.5, 2, 2, false, 1},  {1, 2, 2, false, 2},  {1.5, 2, 2, false, 1},
      {2, 2, 2, false, 2},    {0, 3, 3, false, 0},  {0.5, 2, 2, true, 1},
      {1, 2, 2, true, 2},     {1.5, 2, 2, true, 1}, {2, 2, 2, true, 0},
      {0.5, 2, 1, true, 1.5}, {1, 2, 1, true, 1},   {2, 2, 1, true, 2},
      {1, 1, 1, true, 0},     {0.7, 2, 0, true, 0}, {8.0 / 30, 8.0 / 30, 7, false, 8.0 / 30},
  };
  for (auto& c : cases) {
    // Compared exactly, not nearly: at 8.0 / 30 after 7 cycles, a rounding error could tip the
    // time over into a new cycle and give almost 0 instead of the full duration.
    EXPECT_EQ(GetTimeForRepeatableMirror(c.time, c.duration, c.repeat, c.mirror), c.result)
        << c.time << " of " << c.duration << ", " << c.repeat << " times" << (c.mirror ? " mirrored" : "");
  }
}

TEST(Values, LeaveOutComponentsThatAreMasked) {
  Stage stage(Track(R"("Member": "Dummy.Tint")", R"("Set": [1, 1, 1, 1], "Only": "rb")"));
  stage.sequence.Play(true, true);
  // Only red and blue are written; green 0.2 and alpha 0.4 are the tint the dummy started with.
  EXPECT_EQ(stage.dummy.tint, (Color{1, 0.2f, 1, 0.4f}));
}

// Play with true as its second argument carries the sequence through within the call, so the value
// can be read right after it.
TEST(Values, AreDrawnAnewAtEachEntry) {
  Stage stage(Track(R"("Member": "Dummy.Level")", R"("Set": { "Between": [5, 6] })"));
  std::set<float> drawn;
  for (int i = 0; i < 5; ++i) {
    stage.sequence.Play(true, true);
    EXPECT_TRUE(stage.dummy.level >= 5 && stage.dummy.level <= 6);
    drawn.insert(stage.dummy.level);
  }
  // A value kept from the first entry would leave one member in the set. Five equal draws aside,
  // even two equal floats between 5 and 6 are very unlikely.
  EXPECT_EQ(drawn.size(), 5u);
}

TEST(Values, ComeFromOtherObjects) {
  Stage stage(
      Track(R"("Member": "SceneObject.Position", "Link": "#Goal")", R"("From": [0, 0, 0], "To": { "Linked": true })"),
      R"(, "children": [ { "name": "Goal" } ])");
  SceneObject& goal = *stage.object.Find("Goal");
  // As a child, the goal would be carried along by the very object that moves towards it, and its
  // position would shift with each update.
  goal.SetParent(nullptr);
  goal.SetPosition({4, 0, 0});
  RunTo(stage.sequence, 0.5);
  EXPECT_EQ(stage.object.Position(), Vec3(2, 0, 0));
  goal.SetPosition({8, 0, 0});  // it is followed
  // Time still stands at 0.5, so the change comes from reading the goal again: half of the way
  // from 0 to 8 is 4.
  stage.sequence.CustomUpdate(0);
  EXPECT_EQ(stage.object.Position(), Vec3(4, 0, 0));
}

TEST(Values, GoToAnOperationToo) {
  // The operation receives the same value of 2 in both rounds, from which the shine becomes 20.
  // With ThenOnly the member is skipped, and the level stays at its initial 0.
  for (bool only : {false, true}) {
    Stage stage(Track(engine::Format(R"("Member": "Dummy.Level", "Then": "Dummy.SetShine", "ThenOnly": {0})",
                                     only ? "true" : "false"),
                      R"("From": 0, "To": 4)"));
    RunTo(stage.sequence, 0.5);
    EXPECT_EQ(stage.dummy.level, only ? 0 : 2);
    EXPECT_EQ(stage.dummy.shine, 20);
  }
}

// The tangents are offsets from their ends, so the curve's points are (0, 0), (0, 4), (4, 4) and
// (4, 0). In the middle that gives x = (3 * 4 + 4) / 8 = 2 and y = (3 * 4 + 3 * 4) / 8 = 3.
TEST(Values, FollowAWay) {
  Stage bent(Track(
      R"("Member": "SceneObject.Position")",
      R"("From": [0, 0, 0], "To": [4, 0, 0], "Path": { "Bezier": true, "Turn": true, "StartTangent": [0, 4, 0], "EndTangent": [0, 4, 0] })"));
  RunTo(bent.sequence, 0.5);
  EXPECT_EQ(bent.object.Position(), Vec3(2, 3, 0));
  // Turn makes the object face along the way, which at its highest point runs straight towards x.
  // The rotation brings rounding with it, hence the tolerance.
  EXPECT_NEAR(glm::distance(bent.object.Forward(), Vec3(1, 0, 0)), 0, 1e-5);
}

// The same curve in two dimensions has to give the same middle, since positions in the interface
// take a way as well.
TEST(Values, FollowAWayInTheInterface) {
  Stage bent(
      Track(
          R"("Member": "UiRect.AnchoredPosition")",
          R"("From": [0, 0], "To": [4, 0], "Path": { "Bezier": true, "StartTangent": [0, 4], "EndTangent": [0, 4] })"),
      R"(, "UiRect": {})");
  RunTo(bent.sequence, 0.5);
  EXPECT_EQ(bent.object.Get<engine::UiRect>()->AnchoredPosition(), engine::Vec2(2, 3));
}

// Open takes a bool, and each of these options belongs to other kinds of values. The option is
// reported, not thrown, and the check looks just for the words such messages share.
TEST(Values, RefuseWhatTheirKindDoesNotTake) {
  for (const char* option : {R"("Remap": [0, 1])", R"("Only": "x")", R"("Path": {})", R"("Current": true)"}) {
    Stage stage(Track(R"("Member": "Dummy.Open")", std::string(R"("Set": true, )") + option));
    RunTo(stage.sequence, 0.5);
    EXPECT_NE(stage.world.Errors().find(" is for "), std::string::npos) << option;
  }
}

// --- actor lists ---

TEST(Actors, TakeThePlaceOfTheAuthoredTarget) {
  // A track with Actors aims at the objects in that parameter and not at the one its sequence sits
  // on. An empty list is therefore no fault, and it doesn't fall back to the stage's own dummy.
  Stage stage(Track(R"("Member": "Dummy.Level", "Actors": "Heroes")", R"("To": 4)",
                    R"(, "Parameters": [ { "Name": "Heroes", "Type": "ActorList" } ])"));
  RunTo(stage.sequence, 0.5);
  EXPECT_EQ(stage.dummy.level, 0);  // nobody is named, and so nobody moves
  stage.sequence.Stop();

  auto heroes = std::make_shared<PloverActorList>();
  std::vector<Dummy*> dummies;
  // Two different starts show that each actor keeps its own: halfway to 4, the levels 0 and 2
  // become 2 and 3.
  for (float level : {0.0f, 2.0f}) {
    dummies.push_back(&engine::NewObject("hero").Add<Dummy>());
    dummies.back()->level = level;
    heroes->push_back(&dummies.back()->Node());
  }
  stage.sequence.SetActorListParameter("Heroes", heroes);
  RunTo(stage.sequence, 0.5);
  EXPECT_EQ(dummies[0]->level, 2);  // each from its own value
  EXPECT_EQ(dummies[1]->level, 3);

  heroes->push_back(&engine::NewObject("tree"));
  // The tree has no Dummy, so the list doesn't suit the track and is refused as a whole.
  EXPECT_THROW(stage.sequence.SetActorListParameter("Heroes", heroes), std::invalid_argument);
  Destroy(&dummies[0]->Node());
  stage.sequence.CustomUpdate(0.1);  // those of before are still the targets, and a lost one does no harm
  stage.sequence.CustomUpdate(0);
  // After 0.6 seconds the second hero is at 2 + (4 - 2) * 0.6 = 3.2.
  EXPECT_FLOAT_EQ(dummies[1]->level, 3.2f);
  // The destroyed hero is entry 0 of what are now 3, and a lost object is reported with its place
  // in the list instead of being thrown.
  stage.sequence.SetActorListParameter("Heroes", heroes);
  EXPECT_NE(stage.world.Errors().find("Object 0/3 is null when setting actor list on Dummy.Level"), std::string::npos);
}

TEST(Actors, RegisterThemselves) {
  Stage stage(
      R"({ "Tracks": [ { "Member": "Dummy.Burst", "Actors": "Heroes", "Events": [ {} ] } ], "Parameters": [ { "Name": "Heroes", "Type": "ActorList" } ] })");
  SceneObject& team = engine::NewObject("team");
  // Two members ask for the list that exists and one for a parameter the sequence doesn't have,
  // which is passed over.
  for (const char* parameter : {"Heroes", "Heroes", "Foes"}) {
    SceneObject& member = engine::NewObject("member", &team);
    member.Add<Dummy>();
    member.Add<PloverAutoRegisterComponent>().m_Parameter = parameter;
  }
  stage.sequence.RegisterPloverComponents(team);
  // Registering the same team again must not enter anyone twice, or a hero would be heard bursting
  // more than once in a single play.
  stage.sequence.RegisterPloverComponents(team);
  stage.sequence.Play(true, true);
  std::string heard;
  // The separator keeps silent members visible: the last one shows as an empty entry.
  for (SceneObject* member : team.Children()) heard += member->Get<Dummy>()->heard + ";";
  EXPECT_EQ(heard, "burst;burst;;");
}

// --- parameters ---

TEST(Parameters, GateEvents) {
  // Mask is 7, so bits 0 to 2 are set. BitMaskSet wants every bit of its value: 6 passes, but 9
  // also asks for bit 3. BitMaskNotSet wants none of them, as with 24, and BitSet takes the number
  // of a bit, not a mask. Floats are equal within a small tolerance: 1.00005 matches 1.0001, which
  // is 0.00005 away, but not 1.0003.
  struct {
    const char* condition;
    bool expected;
  } cases[] = {
      {R"("Parameter": "Mask", "Is": "BitMaskSet", "Value": 6)", true},
      {R"("Parameter": "Mask", "Is": "BitMaskSet", "Value": 9)", false},
      {R"("Parameter": "Mask", "Is": "BitMaskNotSet", "Value": 24)", true},
      {R"("Parameter": "Mask", "Is": "BitSet", "Value": 2)", true},
      {R"("Parameter": "Mask", "Is": "BitSet", "Value": 31)", false},
      {R"("Parameter": "Mask", "Is": "Greater", "ValueParameter": "Other")", false},
      {R"("Parameter": "Speed", "Value": 1.0001)", true},
      {R"("Parameter": "Speed", "Value": 1.0003)", false},
      {R"("Parameter": "Speed", "Is": "NotEqual", "Value": 2)", true},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(c.condition);
    // The text goes through Format, so the braces of the JSON are doubled and {0} is where the
    // condition goes.
    Stage stage(engine::Format(
        R"({{ "Duration": 1, "Tracks": [ {{ "Member": "Dummy.Burst", "When": [ {{ {0} }} ], "Events": [ {{}} ] }} ],
        "Parameters": [ {{ "Name": "Mask", "Type": "EnumBitMask", "Int": 7 }}, {{ "Name": "Other", "Int": 8 }},
                        {{ "Name": "Speed", "Type": "Float", "Float": 1.00005 }} ] }})",
        c.condition));
    stage.sequence.Play(true, true);
    // The end is heard either way: a condition that fails silences its track, not the sequence.
    EXPECT_EQ(stage.Heard(), c.expected ? "burst end" : "end");
  }
}

TEST(Parameters, KeepEachKindInItsPlace) {
  Stage stage(R"({ "Parameters": [ { "Name": "A" }, { "Name": "B" } ] })");
  PloverSequence& s = stage.sequence;
  s.SetBoolParameter("A", true);
  // Bools are kept where the ints are, so true reads back as 1. In the same way colors and vectors
  // share a place below, while the float of B stays untouched.
  EXPECT_EQ(s.GetIntParameter(0), 1);
  s.SetColorParameter("B", {1, 2, 3, 4});
  EXPECT_EQ(s.GetVectorParameter(1), engine::Vec4(1, 2, 3, 4));
  EXPECT_EQ(s.GetFloatParameter("B"), 0);
  EXPECT_EQ(stage.world.Errors(), "");
  // An unknown name is reported and answered with a default, but an index out of range throws.
  EXPECT_EQ(s.GetColorParameter("C"), engine::kClear);
  EXPECT_NE(stage.world.Errors().find("Failed to find parameter by name C"), std::string::npos);
  EXPECT_THROW(s.SetIntParameter(2, 0), std::out_of_range);
}

TEST(Parameters, KeepTriggersSetUntilTheyAreReset) {
  Stage stage(R"({ "Parameters": [ { "Name": "Hit", "Type": "BoolTrigger" }, { "Name": "Count", "Int": 1 } ],
      "Tracks": [ { "Member": "Dummy.Burst", "When": [ { "Parameter": "Hit", "Value": 1 } ], "Events": [ {} ] } ] })");
  PloverParameter& hit = *stage.sequence.GetParameterAtIndex(0);
  hit.SetBoolTrigger();
  stage.sequence.Play(true, true);
  stage.sequence.Play(true, true);
  hit.ResetTrigger();
  stage.sequence.Play(true, true);
  // The trigger outlasts both of the first plays, since playing doesn't use it up; the third comes
  // after the reset and has nothing but its end.
  EXPECT_EQ(stage.Heard(), "burst end burst end end");

  // This is a copy, so the resets below don't touch the parameters of the sequence.
  std::vector<PloverParameter> parameters = stage.sequence.Parameters();
  parameters[0].SetBoolTrigger();
  PloverCondition condition;
  // The loop counts with the condition's own index, through a reference, so that one condition is
  // pointed at each parameter in turn.
  for (int& index = condition.m_ParameterIndex; index < 2; ++index) condition.ResetTrigger(parameters);
  EXPECT_EQ(parameters[0].m_ValueInt, 0);
  EXPECT_EQ(parameters[1].m_ValueInt, 1);  // no trigger
}

// --- the accessor table ---

TEST(Members, AreFoundByNameAndKey) {
  using Table = PropertyReflectionCompiledOutput;
  // The key is written out so that a change in how keys are made shows up here, even if names and
  // keys still agree with each other.
  EXPECT_EQ(Table::Find(engine::ClassOf<SceneObject>(), "LocalPosition")->key, 17890732708694817339u);
  const Table::Row* enabled = Table::Find(engine::ClassOf<Dummy>(), "Enabled");  // a base class's
  ASSERT_TRUE(enabled);
  // The addresses are compared: looking up by key has to lead to the very row that the name led
  // to.
  EXPECT_EQ(&Table::Get(enabled->key), enabled);
  // A member without a row gives null by name, though the class has it, whereas an unknown key
  // throws. Callers have to check the one and can't overlook the other.
  EXPECT_EQ(Table::Find(engine::ClassOf<Dummy>(), "heard"), nullptr);
  EXPECT_THROW(Table::Get(PloverUtility::InvalidHash()), std::out_of_range);
}

TEST(Members, StandMissingTargetsAndRefuseWrongOnes) {
  engine::TestWorld world;
  using Table = PropertyReflectionCompiledOutput;
  const Table::Row& rotation = *Table::Find(engine::ClassOf<SceneObject>(), "LocalRotation");
  // A property's getter comes first among the callables and its setter second. They are stored
  // without their types, so As has to be told the right one.
  auto get = rotation.callables[0].As<PloverPropertyGetter<engine::Quat>>();
  auto set = rotation.callables[1].As<PloverPropertySetter<engine::Quat>>();
  // Without a target the getter answers with all zeros, which is not the same as no rotation, and
  // the setter does nothing.
  EXPECT_EQ(get(nullptr), engine::Quat(0, 0, 0, 0));
  set(nullptr, engine::kNoRotation);
  // A target of the wrong class is noticed at the call, while a wrong value type or a method taken
  // for a setter is noticed by As, before anything is called.
  EXPECT_THROW(get(&engine::NewObject("a").Add<Dummy>()), std::bad_cast);
  EXPECT_THROW(rotation.callables[0].As<PloverPropertyGetter<Vec3>>(), std::bad_cast);
  EXPECT_THROW(Table::Find(engine::ClassOf<Dummy>(), "Say")->callables[1].As<PloverPropertySetter<float>>(),
               std::bad_cast);
}

// --- what has code of its own ---

TEST(Effects, AreDrivenWithoutTheTable) {
  Stage stage(R"({ "Fps": 10, "Tracks": [
      { "Member": "ParticleSystem.EmissionEnabled", "Events": [ { "Set": false } ] },
      { "Member": "ParticleSystem.SimulationSpeed", "Events": [ { "For": 10, "To": 0 } ] },
      { "Member": "ParticleSystem.StartColor", "Events": [ { "Set": { "Color": "#FF0000" } } ] },
      { "Member": "ShaderFloat._SequenceTest", "Events": [ { "For": 10, "From": 0, "To": 2, "Blend": "Add" } ] } ] })",
              R"(, "ParticleSystem": {})");
  // The 5 is there to be ignored: if Add took it into account, 6 would come out and not 1.
  engine::ShaderGlobals::SetFloat("_SequenceTest", 5);
  RunTo(stage.sequence, 0.5);
  const auto& particles = *stage.object.Get<engine::ParticleSystem>();
  EXPECT_FALSE(particles.emissionEnabled);
  // Nothing gives a From, so this starts from the system's own speed of 1 and is halfway to 0.
  EXPECT_EQ(particles.simulationSpeed, 0.5f);
  EXPECT_EQ(particles.startColor.color, (Color{1, 0, 0, 1}));
  EXPECT_EQ(engine::ShaderGlobals::Vector("_SequenceTest").x, 1);  // it is never read, so nothing is added to
  EXPECT_EQ(stage.world.Errors(), "");
}

// A shader value belongs to no object, yet with Actors the list decides whether it is written at
// all.
TEST(Effects, SetShaderValuesForEachActor) {
  Stage stage(Track(R"("Member": "ShaderFloat._SequenceTest", "Actors": "Heroes")", R"("From": 0, "To": 2)",
                    R"(, "Parameters": [ { "Name": "Heroes", "Type": "ActorList" } ])"));
  engine::ShaderGlobals::SetFloat("_SequenceTest", 5);
  RunTo(stage.sequence, 0.5);
  EXPECT_EQ(engine::ShaderGlobals::Vector("_SequenceTest").x, 5);  // there is none
  stage.sequence.SetActorParameter("Heroes", &stage.object);
  // Time already stands at 0.5, so an update of 0 is enough to write the 1 once there is an actor.
  stage.sequence.CustomUpdate(0);
  EXPECT_EQ(engine::ShaderGlobals::Vector("_SequenceTest").x, 1);
  EXPECT_EQ(stage.world.Errors(), "");
}

// Two events that overlap: red on frames 1 to 5, blue rising on frames 3 to 7.
constexpr const char* kTints = R"({ "Fps": 10, "Duration": 1, "Tracks": [
    { "Member": "MaterialColor._Color", "RestoreMaterial": true, "Events": [
        { "At": 1, "For": 5, "From": "#FF0000", "To": "#FF0000" }, { "At": 3, "For": 5, "From": "#0000FF", "To": "#0000FF", "Only": "b" } ] } ] })";

TEST(Materials, ComeBackWhenTheLastChangeEnds) {
  for (const char* kind : {R"(, "MeshRenderer": { "Materials": [ { "Shader": "" } ] })",
                           R"(, "UiRect": {}, "Image": { "Material": { "Shader": "" } })"}) {
    SCOPED_TRACE(kind);
    Stage stage(kTints, kind);
    // The painted component is the last in each of the two texts, so one test serves both the
    // renderer and the graphic.
    engine::Component& painted = *stage.object.Components().back();
    auto material = [&] { return PloverMaterialTracker::MaterialOf(painted, 0, true); };
    engine::Material* shared = material();
    // Green is neither of the colors the events write, so the original can be told from both.
    shared->SetColor("_Color", {0, 1, 0, 1});
    stage.sequence.Play(true, false);
    auto colorAt = [&](double seconds) {
      // Takes a time from the start and not a step, so the difference to the current time is
      // passed; the second update then writes the color for it.
      stage.sequence.CustomUpdate(seconds - stage.sequence.CurrentTime());
      stage.sequence.CustomUpdate(0);
      return material()->GetColor("_Color");
    };
    // At 10 frames a second, 0.25 is frame 2.5, with red alone. Frame 4.5 has both events, and as
    // the second writes only b, red and blue are seen together.
    EXPECT_EQ(colorAt(0.25), (Color{1, 0, 0, 1}));
    EXPECT_EQ(colorAt(0.45), (Color{1, 0, 1, 1}));
    // The events write to a copy, so others that use the shared material don't change color.
    EXPECT_EQ(shared->GetColor("_Color"), (Color{0, 1, 0, 1}));
    EXPECT_EQ(colorAt(0.65), (Color{1, 0, 1, 1}));  // one is over, the other keeps what it doesn't write
    EXPECT_EQ(colorAt(0.85), (Color{0, 1, 0, 1}));
    // Equal colors wouldn't be enough: the component has to hold the shared material itself again,
    // not a copy with the old values.
    EXPECT_EQ(material(), shared);
    EXPECT_EQ(stage.world.Errors(), "");
  }
}

TEST(Materials, MadeForAGraphicGoWithIt) {
  Stage stage(Track(R"("On": "#Badge", "Member": "MaterialFloat._Cutoff", "RestoreMaterial": true)", R"("To": 1)"),
              R"(, "children": [ { "name": "Badge", "UiRect": {}, "Image": { "Material": { "Shader": "" } } } ])");
  SceneObject& badge = *stage.object.Find("Badge");
  engine::Object& image = *badge.Components().back();
  // These are Refs because they turn false once their object is destroyed, which the last two
  // checks rely on.
  const engine::Ref<engine::Material> shared = PloverMaterialTracker::MaterialOf(image, 0, true);
  RunTo(stage.sequence, 0.5);
  const engine::Ref<engine::Material> copy = PloverMaterialTracker::MaterialOf(image, 0, true);
  EXPECT_NE(copy, shared);
  EXPECT_EQ(PloverMaterialTracker::GetOriginalMaterial(image), std::vector{shared});
  Destroy(&badge);
  // The badge went while its event was running, so there was nothing left to give the material
  // back to. Cleanup destroys the copy made for it and must leave the shared original alone.
  PloverMaterialTracker::Cleanup();
  EXPECT_FALSE(copy);
  EXPECT_TRUE(shared);
}

TEST(Materials, AreReadFromLinkedObjects) {
  Stage stage(Track(R"("Member": "MaterialFloat._Cutoff", "Link": "#Model")", R"("From": 0, "To": { "Linked": true })"),
              R"(, "MeshRenderer": { "Materials": [ { "Shader": "" } ] }, "children": [
                 { "name": "Model", "MeshRenderer": { "Materials": [ { "Shader": "" } ] } } ])");
  stage.object.Find("Model")->Get<engine::Renderer>()->SharedMaterial()->SetFloat("_Cutoff", 4);
  RunTo(stage.sequence, 0.5);
  // The 4 comes from the model's material, and halfway from 0 that makes 2 on the stage's own.
  EXPECT_EQ(stage.object.Get<engine::Renderer>()->SharedMaterial()->Float("_Cutoff"), 2);
  EXPECT_EQ(stage.world.Errors(), "");
}

TEST(Materials, OfActorsThatLeaveComeBackToo) {
  Stage stage(R"({ "Fps": 10, "Parameters": [ { "Name": "Them", "Type": "ActorList", "Actors": ["#"] } ], "Tracks": [
      { "Member": "MaterialFloat._Cutoff", "RestoreMaterial": true, "Actors": "Them", "Events": [ { "For": 5, "From": 0, "To": 1 } ] } ] })",
              R"(, "MeshRenderer": { "Materials": [ { "Shader": "" } ] })");
  // Copied before anything plays, while the renderer still has its original material, so that both
  // objects share it and can be compared with the same pointer.
  engine::SceneObject& other = Instantiate(stage.object);
  auto& first = *stage.object.Get<engine::Renderer>();
  auto& second = *other.Get<engine::Renderer>();
  engine::Material* shared = first.SharedMaterial();
  RunTo(stage.sequence, 0.2);
  EXPECT_NE(first.SharedMaterial(), shared);
  stage.sequence.SetActorParameter("Them", &other);
  // No time passes, so changing the actors is by itself enough to return the material of the one
  // that left and to give the newcomer a copy.
  stage.sequence.CustomUpdate(0);
  EXPECT_EQ(first.SharedMaterial(), shared);
  EXPECT_NE(second.SharedMaterial(), shared);
  // The event lasts 0.5 seconds and only 0.2 are over: stopping early has to return the material
  // too.
  stage.sequence.Stop();
  EXPECT_EQ(second.SharedMaterial(), shared);
  EXPECT_EQ(stage.world.Errors(), "");
}

TEST(Effects, AreHeard) {
  Stage stage(
      R"({ "Tracks": [ { "Sounds": [ { "At": 1, "Volume": 0.5, "Sound": { "class": "AudioEventData", "AudioDefinitions": [
      { "Volume": 0.5, "ClipReference": { "layers": [ { "hertz": 440, "decay": 0.2 } ] } } ] } } ] } ] })");
  stage.sequence.Play(true, false);
  // Runs the world and not just the sequence, to get past frame 1, where the sound begins.
  stage.world.Run(0.1);
  // The stage has no source of its own, so the one found here was made for the sound.
  auto* source = engine::FindComponent<engine::AudioSource>();
  ASSERT_TRUE(source);
  EXPECT_TRUE(source->IsPlaying());
  // The volumes of the event and of its definition are multiplied: 0.5 * 0.5.
  EXPECT_EQ(source->volume, 0.25f);
  EXPECT_EQ(stage.world.Errors(), "");
}

}  // namespace
}  // namespace sequencing
