#pragma once
#include "engine/objects/component.h"

namespace engine {
class RawImage;
class Texture;
}  // namespace engine
namespace sequencing {
class PloverSequence;
}

namespace game {

class GameActionButton;

// A banner that tells of an update and closes by itself. Whoever opens it ticks it.
class UpdateBannerController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;

  void ShowUI(engine::Texture& texture);
  void OnUpdate();
  void SkipToEnd();
  void OnClick() { SkipToEnd(); }  // of the two buttons
  void OnCloseClick() { SkipToEnd(); }
  void CloseDialog();  // at the end of the closing sequence
  bool IsOpen() const { return IsBannerOpen; }

  engine::Ref<engine::RawImage> Image;
  engine::Ref<GameActionButton> CloseButton, BannerButton;
  engine::Ref<sequencing::PloverSequence> BannerSequence;
  float AutoCloseTime = 0;  // seconds left
  bool IsBannerOpen = false;
};

}  // namespace game
