// Hooks, routines and conditions that end, move, switch and start one another at random. The address checker sees what
// goes on in freed memory; without it a crash does. A fault is repeated by its seed alone.
#include <gtest/gtest.h>

#include <random>

#include "engine/interface/ui_rect.h"
#include "engine/test_world.h"

namespace engine {
namespace {

constexpr int kDeedsInAFrame = 30;  // some end whole trees, others make new nodes
constexpr int kDeepest = 6;         // a deed in a hook that a deed called, and so on

std::mt19937 dice;
int Roll(int sides) { return int(dice() % unsigned(sides)); }

int deedsLeft = 0, depth = 0;

class Imp : public Component {
 public:
  ~Imp() override { EXPECT_EQ(starts, ends) << "freed without an OnDestroy, or with two"; }
  void StartUp() override {
    ++starts;
    DoSomething();
  }
  void OnEnable() override { DoSomething(); }
  void FirstFrame() override { DoSomething(); }
  void FrameTick() override { DoSomething(); }
  void LateTick() override { DoSomething(); }
  void OnDisable() override { DoSomething(); }
  void OnParentChange() override { DoSomething(); }
  void OnChildrenChange() override { DoSomething(); }
  void OnDestroy() override {
    ++ends;
    DoSomething();
  }

  static Imp& MakeBelow(SceneObject* parent) {
    SceneObject& node = NewObject("", parent);
    if (Roll(2)) node.Add<UiRect>();
    Imp& made = node.Add<Imp>();
    imps.push_back(&made);
    return made;
  }
  static Imp* Any() {
    std::erase_if(imps, [](auto& imp) { return !imp; });
    return imps.empty() ? nullptr : imps[size_t(Roll(int(imps.size())))].Get();
  }

 private:
  struct Guard {
    Imp& imp;
    ~Guard() { imp.DoSomething(); }
  };
  Routine Work(int steps) {
    const Guard guard{*this};
    auto condition = [this] {
      DoSomething();
      return Roll(3) == 0;
    };
    for (; steps > 0; --steps) {
      const int next = Roll(4);
      Imp* other = Any();
      if (next == 0) co_await NextFrame{};
      if (next == 1) co_await EndOfFrame{};
      if (next == 2) co_await Until(condition);
      if (next == 3 && other) co_await other->Work(steps - 1);
      DoSomething();
    }
  }

  void DoSomething() {
    memory.assign(8, starts);
    Imp *one = Roll(3) ? Any() : this, *other = Any();
    if (!one || !other || deedsLeft <= 0 || depth >= kDeepest || Roll(4)) return;
    --deedsLeft;
    ++depth;
    SceneObject &node = one->Node(), &place = other->Node();
    switch (Roll(11)) {
      case 0:
        Destroy(&node);
        break;
      case 1:
        Destroy(one);
        break;
      case 2:
        node.SetActive(Roll(2));
        break;
      case 3:
        one->SetEnabled(Roll(2));
        break;
      case 4:
        if (!place.IsBelow(node)) node.SetParent(&place);
        break;
      case 5:
        node.SetParent(nullptr);
        break;
      case 6:
        imps.push_back(&node.Add<Imp>());
        break;
      case 7:
        MakeBelow(Roll(2) ? &place : nullptr);
        break;
      case 8:
        one->StartRoutine(other->Work(3));
        break;
      case 9:
        one->StopRoutines();
        break;
      case 10:
        node.SetSiblingIndex(Roll(3));
        break;
    }
    --depth;
  }

  static inline std::vector<Ref<Imp>> imps;
  std::vector<int> memory;
  int starts = 0, ends = 0;
};
CLASS(Imp);

TEST(Mischief, LeavesTheWorldWhole) {
  constexpr unsigned kSeeds = 200;
  for (unsigned seed = 1; seed <= kSeeds && !HasFailure(); ++seed) {
    SCOPED_TRACE(seed);
    dice.seed(seed);
    TestWorld world;
    for (int frame = 0; frame < 60; ++frame) {
      deedsLeft = kDeedsInAFrame;
      if (frame % 5 == 0) Imp::MakeBelow(nullptr);
      world.Frames();
    }
    EXPECT_EQ(world.Errors(), "");
  }
}

}  // namespace
}  // namespace engine
