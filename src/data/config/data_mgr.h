#pragma once
#include "engine/objects/component.h"

namespace game {

// Loads the configuration tables, on the root's scene object: at the start what the game came with and over it what was
// downloaded, later whatever a finished download brings. In place of a downloaded document that can't be used the one
// before counts again.
class DataMgr : public engine::Component {
 public:
  engine::Delegate<void()> DownFileFinishCallBack;  // after every load that brought tables

  void StartUp() override;
  void FirstFrame() override;
  void DownFileCallback();  // the table download has ended

 private:
  bool LoadDownloaded();
};

}  // namespace game
