#pragma once
#include "data/enums.h"
#include "engine/objects/delegate.h"
#include "engine/objects/object.h"

namespace game {

struct FunOpenData;
struct GameLevelInfo;

// Which of the features behind the tab bar the player has opened, by the table FunOpenData. The flags are false at each
// start, until a tab bar has worked them out.
class ViVivorOpenfunMgr : public engine::Object {
 public:
  void Init();  // with the record loaded

  // `level` is the one to play next; null when all are passed.
  static bool CheckOpen(const FunOpenData& row, const GameLevelInfo* level, int endlessRuns);
  bool UpdateFlag(const FunOpenData& row);  // answers whether the row is open now
  bool MayEnter(OpenFunType feature);       // else the player is told what opens it

  // --- The popups that announce features, one after the other. Nothing in this edition starts them. ---
  bool IsOpenFun(OpenFunType feature) const;  // it has been announced
  bool IsFinish() const;                      // all have
  void OpenPanel(engine::Delegate<void()> afterwards);
  void FireAction();  // such a popup has closed

  bool mTask = false;
  bool mFashion = false;  // the ninja screen
  bool mVorodMall = false;
  bool mSkate = false;     // the mounts
  bool mVorodZIZ = false;  // endless runs

 private:
  bool* FlagOf(OpenFunType feature);  // null for one without a tab
  void OpenFun();

  engine::Delegate<void()> mOpenPanelAction;
  bool showFunOpen = false;
};

}  // namespace game
