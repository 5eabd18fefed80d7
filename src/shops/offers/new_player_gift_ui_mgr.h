#pragma once
#include "engine/objects/object.h"

namespace game {

// Remembers, in the save record, whether the gift for new players has been offered.
class NewPlayerGiftUIMgr : public engine::Object {
 public:
  void Init() { SetRecord(NewPlayerInfoPanalShow()); }  // with the record loaded
  bool NewPlayerInfoPanalShow() const;
  void SetRecord(bool isShow);
};

}  // namespace game
