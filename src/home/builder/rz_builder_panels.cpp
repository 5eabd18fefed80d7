#include "home/builder/rz_builder_panels.h"

#include <algorithm>

#include "data/assets/rz_resource_manager.h"
#include "engine/clips/clip_animation.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"

namespace game {

CLASS(RZBuilderLockInfo).MustBind();
CLASS(RZBuilderEndingController).MustBind();
CLASS(RZBuilderFinishFXController).MustBind();

namespace {

std::string InLines(std::string text) {
  std::ranges::replace(text, 'n', '\n');
  return text;
}

std::string EntryOf(const std::vector<std::string>& list, int index) {
  return index < std::ssize(list) ? list[size_t(index)] : std::string();
}

void Restart(engine::SceneObject& effect) {
  effect.SetActive(false);
  effect.SetActive(true);
}

}  // namespace

void RZBuilderLockInfo::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("LockWorldName", LockWorldName)("LockWorldDes", LockWorldDes)("UnLockWorldName", UnLockWorldName);
  f("UnLockWorldDes", UnLockWorldDes)("UnLockImg", UnLockImg)("Lock_Root", Lock_Root)("Unlock_Root", Unlock_Root);
  f("anim", anim)("WorldIcon", WorldIcon)("UnlockWorldTitle", UnlockWorldTitle);
  f("UnlockWorldDescript", UnlockWorldDescript);
}

void RZBuilderLockInfo::SetState(bool on) {
  SetLockRootState(on);
  SetUnlockRootState(on);
}

void RZBuilderLockInfo::SetLockRootState(bool on) {
  Lock_Root->SetActive(on);
  Node().SetActive(on);
}

void RZBuilderLockInfo::SetUnlockRootState(bool on) {
  Unlock_Root->SetActive(on);
  Node().SetActive(on);
}

void RZBuilderLockInfo::SetLockWorldName(const std::string& name, const std::string& lockText) {
  LockWorldName->SetText(name);
  LockWorldDes->SetText(lockText.empty() ? engine::Format("修补{0}全部建筑\n进行跑酷和建筑场景解锁", name)
                                         : InLines(lockText));
}

void RZBuilderLockInfo::SetUnLockWorldName(int worldIndex) {
  UnLockWorldName->SetText(EntryOf(UnlockWorldTitle, worldIndex));
  UnLockWorldDes->SetText(InLines(EntryOf(UnlockWorldDescript, worldIndex)));
}

void RZBuilderLockInfo::SetUnlockWorldIcon(int worldIndex) {
  UnLockImg->SetSprite(RZResourceManager::Instance().Load<engine::Sprite>(EntryOf(WorldIcon, worldIndex)));
  UnLockImg->SetNativeSize();
}

void RZBuilderLockInfo::PlayIntroSeq() { anim->PlayAlone(); }

void RZBuilderEndingController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("worldname_text", worldname_text);
}

void RZBuilderEndingController::SetNameAndState(const std::string& name, bool on) {
  worldname_text->SetText(name);
  if (on)
    Restart(Node());
  else
    Node().SetActive(false);
}

void RZBuilderFinishFXController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("FinishIntroFX", FinishIntroFX)("FinishOutroFX", FinishOutroFX);
}

void RZBuilderFinishFXController::HideALL() {
  FinishIntroFX->SetActive(false);
  FinishOutroFX->SetActive(false);
}

void RZBuilderFinishFXController::SetState(bool intro) { Restart(intro ? *FinishIntroFX : *FinishOutroFX); }

}  // namespace game
