#pragma once
// The menus' piece, for screens that open over the hub (@widgets/menu_music). One track plays it for all of them, so it
// goes on from one menu to the next. Other music comes first: a menu that opens over the town or a result keeps theirs.
#include "engine/objects/component.h"

namespace game {

class AbstractAudioEventData;
class AudioEventMusicController;

class MenuMusic : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void FrameTick() override;
  void OnDisable() override;

 private:
  engine::Ref<AbstractAudioEventData> Piece;
  engine::Ref<AudioEventMusicController> music_;
};

}  // namespace game
