// A whole screen moved by sequences from content, drawn.
#include "engine/content/resources.h"
#include "engine/drawing/camera.h"
#include "engine/drawing/drawing_world.h"
#include "engine/drawing/particle_system.h"
#include "engine/interface/canvas.h"
#include "engine/interface/ui_rect.h"
#include "stage.h"

namespace sequencing {
namespace {

using engine::SceneObject;

// The panel slides in, its badge pulses and sparks fly on their frame; it calls out what happens when.
constexpr const char* kScreen = R"({ "Canvas": {}, "CanvasScaler": { "ReferenceResolution": [540, 960] }, "children": [
    { "Camera": {} },
    { "name": "Panel", "UiRect": { "Size": [400, 500] }, "CanvasGroup": {}, "Image": { "Color": "#FFF4DC" }, "children": [
        { "name": "Badge", "UiRect": { "AnchorMin": [1, 1], "AnchorMax": [1, 1], "Size": [90, 90] }, "Image": { "Color": "#C8264F" } } ] },
    { "name": "Slide", "include": "@sequences/slide", "target": "#Panel" },
    { "name": "Pulse", "include": "@sequences/pulse", "target": "#Badge" },
    { "name": "Calls", "Dummy": {}, "ParticleSystem": { "PlayOnStart": false, "Loop": false, "Duration": 0.2, "Lifetime": [0.3, 0.3] }, "PloverSequence": { "Fps": 50,
        "Bookmarks": [ { "Name": "Show" }, { "At": 30 }, { "At": 50, "Type": "Loop" }, { "Name": "Hide", "At": 51 }, { "At": 60, "Type": "Stop" } ],
        "Tracks": [
          { "Member": "Dummy.Say", "Events": [ { "Args": ["show"] }, { "At": 9, "Args": ["sparks"] }, { "At": 51, "Args": ["hide"] } ] },
          { "Member": "ParticleSystem.Play", "Events": [ { "At": 9 } ] } ] } } ] })";

struct Result {
  std::string heard;  // first what was called, then the slide's ends
  engine::Bitmap shown, hidden;
};

// Plays the whole screen once in a fresh world, showing and then hiding it, so that runs at
// different frame rates can be compared by what was heard and drawn.
Result Perform(int framesPerSecond) {
  // The picture is half the reference resolution of 540 by 960, so the panel of 400 by 500 is
  // drawn 200 by 250 around the centre at 135, 240.
  engine::DrawingWorld world({{"screen.json", kScreen}}, {.size = {270, 480}, .samples = 0});
  // The includes of the screen are looked up in the world's own folder, so the copy has to be
  // there before the screen is loaded.
  std::filesystem::copy("content/sequences", world.Folder() + "/content/sequences");
  world->AddStep(engine::World::Step::Draw, engine::DrawScene);
  SceneObject& screen = Instantiate(*engine::Resources::Load<SceneObject>("screen"));
  auto sequence = [&](const char* name) { return screen.Find(name)->Get<PloverSequence>(); };
  Dummy& calls = *screen.Find("Calls")->Get<Dummy>();
  auto& sparks = *screen.Find("Calls")->Get<engine::ParticleSystem>();
  bool sparksFlew = false;
  std::string ends;
  // The ends are gathered apart from the calls, so the comparison doesn't depend on which sequence
  // is updated first.
  sequence("Slide")->e_OnEndDelegate.Add({&calls, [&](PloverSequence&) { ends += " slid"; }});
  auto play = [&](const char* bookmark) {
    sequence("Calls")->Play(bookmark, false);
    sequence("Slide")->Play(bookmark, false);
    // Two seconds are 100 frames of Calls, well past its Loop at 50. The loop goes back to the
    // bookmark at 30, behind the events at 0 and 9, and so each is heard once.
    for (int i = 0; i < framesPerSecond * 2; ++i) {
      world.Frames(1, 1.0 / framesPerSecond);
      // Sparks live 0.3 seconds and are gone when the two seconds are over, so each frame is
      // looked at.
      sparksFlew |= sparks.ParticleCount() > 0;
    }
  };

  Result result;
  play("Show");
  EXPECT_TRUE(sparksFlew);
  // The pulse would be caught at another phase at each frame rate; jumping to its Stop makes the
  // pictures comparable, and the frame after it draws that.
  sequence("Pulse")->Play("Stop", true);
  world.Frames(1);
  result.shown = engine::Screen::Instance().Picture();
  play("Hide");
  result.hidden = engine::Screen::Instance().Picture();
  result.heard = calls.heard + ends;
  EXPECT_EQ(world.Errors(), "");
  return result;
}

TEST(Panel, ComesAndGoesAlikeAtAnyFrameRate) {
  // At 17 frames per second a step covers almost three frames of Calls, so its events fall between
  // steps; at 60 some steps reach no new frame.
  const Result slow = Perform(17), fast = Perform(60);
  EXPECT_EQ(slow.heard, "show sparks hide slid slid");
  EXPECT_EQ(fast.heard, slow.heard);
  EXPECT_EQ(fast.shown.pixels, slow.shown.pixels);
  EXPECT_EQ(fast.hidden.pixels, slow.hidden.pixels);
  EXPECT_EQ(engine::HexAt(fast.shown, 135, 240), "FFF4DC");
  EXPECT_NE(engine::HexAt(fast.hidden, 135, 240), "FFF4DC");
}

TEST(SharedSequences, AreInOrder) {
  engine::TestWorld world;
  std::filesystem::copy("content/sequences", world.Folder() + "/content/sequences");
  const std::vector<std::string> paths = engine::Resources::List("sequences");
  // Guards against a listing that comes back empty, with which the loop would check nothing and
  // pass.
  EXPECT_GE(paths.size(), 5u);
  for (const std::string& path : paths) engine::CheckContent(*engine::Resources::Load<SceneObject>(path), path);
  EXPECT_EQ(world.Errors(), "");
}

}  // namespace
}  // namespace sequencing
