/*
 * Fills the mall's cells from their rows of the goods table. When a cell is enabled, the base
 * class looks up its row and hands it to the cell's own SetData, which first checks how many goods
 * the row has and then writes texts and pictures. A count that doesn't fit is thrown as
 * invalid_argument; the base catches it, logs it and hides the cell. A tap on a box fires an
 * action with the row's id, a tap on a magatama pack starts a payment directly, and the gift bag
 * keeps a countdown running.
 */
#include "shops/mall/mall_items.h"

#include "data/config/shop_tables.h"
#include "data/items/rz_item_mgr.h"
#include "data/save/rz_time_date_mgr.h"
#include "engine/interface/button.h"
#include "engine/interface/image.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text.h"
#include "engine/text/format.h"
#include "foundation/logging/bl_log.h"
#include "foundation/text/localization_manager.h"
#include "publisher/sdk_center_manager.h"
#include "shell/actions/game_action.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

using engine::Format;

CLASS(MallItem);
CLASS(MallBoxItem).MustBind();
CLASS(MallCombinItem).MustBind();
CLASS(MallGiftBagItem).MustBind();
CLASS(MallMagatamaItem).MustBind();

namespace {

// Both bounds are inclusive. The cells read goods by fixed index, so this check has to come before
// the first access. The text becomes the message of the error that OnEnable logs.
void NeedGoods(const MallGoods& row, size_t least, size_t most, const char* otherwise) {
  if (row.goods.size() < least || row.goods.size() > most) throw std::invalid_argument(otherwise);
}

std::string Yuan(double price) { return Format("￥{0:F2}", price); }
const std::string& NameOfGoods(const ItemPair& goods) { return RZItemMgr::GetItemData(goods.at(0)).name; }

// Null for a box without a legendary prize.
const char* BestPrizeOf(int boxId) {
  switch (boxId) {
    case 910007:
      return "武器";
    case 910009:
      return "时装";
    case 910011:
      return "滑板";
    default:
      return nullptr;
  }
}

}  // namespace

void MallItem::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("GoodsId", GoodsId);
}

void MallItem::OnEnable() {
  const MallGoods* row = MallGoodsMgr::Find(GoodsId);
  if (!row) return;
  try {
    SetData(*row);
  } catch (const std::invalid_argument& error) {  // the table may have been downloaded
    BlLog::ErrorT("MallItem", error, "The goods {0} aren't offered", GoodsId);
    Node().SetActive(false);
  }
}

void MallBoxItem::Describe(engine::Fields& f) {
  MallItem::Describe(f);
  f("Name", name_)("CostText", CostText)("Tips", Tips)("Background", Background)("ItemIcon", ItemIcon);
  f("FreeIcon", FreeIcon)("Button", button_)("SpritesBG", SpritesBG);
}

void MallBoxItem::SetData(const MallGoods& row) {
  NeedGoods(row, 1, 1, "goods数量不为1，需求格式[type:count]");
  if (row.moneyPrice == 0) return Node().SetActive(false);  // nothing gives a free one yet
  name_->SetText(row.goodTitle);
  // An index outside the list, such as -1, keeps the background as it was.
  if (row.bgId >= 0 && row.bgId < int(SpritesBG.size())) Background->SetSprite(SpritesBG[size_t(row.bgId)]);
  ItemIcon->SetSprite(RZItemMgr::GetItemIconById(row.goods[0].at(0)));
  CostText->SetText(Format("{0}", row.moneyPrice));
  // Rows with a price of zero have already returned above, so what is left has a price to show.
  FreeIcon->SetActive(false);
  if (const char* prize = BestPrizeOf(row.goods[0][0]); prize)
    Tips->SetText(Format("可能产出传说<color=#F9352C>{0}</color>", prize));

  // SetData runs again whenever the cell is enabled. Without Clear the handlers would pile up, and
  // one tap would fire several Box actions.
  button_->OnClick.Clear();
  button_->OnClick.Add(this, [id = row.Id] { Main::Instance().gameStateManager->FireAction(GameAction::Box, id); });
}

void MallCombinItem::Describe(engine::Fields& f) {
  MallItem::Describe(f);
  f("Name", names_[0])("Num", counts_[0])("ItemIcon", icons_[0]);
  f("Name2", names_[1])("Num2", counts_[1])("ItemIcon2", icons_[1])("TotalPrice", TotalPrice);
}

void MallCombinItem::SetData(const MallGoods& row) {
  NeedGoods(row, 2, 2, "goods数量不为2，需求格式[type:count],[type:count]");
  for (size_t i = 0; i < row.goods.size(); ++i) {
    names_[i]->SetText(NameOfGoods(row.goods[i]));
    counts_[i]->SetText(Format("X{0}", row.goods[i].at(1)));
    icons_[i]->SetSprite(RZItemMgr::GetItemIconById(row.goods[i][0]));
  }
  TotalPrice->SetText(Yuan(row.moneyPrice));
}

void MallGiftBagItem::Describe(engine::Fields& f) {
  MallItem::Describe(f);
  f("Name", names_[0])("ItemIcon", icons_[0])("Name2", names_[1])("ItemIcon2", icons_[1]);
  f("Discount", Discount)("Price", Price)("OldPrice", OldPrice)("Time", time_);
}

void MallGiftBagItem::SetData(const MallGoods& row) {
  NeedGoods(row, 2, 2, "goods数量不为2，需求格式[type:count]");
  for (size_t i = 0; i < row.goods.size(); ++i) {
    names_[i]->SetText(Format("{0} X{1}", NameOfGoods(row.goods[i]), row.goods[i].at(1)));
    icons_[i]->SetSprite(RZItemMgr::GetItemIconById(row.goods[i][0]));
  }
  // goodOff is the part of the price that is still paid, and 折 counts in tenths: 0.85 gives 85 /
  // 10, shown as 8.5 折.
  Discount->SetText(Format("<size=48>{0}</size> 折", std::round(row.goodOff * 100) / 10));
  Price->SetText(Yuan(row.moneyPrice));
  // The old price is worked back from the reduced one: 6 at a goodOff of 0.5 shows 12. Without a
  // positive goodOff there is nothing to divide by, and both prices are the same.
  OldPrice->SetText(Yuan(row.goodOff > 0 ? row.moneyPrice / row.goodOff : row.moneyPrice));
  // A countdown from an earlier SetData may still be running with its own period; left alone, it
  // would write to the same label as the new one.
  StopRoutines();
  if (ShowTimeLeft(row.goodTime)) StartRoutine(CountDown(row.goodTime));
}

bool MallGiftBagItem::ShowTimeLeft(const std::string& period) {
  constexpr int kLimited = 30 * 86400;  // seconds; what is offered for longer needs no haste
  const int left = RZTimeDateMgr::StrTimeSurplus(period);
  // An offer that is over has a negative rest, which passes this test too, so its label stays
  // visible and says so. One with 31 days left is hidden until its rest falls to 30.
  time_->Node().SetActive(left <= kLimited);
  time_->SetText(left < 0 ? "已过期" : RZTimeDateMgr::StrTimeFormat(left));
  return left >= 0;
}

// The period is taken by value because the routine lives on after SetData returns. It waits before
// the first check, since SetData has just shown the time.
engine::Routine MallGiftBagItem::CountDown(std::string period) {
  do co_await engine::Seconds{1};
  while (ShowTimeLeft(period));
}

void MallMagatamaItem::Describe(engine::Fields& f) {
  MallItem::Describe(f);
  f("Name", name_)("AddMagaText", AddMagaText)("CostText", CostText)("ItemIcon", ItemIcon)("Button", button_);
}

void MallMagatamaItem::SetData(const MallGoods& row) {
  NeedGoods(row, 1, 2, "goods数量大于2或小于1，需求格式[type:count]或者[type:count],[type:count]");
  name_->SetText(Format("{0}{1}", row.goods[0].at(1), NameOfGoods(row.goods[0])));
  // The second of the goods, if there is one, is a bonus, and only its count is shown.
  AddMagaText->SetText(row.goods.size() == 1 ? "" : L10n::Fill("送{0}", row.goods[1].at(1)));
  ItemIcon->SetSprite(RZItemMgr::GetSignIcon(row.icon));
  CostText->SetText(Yuan(row.moneyPrice));
  button_->OnClick.Clear();
  button_->OnClick.Add(this, [id = row.payId] { SdkCenterManager::Instance().Pay(std::to_string(id)); });
}

}  // namespace game
