// A scene from content lives for many frames: copies come and go, routines and delayed calls with them, and nothing is
// left.
#include <gtest/gtest.h>

#include "engine/content/resources.h"
#include "engine/geometry/random.h"
#include "engine/objects/routine.h"
#include "engine/test_world.h"

namespace engine {
namespace {

class Visitor : public Component {
 public:
  void Describe(Fields& f) override {
    Component::Describe(f);
    f("Host", host)("Names", names);
  }
  void OnEnable() override {
    ++alive;
    StartRoutine(Walk(Random::Shared().Range(2, 40)));
    Invoke(&Visitor::Wave, 0.1f);
  }
  void OnDisable() override { --alive; }
  Routine Walk(int steps) {
    for (int i = 0; i < steps; ++i) {
      Node().SetLocalPosition({0, 0, float(i)});
      co_await NextFrame{};
    }
    co_await Seconds{0.05f};
    if (steps % 3 == 0)
      Destroy(&Node());  // from within its own routine
    else
      Node().SetActive(false);
  }
  void Wave() { ++waves; }
  Ref<SceneObject> host;
  std::vector<std::string> names;
  static inline int alive = 0, waves = 0;
};
CLASS(Visitor);

TEST(LongRun, LeavesNothingBehind) {
  TestWorld world(
      {{"visitors.json",
        R"({ "name": "House", "children": [ { "name": "Guest", "Visitor": { "Host": "#House", "Names": ["a", "b"] },
      "children": [ { "name": "Bag", "Visitor": {} } ] } ] })"}});
  auto& house = *Resources::Load<SceneObject>("visitors");
  std::vector<Ref<SceneObject>> guests;
  for (int frame = 0; frame < 100000; ++frame) {
    if (frame % 10 == 0) guests.push_back(&Instantiate(house.Child(0)));
    if (guests.size() > 20) {
      Destroy(guests.front());  // gone already, resting or in the middle of its walk
      guests.erase(guests.begin());
    }
    world.Frames();
  }
  EXPECT_GT(Visitor::waves, 10000);
  for (auto& guest : guests) Destroy(guest);
  world.Frames();
  EXPECT_EQ(Visitor::alive, 0);
  EXPECT_TRUE(RootObjects().empty());
  EXPECT_EQ(world.Errors(), "");
}

}  // namespace
}  // namespace engine
