#pragma once
// A sequence from content on an object whose members it can drive, and what it did there.
#include "engine/content/resources.h"
#include "engine/test_world.h"
#include "sequencing/plover_sequence.h"

namespace sequencing {

class Dummy : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Say(const std::string& text) { heard += (heard.empty() ? "" : " ") + text; }
  void SetShine(float value);
  void Burst() {
    Say("burst");
    if (onBurst) onBurst();
  }
  float Level() const { return level; }
  void SetLevel(float value);

  std::string heard;
  float level = 0, shine = 0;
  engine::Color tint{0.1f, 0.2f, 0.3f, 0.4f};
  bool open = false;
  bool tells = false;  // every new level
  std::function<void()> onBurst, onShine;
};

class Stage {
 public:
  explicit Stage(const std::string& sequence, const std::string& more = "")
      : world({{"stage.json", "{ \"Dummy\": {}, \"PloverSequence\": " + sequence + more + " }"}}),
        object(engine::Instantiate(*engine::Resources::Load<engine::SceneObject>("stage"))),
        sequence(*object.Get<PloverSequence>()),
        dummy(*object.Get<Dummy>()) {
    this->sequence.e_OnEndDelegate.Add(
        {&dummy, [this](PloverSequence& s) { dummy.Say(s.PausedThisFrame() ? "pause" : "end"); }});
  }
  std::string Heard() { return std::exchange(dummy.heard, {}); }

  engine::TestWorld world;
  engine::SceneObject& object;
  PloverSequence& sequence;
  Dummy& dummy;
};

}  // namespace sequencing
