/*
 * Enables the one set of lines that fits the count and disables the others; the place in dividers_
 * stands for the count, from index 0 for 5 to index 3 for 8.
 */
#include "shell/images/dividers_ui_controller.h"

#include "engine/interface/image.h"

namespace game {

CLASS(DividersUiController).MustBind();

void DividersUiController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("DividersFor5Buckets", dividers_[0])("DividersFor6Buckets", dividers_[1]);
  f("DividersFor7Buckets", dividers_[2])("DividersFor8Buckets", dividers_[3]);
}

void DividersUiController::ShowDividers(int bucketCount) {
  int buckets = kFewestBuckets;
  for (const auto& images : dividers_) {
    for (const auto& image : images) image->SetEnabled(buckets == bucketCount);
    ++buckets;
  }
}

}  // namespace game
