#include "engine/objects/scene_object.h"
#include "runner/character/add_ons/add_on_controller.h"
#include "runner/character/fc_character_controller.h"

namespace game {

// The owner that a hero's model needs, for the gallery: it puts an add-on on him and lets his locked parts pulse.
class GalleryHero : public engine::Component {
 public:
  void Describe(engine::Fields& f) override {
    Component::Describe(f);
    f.Optional("AddOn", addOn_)("LockedParts", lockedParts_);
  }
  void StartUp() override {
    FCCharacterController& model = *Get<FCCharacterController>();
    model.OnAwake();
    int owned = int(SkinPartType::COUNT) - 1;
    for (SkinPartType part : lockedParts_) owned &= ~int(part);
    if (!lockedParts_.empty()) model.LockParts(owned);
    if (!addOn_) return;
    addOn_->OnAwake();
    addOn_->Init(model.GetJointsController());
    addOn_->EnableAddOns(true);
  }
  void FrameTick() override { Get<FCCharacterController>()->AnimateLockedSkinParts(); }

 private:
  engine::Ref<AddOnController> addOn_;
  std::vector<SkinPartType> lockedParts_;
};
CLASS(GalleryHero);

}  // namespace game
