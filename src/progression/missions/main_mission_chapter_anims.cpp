#include "progression/missions/main_mission_chapter_anims.h"

#include "engine/objects/time.h"
#include "sequencing/bound_members.h"

namespace game {

CLASS(MainMissionChapterFinishAnim);
CLASS(MainMissionChapterChangeAnim);
CLASS(MainMissionChapterUnlockAnim);
BIND_MEMBERS(MainMissionChapterFinishAnim).Call<&MainMissionChapterFinishAnim::AnimEnd>("AnimEnd");
BIND_MEMBERS(MainMissionChapterChangeAnim)
    .Call<&MainMissionChapterChangeAnim::ShowUnlock>("ShowUnlock")
    .Call<&MainMissionChapterChangeAnim::AnimEnd>("AnimEnd");
BIND_MEMBERS(MainMissionChapterUnlockAnim)
    .Call<&MainMissionChapterUnlockAnim::ChapterFresh>("ChapterFresh")
    .Call<&MainMissionChapterUnlockAnim::AnimEnd>("AnimEnd");

void MainMissionChapterFinishAnim::AnimEnd() {
  constexpr float kWait = 3;  // seconds
  isCanNext = countDown = true;
  time = kWait;
}

void MainMissionChapterFinishAnim::FrameTick() {
  if (!countDown) return;
  time -= engine::Time::Delta();
  if (time < 0) Skip();
}

void MainMissionChapterFinishAnim::Skip() {
  ResetAnim();
  autoNext = isCanNext = true;
}

void MainMissionChapterFinishAnim::ResetAnim() {
  autoNext = isCanNext = countDown = false;
  time = 0;
}

}  // namespace game
