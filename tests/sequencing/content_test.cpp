// What check-content says about sequences.
#include <gtest/gtest.h>

#include "stage.h"

namespace sequencing {
namespace {

// A component with one field for a single sequence and one for a list, so that needs can be put
// both to a certain field and to the sequences of the component as a whole.
class Player : public engine::Component {
 public:
  void Describe(engine::Fields& f) override {
    Component::Describe(f);
    // The content below fills these by name: m_Show from the child called so, m_Others from the
    // children of the object called so.
    f("m_Show", show)("m_Others", others);
  }
  engine::Ref<PloverSequence> show;
  std::vector<engine::Ref<PloverSequence>> others;
};
// A bare name is satisfied by one of the component's sequences, whichever it is; with a field
// before the dot, that field's sequence must have it.
CLASS(Player).Needs(engine::Bookmark, "Show", "m_Show.Hide").Needs(engine::Parameter, "Glow");

// Checks the tree as loaded, without instantiating or playing it, in a world of its own so that
// faults of one case don't reach the next. An empty result means that nothing was reported.
std::string FaultsOf(const std::string& tree) {
  engine::TestWorld world({{"a.json", tree}});
  engine::CheckContent(*engine::Resources::Load<engine::SceneObject>("a"), "a.json");
  return world.Errors();
}

TEST(SequenceContent, NamesEachFault) {
  struct {
    const char* sequence;
    // The text after the component's name, starting with the path inside it; empty where no fault
    // is expected. In the fourth case Show begins at 0 and meets Hide at 6 before any Stop or
    // Pause, and in the fifth Hide shares frame 5 with the Stop.
    const char* fault;
  } cases[] = {
      {R"("Bookmarks": [ { "Name": "Show" }, { "At": 5, "Type": "Stop" }, { "Name": "Hide", "At": 6 }, { "At": 9, "Type": "Pause" } ])",
       ""},
      {R"("Bookmarks": [ { "Name": "Show" }, { "At": 3 }, { "At": 5, "Type": "Loop" } ])", ""},
      {R"("Bookmarks": [ { "Name": "Show" }, { "Name": "End", "At": 5, "Type": "Stop" } ])", ""},
      {R"("Bookmarks": [ { "Name": "Show" }, { "Name": "Hide", "At": 6 }, { "At": 9, "Type": "Stop" } ])",
       ".Bookmarks: the stretch Show needs a bookmark of type Stop or Pause at its end"},
      {R"("Bookmarks": [ { "Name": "Show" }, { "At": 5, "Type": "Stop" }, { "Name": "Hide", "At": 5 }, { "At": 9, "Type": "Stop" } ])",
       ".Bookmarks: the stretch Hide is over at once: begin it a frame after the Stop"},
      {R"("Tracks": [ { "Member": "Dummy.Leval", "Events": [ { "To": 1 } ] } ])",
       ".Tracks[0].Events[0]: sequences can't animate Dummy.Leval"},
      {R"("Tracks": [ { "Member": "Dummy.Level", "Events": [ { "To": [1, 2] } ] } ])",
       ".Tracks[0].Events[0].To: expected number"},
      {R"("Tracks": [ { "Member": "Dummy.Say", "Events": [ {} ] } ])",
       ".Tracks[0].Events[0]: Dummy.Say takes 1 arguments"},
      {R"("Tracks": [ { "Member": "Dummy.Level", "Events": [ { "To": { "Parameter": "Size" } } ] } ])",
       ".Tracks[0].Events[0]: there is no parameter Size"},
      {R"("Tracks": [ { "Member": "ParticleSystem.Play", "Events": [ {} ] } ])",
       ".Tracks[0].Events[0]: a has no ParticleSystem"},
      {R"("Parameters": [ { "Name": "All", "Type": "ActorList" } ],
          "Tracks": [ { "Member": "ParticleSystem.SimulationSpeed", "Actors": "All", "Events": [ { "To": 0 } ] } ])",
       ".Tracks[0].Events[0]: a doesn't suit ParticleSystem.SimulationSpeed"},
      {R"("Tracks": [ { "Events": [ { "GoTo": "Show" } ] } ])", ".Tracks[0].Events[0]: there is no bookmark Show"},
      {R"("Duration": 1, "Tracks": [ { "Member": "Dummy.Burst", "Events": [ { "At": 30 } ] } ])",
       ": the timeline ends before frame 30, where something begins"},
      {R"("Tracks": [ { "Member": "PloverSequence.Play", "Events": [ { "Args": ["Show", false] } ] } ])",
       ".Tracks: a has no bookmark Show"},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(c.sequence);
    const std::string faults = FaultsOf(R"({ "Dummy": {}, "PloverSequence": { )" + std::string(c.sequence) + " } }");
    // The whole text is compared, so a second, unexpected fault fails a case just as a missing one
    // does.
    EXPECT_EQ(faults, *c.fault ? "a.json: a: PloverSequence" + std::string(c.fault) + "\n" : "");
  }
}

TEST(SequenceContent, SuppliesWhatClassesNeed) {
  const std::string good = R"({ "Player": {}, "children": [
      { "name": "m_Show", "PloverSequence": { "Bookmarks": [ { "Name": "Hide" }, { "At": 1, "Type": "Stop" } ] } },
      { "name": "m_Others", "children": [ { "PloverSequence": { "Parameters": [ { "Name": "Glow" } ],
          "Bookmarks": [ { "Name": "Show" }, { "At": 1, "Type": "Stop" } ] } } ] } ] })";
  EXPECT_EQ(FaultsOf(good), "");
  std::string bad = good;
  // Both finds hit the first occurrence, which for Hide is the bookmark of m_Show. That sequence
  // then has a Show, as the other one has, and so only Hide and Glow are missed.
  bad.replace(bad.find("Hide"), 4, "Show");
  bad.replace(bad.find("Glow"), 4, "Glue");
  EXPECT_EQ(FaultsOf(bad),
            "a.json: a: Player.m_Show: needs a sequence with the bookmark Hide\n"
            "a.json: a: Player: needs a sequence with the parameter Glow\n");
}

}  // namespace
}  // namespace sequencing
