#pragma once
// A sound as an asset: a recording (.wav, .ogg) or a recipe (.json). Loading a short one begins to make it when
// somebody listens, so load what a run needs before the run. A piece of music takes 5 to 14 MB, and a third of a second
// of another thread: whoever plays it soon prepares it.
#include <memory>

#include "engine/content/resources.h"
#include "engine/sound/recipe.h"

namespace engine {

class AudioClip : public Asset {
 public:
  void Describe(Fields&) override;
  void OnLoad() override;
  void Unload() override { sound_.reset(); }  // whoever plays it keeps it until the end

  const std::shared_ptr<const Samples>& Sound() const;  // silence when it can't be made
  void Prepare() const;                                 // begins to make it when somebody listens
  float Length() const { return float(Sound()->Seconds()); }

  Recipe recipe;
  std::string file;  // the recording, when it is one

 private:
  mutable std::shared_ptr<const Samples> sound_;
};

}  // namespace engine
