#include "engine/interface/image.h"
#include "engine/objects/component.h"
#include "engine/objects/time.h"

namespace game {

// Lies behind a bar's fill, on an image of its own, and shows for a moment what the bar has just lost.
class TrailingFill : public engine::Component {
 public:
  void Describe(engine::Fields& f) override {
    Component::Describe(f);
    f("Leader", leader_)("Delay", delay_);
  }

  void LateTick() override {
    engine::Image& image = *Get<engine::Image>();
    const float amount = leader_->FillAmount();
    waited_ = amount < image.FillAmount() ? waited_ + engine::Time::Delta() : 0;
    if (waited_ == 0 || waited_ >= delay_) image.SetFillAmount(amount);
  }

 private:
  engine::Ref<engine::Image> leader_;
  float delay_ = 0.3f;  // seconds
  float waited_ = 0;
};

CLASS(TrailingFill).MustBind();

}  // namespace game
