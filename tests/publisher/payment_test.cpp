// Purchases that go wrong, and the limits for minors. The shop's scenario has those that succeed.
#include "data/config/shop_tables.h"
#include "data/config/tables.h"
#include "data/items/rz_item_mgr.h"
#include "engine/text/format.h"
#include "publisher/publisher_game.h"
#include "publisher/sdk/rz_sdk_pay_manager.h"

namespace game {
namespace {

using namespace ::testing;

std::string LastOrder(PublisherGame& game) {
  const std::string launch = game.Calls("launchPay").back();  // "1 ORDER …"
  return launch.substr(2, launch.find(' ', 2) - 2);
}

int Gems() { return Main::Instance().rzItemMgr->GetCurrency(ItemType::Gems); }

TEST(Payment, WhatIsNoSuccessFreesTheShopAndGivesNothing) {
  PublisherGame game;
  game.EnterHub();
  game.Desk().AnswerAlways("launchPay", {});
  game.player.Open("RZShopState", {});
  const int gems = Gems();
  const std::pair<const char*, const char*> messages[] = {
      {"payFail", R"({"code": 7})"}, {"onPayVerifyFail", "<html>"},         {"payCancel", ""}, {"order_id", ""},
      {"paySuccess", "{"},           {"paySuccess", R"({"iap_id": "999"})"}};
  for (const auto& [method, text] : messages) {
    SCOPED_TRACE(std::string(method) + " " + text);
    game.Frames(20);  // a double click would order once
    game.player.Tap("RZShop/Pack");
    game.Message("paying", "");
    EXPECT_TRUE(Player::Find("RZShop/LoadingPage"));
    game.Message(method, text);
    EXPECT_FALSE(Player::Find("RZShop/LoadingPage"));
  }
  game.player.Fire("Buy", "999");  // it can't start
  EXPECT_FALSE(Player::Find("RZShop/LoadingPage"));
  EXPECT_EQ(Gems(), gems);
  EXPECT_EQ(game.Errors(), "");
  EXPECT_THAT(game.Calls("launchPay")[0], MatchesRegex("1 desk[0-9]{18} desk[0-9]{18} 6 CNY 1 1 1 1 1 1 0 1 60宝石"));
}

TEST(Payment, WhateverTheSdkSaysAPurchaseIsCreditedOnce) {
  PublisherGame game;
  game.EnterHub();
  game.Desk().AnswerAlways("launchPay", {});
  const std::string bare = R"({"iap_id": "1"})", named = R"({"iap_id": "1", "order_id": "A7"})";
  const int gems = Gems();
  game.Message("paySuccess", bare);  // nothing was launched
  EXPECT_EQ(Gems(), gems);

  game.Sdk().Pay("1");
  game.Message("order_id", "4711");
  game.Sdk().Pay("1");
  EXPECT_EQ(game.Calls("launchPay").size(), 1u);  // the first has no outcome yet
  for (int i = 0; i < 3; ++i) game.Message("paySuccess", bare);
  EXPECT_EQ(Gems(), gems + 60);

  game.Sdk().Pay("1");
  game.Kill();
  game.EnterHub();
  for (const std::string& text : {named, bare, named}) game.Message("onPayVerifySuccess", text);
  EXPECT_EQ(Gems(), gems + 120);

  game.Sdk().Pay("1");
  game.Message("paySuccess", R"({"iap_id": 1, "order_id": 900719925474099312})");
  game.Message("paySuccess", R"({"iap_id": "1", "order_id": "900719925474099312"})");
  EXPECT_EQ(Gems(), gems + 180);
  game.Message("paySuccess", R"({"iap_id": 1, "order_id": 900719925474099313})");  // from another device
  EXPECT_EQ(Gems(), gems + 240);
  EXPECT_EQ(game.Errors(), "");
}

TEST(Payment, ASuccessThatIsToldWithAndWithoutAnIdIsOne) {
  // p: a purchase is launched. f: the SDK says that it failed. s: a success without an id. o: one with the id that the
  // last launch had. k: the game is killed and started again. Others are ids.
  const std::pair<const char*, int> tales[] = {
      {"psA", 1},   {"psAA", 1},  {"pAs", 1},    {"pskA", 1},   {"psAB", 2},  // B was launched by another device
      {"psAkB", 2}, {"ppsB", 2},  {"ppsAsB", 2}, {"psApsB", 2}, {"pspAs", 2},  {"psoB", 2},
      {"pAoB", 2},  {"psooA", 2}, {"pfsA", 1},   {"pfAs", 1},   {"pfpsAB", 2}, {"psApfks", 1}};
  for (const auto& [tale, purchases] : tales) {
    SCOPED_TRACE(tale);
    PublisherGame game;
    game.EnterHub();
    game.Desk().AnswerAlways("launchPay", {});
    const int gems = Gems();
    for (const char event : std::string_view(tale)) {
      if (event == 'p') {
        if (game.Sdk().IsPaying()) game.Skip(31);
        game.Sdk().Pay("1");
      } else if (event == 'f') {
        game.Message("payFail", "{}");
      } else if (event == 'k') {
        game.Kill();
        game.EnterHub();
      } else {
        const std::string order = event == 'o' ? LastOrder(game) : std::string(1, event);
        const std::string id = event == 's' ? "" : R"(, "order_id": ")" + order + '"';
        game.Message("paySuccess", R"({"iap_id": "1")" + id + "}");
      }
    }
    EXPECT_EQ(Gems(), gems + 60 * purchases);
  }
}

TEST(Payment, OneOnADesktopsSheetIsPaidBesideOthersOfItsProduct) {
  PublisherGame game;
  game.EnterHub();
  game.Desk().AnswerNext("launchPay", engine::Json::Parse(R"({"sheet": {"text": "desk.purchase",
      "accept": {"label": "desk.purchase_take", "messages": [
          {"method": "paySuccess", "text": {"iap_id": "$0", "order_id": "$1"}, "after": 1}]}}})"));
  const int gems = Gems();
  game.Sdk().Pay("1");
  game.Message("paySuccess", R"({"iap_id": "1", "order_id": "A7"})");
  game.player.Tap("DeviceSheet/Accept");
  game.Message("paySuccess", R"({"iap_id": "1", "order_id": "A8"})");
  EXPECT_EQ(Gems(), gems + 120);
  game.Wait(1.5);
  EXPECT_EQ(Gems(), gems + 180);
}

TEST(Payment, OneThatFailedAndIsPaidLaterIsNotTakenForTheNext) {
  for (const bool isNextToldFirst : {true, false}) {
    SCOPED_TRACE(isNextToldFirst);
    PublisherGame game;
    game.EnterHub();
    game.Desk().AnswerAlways("launchPay", {});
    const int gems = Gems();
    const auto succeed = [&](const std::string& order) {
      game.Message("paySuccess", R"({"iap_id": "1", "order_id": ")" + order + "\"}");
    };
    game.Sdk().Pay("1");
    const std::string failed = LastOrder(game);
    game.Message("payFail", R"({"code": 7})");
    game.Sdk().Pay("1");
    if (isNextToldFirst) game.Message("paySuccess", R"({"iap_id": "1"})");
    succeed(failed);
    succeed(LastOrder(game));
    EXPECT_EQ(Gems(), gems + 120);
  }
}

TEST(Payment, AnOlderOnesSuccessDoesNotKeepACancelledOneOpen) {
  PublisherGame game;
  game.EnterHub();
  game.Desk().AnswerAlways("launchPay", {});
  game.Sdk().Pay("3");
  game.Skip(31);
  game.Sdk().Pay("1");
  game.Message("paySuccess", R"({"iap_id": "3"})");
  game.Message("payCancel", "");
  const int gems = Gems();
  game.Sdk().Pay("1");
  game.Message("paySuccess", R"({"iap_id": "1"})");
  game.Message("paySuccess", R"({"iap_id": "1", "order_id": "A7"})");
  EXPECT_EQ(Gems(), gems + 60);
}

TEST(Payment, WhatWasPaidForIsCreditedAlsoWhenNewerTablesDontSellIt) {
  PublisherGame game;
  game.EnterHub();
  game.Desk().AnswerAlways("launchPay", {});
  const int gems = Gems();
  constexpr int kWinterChest = 910099;  // an item that only the old tables had
  PayConfigMgr::List()[0].Goods.push_back({kWinterChest, 1});
  game.Sdk().Pay("1");
  engine::Json tables = ShippedTables();
  auto& packs = tables.Find("DefaultGridConfiguration")->Find("PayConfig")->Find("PayConfig")->GetItems();
  packs.erase(packs.begin());
  ASSERT_TRUE(InstallTables(tables, "test"));
  ASSERT_EQ(FindPayConfig("1"), nullptr);
  for (int i = 0; i < 2; ++i) game.Message("paySuccess", R"({"iap_id": "1", "order_id": "A8"})");
  EXPECT_EQ(Gems(), gems + 60);
  EXPECT_EQ(Main::Instance().rzItemMgr->GetItemInfo(kWinterChest).Count, 1);
}

TEST(Payment, AFailureReportsTheLimitThatWasMet) {
  PublisherGame game;
  game.EnterHub();
  struct {
    bool verified;
    int age, code;
    int limit;  // 0: none is reported
  } cases[] = {{false, 8, 1003, 1}, {false, 30, 7, 1},   {true, 8, 1003, 2}, {true, 9, 1003, 3},
               {true, 15, 1002, 3}, {true, 16, 1002, 4}, {true, 8, 7, 0}};
  for (auto& c : cases) {
    SCOPED_TRACE(engine::Format("age {0}, code {1}", c.age, c.code));
    const engine::Json result =
        engine::Json::Members{{"verification_open", true}, {"verified", c.verified}, {"age", c.age}};
    game.Message("verifyResultCallback", result.Write());
    game.log.clear();
    game.Message("payFail", R"({"code": )" + std::to_string(c.code) + "}");
    if (c.limit == 0)
      EXPECT_THAT(game.log, Not(HasSubstr("limit_recharge")));
    else
      EXPECT_THAT(game.log, HasSubstr("\"limit_recharge\":" + std::to_string(c.limit)));
  }
}

TEST(Payment, OnlyAWholeVerificationOfAVerifiedPlayerTellsHisAge) {
  PublisherGame game;
  game.Desk().AnswerAlways("isSupportPushVerify", engine::Json::Members{{"result", true}});
  game.EnterHub();
  game.Message("verifyResultCallback", R"({"verification_open": true, "verified": true, "age": 9,
      "underage_service_time": {"start_time": "20:00:00", "end_time": "21:00:00"}})");
  game.Message("remainingTimeCallback", "30");
  for (const char* text :
       {R"({"verification_open": true, "verified": false, "age": 12})", R"({"verified": true})", "?"})
    game.Message("verifyResultCallback", text);
  game.Message("remainingTimeCallback", "soon");
  EXPECT_FALSE(game.Sdk().isVerified());
  EXPECT_EQ(game.Sdk().Age(), 9);
  EXPECT_EQ(game.Sdk().end_time(), "21:00:00");
  EXPECT_EQ(game.Sdk().remainTime(), 30);
}

TEST(Payment, AnOrderOfTheGameServerIsPaidAndBooked) {
  PublisherGame game;
  game.EnterHub();
  RZSDKPayManager pay;
  pay.OnPayOrderInfoRes(R"({"code": 1, "body": {"payId": 1}})");
  pay.OnPayOrderInfoRes(R"({"code": 0, "body": {"payId": 2, "money": 25, "orderNo": "A7", "extraParams": "x"}})");
  EXPECT_THAT(game.Calls("launchPay"), ElementsAre(AllOf(StartsWith("2 A7 x 25 CNY 1 0 desk "), EndsWith(" 310宝石"))));
  pay.OnPayFinishOrderRes(
      R"({"code": 0, "body": {"completed": true, "GameItemInfo": {"3": {"Id": 3, "Count": 330}}}})");
  pay.OnPayFinishOrderRes(R"({"code": 0, "body": {"completed": false, "GameItemInfo": {"3": {"Id": 3, "Count": 1}}}})");
  EXPECT_EQ(Gems(), 330);
}

}  // namespace
}  // namespace game
