#pragma once
#include "engine/objects/component.h"

namespace game {

// Loads the configuration tables, on the root's scene object: at the start what the game came with and over it what was
// downloaded, later whatever a finished download brings, as soon as no price is on the screen. In place of a downloaded
// document that can't be used the one before counts again.
class DataMgr : public engine::Component {
 public:
  engine::Delegate<void()> DownFileFinishCallBack;  // after every load that brought tables
  engine::Delegate<bool()> CanLoad;                 // the current screen allows other tables; unset: always

  void StartUp() override;
  void FirstFrame() override;
  void DownFileCallback();  // the table download has ended
  void LoadWaiting();       // what a download brought while a screen didn't allow it

 private:
  bool LoadDownloaded();
  bool isWaiting_ = false;
};

}  // namespace game
