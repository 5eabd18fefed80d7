#pragma once
#include <array>
#include <vector>

#include "engine/objects/component.h"

namespace engine {
class Image;
}

namespace game {

// The lines that cut a bar into 5 to 8 buckets.
class DividersUiController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void ShowDividers(int bucketCount);  // none for any other count

 private:
  static constexpr int kFewestBuckets = 5;
  std::array<std::vector<engine::Ref<engine::Image>>, 4> dividers_;  // by the number of buckets
};

}  // namespace game
