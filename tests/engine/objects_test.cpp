// Scene objects, components, references, copies, callbacks and routines, as the game relies on them.
#include <gtest/gtest.h>

#include <thread>

#include "engine/content/resources.h"
#include "engine/objects/time.h"
#include "engine/test_world.h"

namespace engine {
namespace {

std::vector<std::string> calls;  // what happened, in order

ENUM(Mood, Calm = 2, Happy, Wild = -1)

struct Reward {
  int id = 0;
  std::vector<int> counts;
  Ref<SceneObject> icon;
  void Describe(Fields& f) { f("Id", id)("Counts", counts)("Icon", icon); }
};

class Prize : public Asset {
 public:
  void Describe(Fields& f) override { f("Worth", worth); }
  int worth = 5;
};
CLASS(Prize);

class Probe : public Component {
 public:
  void Describe(Fields& f) override {
    Component::Describe(f);
    f("Label", label)("Friend", other)("Rewards", rewards)("Mood", mood)("Prize", prize)("Buttons", buttons)("Door",
                                                                                                             door);
  }
  void StartUp() override {
    Say("start");
    if (onStart) onStart();
  }
  void OnEnable() override { Say("on"); }
  void FirstFrame() override { Say("first"); }
  void FrameTick() override {
    Say("tick");
    if (onTick) onTick();
  }
  void LateTick() override { Say("late"); }
  void OnDisable() override { Say("off"); }
  void OnDestroy() override {
    Say("end");
    if (onEnd) onEnd();
    if (other) Say("sees " + other->label);
  }
  void Say(const std::string& what) { calls.push_back(label + "." + what); }

  Routine Count(int upTo) {
    for (int i = 1; i <= upTo; ++i) {
      Say(std::to_string(i));
      co_await Seconds{0.5f};
    }
    Say("done");
  }
  Routine Outer() {
    co_await Count(1);
    Say("after");
    co_await NextFrame{};
    co_await Until([this] { return open; });
    Say("opened");
    throw std::runtime_error("stuck");
  }
  struct AtEnd {
    std::function<void()> call;
    ~AtEnd() { call(); }
  };
  Routine Guarded() {
    AtEnd more{[this] {
      for (int i = 0; i < 4; ++i) StartRoutine(Count(9));
    }};
    co_await NextFrame{};
  }
  Routine WaitsUntilOff() {
    bool asked = false;
    AtEnd freed{[&] { Say(asked ? "freed" : "freed too early"); }};
    auto off = [&] {
      Node().SetActive(false);
      return asked = true;
    };
    co_await Until(off);
    Say("went on");
  }
  Routine Borrows() {
    co_await other->Lends();
    Say("went on");
  }
  Routine Lends() {
    AtEnd back{[this] { Say("got it back from " + other->label); }};
    co_await Seconds{0.1f};
  }
  Routine ClosesItself() {
    co_await NextFrame{};
    Destroy(&Node());
  }
  Routine Closes(Ref<Probe> screen) {
    co_await screen->ClosesItself();
    co_await NextFrame{};
    Say("went on");
  }
  void Hint() { Say("hint"); }
  int Add(int a, int b) { return a + b; }
  void Greet(const std::string& name, Mood m) { Say(name + NameOf(m)); }

  std::string label = "?";
  Ref<Probe> other;
  std::vector<Reward> rewards;
  Mood mood = Mood::Calm;
  Ref<Prize> prize;
  std::vector<Ref<Probe>> buttons;
  Ref<SceneObject> door;
  bool open = false;
  std::function<void()> onStart, onTick, onEnd;
};
CLASS(Probe).Call("Hint", &Probe::Hint).Call("Add", &Probe::Add).Call("Greet", &Probe::Greet);

std::string Taken() {
  std::string all;
  for (auto& call : calls) all += (all.empty() ? "" : " ") + call;
  calls.clear();
  return all;
}

Probe& Make(const std::string& label, SceneObject* parent = nullptr) {
  SceneObject& node = NewObject(label, parent);
  Probe& probe = node.Add<Probe>();
  probe.label = label;
  return probe;
}

TEST(Hooks, ComeInTheirOrder) {
  TestWorld world;
  calls.clear();
  SceneObject original("tree");
  original.Add<Probe>().label = "a";
  SceneObject* child = new SceneObject("child");
  child->SetParent(&original, false);
  child->Add<Probe>().label = "b";
  SceneObject& tree = Instantiate(original);
  EXPECT_EQ(Taken(), "a.start b.start a.on b.on");
  world.Frames();
  EXPECT_EQ(Taken(), "a.first b.first a.tick b.tick a.late b.late");
  tree.SetActive(false);
  tree.SetActive(true);
  EXPECT_EQ(Taken(), "a.off b.off a.on b.on");
  world.Frames();
  EXPECT_EQ(Taken(), "a.tick b.tick a.late b.late");
  Destroy(&tree);
  EXPECT_EQ(Taken(), "a.off b.off a.end b.end");
  EXPECT_EQ(world.Errors(), "");
}

TEST(Hooks, StandWhatTheirOwnersDo) {
  TestWorld world;
  Probe& a = Make("a");
  Probe& b = Make("b");
  Ref<Probe> gone(&b);
  world.Frames();
  Taken();
  a.onTick = [&] {
    a.onTick = nullptr;
    Destroy(&b.Node());  // ticks later in this frame
    Make("new");         // first frame only in the next one
    Destroy(&a.Node());  // its own code runs on
  };
  world.Frames();
  EXPECT_FALSE(gone);
  EXPECT_EQ(Taken(), "a.tick b.off b.end ?.start ?.on a.off a.end");
  EXPECT_THROW(gone->Hint(), NullReference);
  world.Frames();
  EXPECT_EQ(Taken(), "new.first new.tick new.late");

  SceneObject& sleeper = NewObject("sleeper");
  sleeper.SetActive(false);
  Probe& sleeping = sleeper.Add<Probe>();
  EXPECT_EQ(Taken(), "");
  sleeping.onStart = [&] { sleeper.SetActive(false); };
  sleeper.SetActive(true);
  EXPECT_EQ(Taken(), "?.start");
  EXPECT_FALSE(sleeping.Running());
}

TEST(Hooks, LeaveOutWhoRests) {
  TestWorld world;
  Probe& a = Make("a");
  a.SetResting(true);  // before its first frame
  world.Frames(2);
  Taken();
  a.SetResting(false);
  world.Frames();
  EXPECT_EQ(Taken(), "a.tick a.late");
  a.onTick = [&] { a.SetResting(true); };
  world.Frames(2);
  EXPECT_EQ(Taken(), "a.tick a.late a.late");
  a.onTick = nullptr;
  a.Node().SetActive(false);
  a.SetResting(false);
  a.Node().SetActive(true);
  world.Frames();
  EXPECT_EQ(Taken(), "a.off a.on a.tick a.late");
}

TEST(Hooks, AnErrorEndsOnlyItsOwn) {
  TestWorld world;
  Probe& a = Make("a");
  Probe& b = Make("b");
  a.onTick = [] { throw std::runtime_error("broken"); };
  world->BeforeCanvases.Add(&a, [] { throw std::runtime_error("no row"); });
  world->BeforeCanvases.Add(&b, &Probe::Hint);
  world->AddStep(World::Step::Draw, [] { throw std::runtime_error("no picture"); });
  world->AddStep(World::Step::End, [&] { b.Say("over"); });
  Taken();
  world.Frames();
  EXPECT_EQ(Taken(), "a.first b.first a.tick b.tick a.late b.late b.hint b.over");
  const std::string errors = world.Errors();
  for (auto error : {"broken", "no row", "no picture"}) EXPECT_NE(errors.find(error), std::string::npos) << error;
}

TEST(Copies, HaveTheirOwnDataAndPointIntoThemselves) {
  TestWorld world;
  Probe& a = Make("a");
  Probe& b = Make("b", &a.Node());
  Probe& outside = Make("c");
  Prize& prize = NewAsset<Prize>();
  a.other = &b;
  b.other = &outside;
  a.prize = &prize;
  a.rewards = {{7, {1, 2}, &b.Node()}};
  a.open = true;  // not described
  a.Node().SetLocalPosition({1, 2, 3});

  Probe& copy = Instantiate(a);
  EXPECT_NE(&copy, &a);
  EXPECT_EQ(copy.Node().LocalPosition(), Vec3(1, 2, 3));
  EXPECT_EQ(copy.other.Get(), copy.Node().Child(0).Get<Probe>());
  EXPECT_EQ(copy.other->other, &outside);
  EXPECT_EQ(copy.prize, &prize);
  EXPECT_EQ(copy.rewards[0].icon, &copy.Node().Child(0));
  EXPECT_FALSE(copy.open);
  copy.rewards[0].counts[0] = 9;
  EXPECT_EQ(a.rewards[0].counts[0], 1);
}

TEST(References, AreRightWhenThreadsMakeObjectsSideBySide) {
  std::vector<std::jthread> threads;
  for (int i = 0; i < 4; ++i) {
    threads.emplace_back([] {
      for (int made = 0; made < 5000; ++made) {
        Object object;
        const Ref<Object> reference(object);
        ASSERT_EQ(reference.Get(), &object);
      }
    });
  }
}

TEST(Destroy, LetsObjectsUseOneAnotherToTheEnd) {
  TestWorld world;
  Probe& a = Make("a");
  Probe& b = Make("b", &a.Node());
  a.other = &b;
  b.other = &a;
  Taken();
  Destroy(&a.Node());
  EXPECT_EQ(Taken(), "a.off b.off a.end a.sees b b.end b.sees a");
}

TEST(Destroy, ReachesEachOnceWhateverTheOthersEnd) {
  TestWorld world;
  SceneObject& root = NewObject("root");
  Probe& a = Make("a", &root);
  Probe& b = Make("b", &root);
  Probe& c = Make("c", &root);
  Make("d", &root);
  Probe& e = Make("e");
  b.onEnd = [&] {
    Destroy(&a.Node());
    Destroy(&b);
    c.Node().SetParent(nullptr);  // lives on
    e.Node().SetParent(&root);
    root.SetActive(true);
  };
  Taken();
  Destroy(&root);
  EXPECT_EQ(Taken(), "a.off b.off c.off d.off a.end b.end c.on e.off d.end e.end");
  b.onEnd = nullptr;
  Destroy(&c);
  EXPECT_EQ(Taken(), "c.off c.end");
}

TEST(Routines, RunOverFramesAndEndWithTheirObject) {
  TestWorld world;
  Probe& a = Make("a");
  Taken();
  a.SetEnabled(false);  // routines go on while the component is off
  Taken();
  a.StartRoutine(a.Outer());
  EXPECT_EQ(Taken(), "a.1");
  world.Frames(29);
  EXPECT_EQ(Taken(), "");
  world.Frames(1);
  EXPECT_EQ(Taken(), "a.done a.after");
  Time::SetScale(0);
  a.open = true;
  world.Frames(2);
  EXPECT_EQ(Taken(), "a.opened");
  EXPECT_NE(world.Errors().find("stuck"), std::string::npos);

  Time::SetScale(1);
  RoutineHandle counting = a.StartRoutine(a.Count(9));
  a.StopRoutine(counting);
  a.StopRoutine(counting);
  a.StartRoutine(a.Count(9));
  a.Invoke(&Probe::Hint, 0.1f);
  a.Invoke("Hint", 0.2f);
  a.Node().SetActive(false);
  Taken();
  world.Run(2);
  EXPECT_EQ(Taken(), "a.hint a.hint");
  a.Invoke(&Probe::Hint, 0.1f);
  EXPECT_TRUE(a.IsInvoking(&Probe::Hint));
  a.CancelInvoke(&Probe::Hint);
  a.Invoke("Hint", 0.1f);
  a.CancelInvokes();
  world.Run(1);
  EXPECT_EQ(Taken(), "");
}

TEST(Routines, StandWhatTheirOwnCodeStopsAndStarts) {
  TestWorld world;
  Probe& a = Make("a");
  a.SetEnabled(false);
  Taken();
  RoutineHandle guarded = a.StartRoutine(a.Guarded());
  a.StopRoutine(guarded);
  EXPECT_EQ(Taken(), "a.1 a.1 a.1 a.1");
  a.StartRoutine(a.WaitsUntilOff());
  world.Frames();
  EXPECT_EQ(Taken(), "a.freed");
}

TEST(Routines, EndWithTheObjectThatTheyWaitFor) {
  TestWorld world;
  Probe& a = Make("a");
  Probe& b = Make("b");
  a.other = &b;
  b.other = &a;
  b.onEnd = [&] { b.StartRoutine(b.Count(9)); };
  struct Manager : Object {
    Routine Work() {
      co_await NextFrame{};
      calls.push_back("worked");
    }
  };
  auto manager = std::make_unique<Manager>();
  a.StartRoutine(manager->Work());
  a.StartRoutine(a.Borrows());
  for (Probe* probe : {&a, &b}) probe->SetEnabled(false);
  Taken();
  manager.reset();
  Destroy(&b);
  EXPECT_EQ(Taken(), "b.got it back from a b.end b.1 b.sees a");
  world.Run(1);
  EXPECT_EQ(Taken(), "");

  Probe& screen = Make("screen");
  a.StartRoutine(a.Closes(screen));
  world.Frames();
  Taken();
  world.Frames();
  EXPECT_EQ(Taken(), "a.went on");
}

TEST(Callbacks, KnowTheirObjectAndOperation) {
  TestWorld world;
  Probe& a = Make("a");
  Probe& b = Make("b");
  Event<> event;
  Event<>::Listener closure(&a, [&] { a.Say("closure"); });
  event.Add(&a, &Probe::Hint);
  event.Add(&b, &Probe::Hint);
  event.Add(closure);
  EXPECT_TRUE(event.Has({&a, &Probe::Hint}));
  EXPECT_FALSE(event.Has({&a, [&] { a.Say("closure"); }}));
  Taken();
  event();
  EXPECT_EQ(Taken(), "a.hint b.hint a.closure");
  event.Remove(closure);
  event.Add({&a, [&] {
               event.Remove(&b, &Probe::Hint);
               event.Add(closure);
             }});
  event();
  EXPECT_EQ(Taken(), "a.hint b.hint");  // as it was when the call began
  Destroy(&a.Node());
  Taken();
  event();
  EXPECT_EQ(Taken(), "");
  EXPECT_TRUE(event.Empty());
}

TEST(Values, KeepTheirExactType) {
  TestWorld world;
  Value record = Value::Of(Reward{3, {}, {}});
  record.As<Reward>()->id = 4;
  EXPECT_EQ(Value(record).As<Reward>()->id, 4);
  EXPECT_EQ(record.As<Prize>(), nullptr);
  EXPECT_EQ(Value(1).As<float>(), nullptr);
  EXPECT_EQ(Value(Mood::Happy).Or(Mood::Calm), Mood::Happy);
  EXPECT_EQ(Value(Mood::Happy).ToText(), "Happy");
  Probe& a = Make("a");
  Value object(&a);
  EXPECT_EQ(object.As<Component>(), &a);
  Destroy(&a.Node());
  EXPECT_TRUE(object.IsNone());
}

TEST(Operations, AreCalledByNameWithFittingArguments) {
  TestWorld world;
  Probe& a = Make("a");
  const ClassInfo& type = a.Class();
  Value sum = type.FindCall("Add", 2)->call(a, std::vector<Value>{2, 3.0f});
  EXPECT_EQ(sum.Or(0), 5);
  Taken();
  type.FindCall("Greet", 2)->call(a, std::vector<Value>{"hi", "Wild"});
  EXPECT_EQ(Taken(), "a.hiWild");
  EXPECT_EQ(type.FindCall("Greet", 1), nullptr);
  EXPECT_THROW(type.FindCall("Add", 2)->call(a, std::vector<Value>{2, 3.5f}), std::invalid_argument);
}

TEST(Places, FollowTheirParents) {
  TestWorld world;
  SceneObject& parent = NewObject("parent");
  SceneObject& child = NewObject("child", &parent);
  parent.SetLocalEuler({0, 90, 0});
  child.SetLocalPosition({0, 0, 2});
  EXPECT_NEAR(glm::distance(child.Position(), Vec3(2, 0, 0)), 0, 1e-5);  // a positive yaw turns z towards x
  parent.SetLocalPosition({0, 5, 0});
  child.SetParent(nullptr);
  EXPECT_NEAR(glm::distance(child.LocalPosition(), Vec3(2, 5, 0)), 0, 1e-5);
  EXPECT_NEAR(child.Euler().y, 90, 1e-3);
  child.SetSiblingIndex(-1000);
  EXPECT_EQ(RootObjects()[0], &child);
}

TEST(Content, BuildsTreesWithIncludes) {
  calls.clear();
  TestWorld world({{"prizes/cup.json", R"({ "class": "Prize", "Worth": 50 })"},
                   {"widgets/button.json", R"({ "parameters": { "label": "none", "extra": [] }, "name": "Button",
          "Probe": { "Label": "${label}!", "Door": "#Inner" }, "children": [ { "name": "Inner" }, "$extra" ] })"},
                   {"screens/home.json",
                    R"({ "Probe": { "Label": "home", "Friend": "#Top/Go", "Prize": "@prizes/cup", "Mood": "Happy",
            "Rewards": [ { "Id": 3, "Counts": [1, 2] } ] },
          "children": [
            { "name": "Top", "position": [0, 1, 0], "children": [
              { "include": "@widgets/button", "name": "Go", "label": "go", "active": false, "extra": [ { "name": "Star" } ] } ] },
            { "name": "Buttons", "children": [ { "Probe": { "Label": "x" } }, { "Probe": { "Prize": { "Worth": 7 } } } ] } ] })"}});
  auto* screen = Resources::Load<SceneObject>("screens/home");
  ASSERT_TRUE(screen);
  EXPECT_EQ(world.Errors(), "");
  EXPECT_EQ(Taken(), "");  // a template is not alive
  Probe& home = *Instantiate(*screen).Get<Probe>();
  EXPECT_EQ(home.Name(), "home");
  EXPECT_EQ(home.other->label, "go!");
  EXPECT_EQ(home.other->door->Path(), "home/Top/Go/Inner");
  EXPECT_FALSE(home.other->Node().ActiveSelf());
  EXPECT_TRUE(home.Node().Find("Top/Go/Star"));
  EXPECT_EQ(home.prize->worth, 50);
  EXPECT_EQ(home.mood, Mood::Happy);
  EXPECT_EQ(home.buttons.at(1)->prize->worth, 7);
  EXPECT_EQ(Resources::Load<Prize>("screens/home"), nullptr);
}

TEST(Content, AssetsTakeOverWhatTheyInclude) {
  TestWorld world(
      {{"prizes/any.json", R"({ "class": "Prize", "parameters": { "price": 3 }, "Worth": "$price" })"},
       {"prizes/dear.json",
        R"({ "class": "Prize", "include": "@prizes/any", "parameters": { "much": 50 }, "price": "$much" })"},
       {"prizes/own.json", R"({ "class": "Prize", "include": "@prizes/dear", "much": 80 })"},
       {"prizes/lost.json", R"({ "class": "Prize", "include": "@prizes/none" })"}});
  EXPECT_EQ(Resources::Load<Prize>("prizes/any")->worth, 3);
  EXPECT_EQ(Resources::Load<Prize>("prizes/dear")->worth, 50);
  Prize* own = Resources::Load<Prize>("prizes/own");
  EXPECT_EQ(own->worth, 80);
  EXPECT_EQ(own->Name(), "own");
  EXPECT_EQ(world.Errors(), "");
  EXPECT_EQ(Resources::Load<Prize>("prizes/lost"), nullptr);
  EXPECT_GT(ContentFaults(), 0);
}

TEST(Content, NamesFileLineAndReasonOfAFault) {
  TestWorld world({{"a.json",
                    "{ \"name\": \"A\",\n\"Probe\": { \"Lable\": \"x\",\n\"Mood\": \"Sad\",\n\"Prize\": "
                    "\"@cup\",\n\"Friend\": \"#B\",\n"
                    "\"Rewards\": [ { \"Id\": 1.5 } ] },\n\"Prob\": {},\n\"layr\": 1 }"},
                   {"b.json", "{ \"name\": \"A\",\n, }"}});
  auto* screen = Resources::Load<SceneObject>("a");
  EXPECT_TRUE(screen);  // the rest stands, with defaults
  EXPECT_EQ(world.Errors(),
            "a.json:2: A: Probe: Probe has no field Lable\n"
            "a.json:3: A: Probe.Mood: expected name of Mood\n"
            "a.json:4: A: Probe.Prize: there is no Prize cup\n"
            "a.json:6: A: Probe.Rewards[0].Id: expected whole number\n"
            "a.json:7: A: there is no component Prob\n"
            "a.json:8: A: a node has no member layr\n"
            "a.json:5: A: Probe.Friend: no node #B has a Probe\n");
  EXPECT_EQ(Resources::Load<SceneObject>("b"), nullptr);
  EXPECT_NE(world.Errors().find("b.json:2"), std::string::npos);
  EXPECT_EQ(ContentFaults(), 8);
}

}  // namespace
}  // namespace engine
