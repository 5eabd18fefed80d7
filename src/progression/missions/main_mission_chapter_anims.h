#pragma once
// What the three sequences between two chapters tell the mission screen: they call these, and the screen reads the
// flags once a frame.
#include "engine/objects/component.h"

namespace game {

// The finished chapter is praised. That ends at a tap, or by itself a while after its sequence.
class MainMissionChapterFinishAnim : public engine::Component {
 public:
  void FrameTick() override;
  void AnimEnd();
  void Skip();
  void ResetAnim();

  bool isCanNext = false;  // a tap may go on
  bool autoNext = false;   // it is over

 private:
  bool countDown = false;
  float time = 0;  // seconds left
};

// The page turns.
class MainMissionChapterChangeAnim : public engine::Component {
 public:
  void ShowUnlock() { showNewChapterLock = true; }
  void AnimEnd() { chapterChangeEnd = true; }
  void ResetAnim() { chapterChangeEnd = showNewChapterLock = false; }

  bool chapterChangeEnd = false, showNewChapterLock = false;
};

// The new chapter's lock springs open.
class MainMissionChapterUnlockAnim : public engine::Component {
 public:
  void ChapterFresh() { chapterFresh = true; }
  void AnimEnd() { unlockFinish = true; }
  void ResetAnim() { unlockFinish = chapterFresh = false; }

  bool unlockFinish = false, chapterFresh = false;
};

}  // namespace game
