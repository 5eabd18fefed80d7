#include "progression/missions/dialog_item_controller.h"

#include "data/config/mission_tables.h"
#include "data/items/rz_item_mgr.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "foundation/text/localization_manager.h"

namespace game {

CLASS(DialogItemController).MustBind();

void DialogItemController::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Leftlog", Leftlog)("LeftIcon", LeftIcon)("LeftLogTxt", LeftLogTxt);
  f("Rightlog", Rightlog)("RightIcon", RightIcon)("RightLogTxt", RightLogTxt);
}

void DialogItemController::InitData(const Dialog& line) {
  const bool isLeft = line.side.empty() || line.side == "L";
  Leftlog->SetActive(isLeft);
  Rightlog->SetActive(!isLeft);
  (isLeft ? LeftIcon : RightIcon)->SetSprite(RZItemMgr::GetItemIconImageName(line.icon));
  (isLeft ? LeftLogTxt : RightLogTxt)->SetText(L10n::GetText(line.detailLink));
}

}  // namespace game
