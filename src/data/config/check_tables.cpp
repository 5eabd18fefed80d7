// What rows say of one another: ids that must exist, lists that must belong together.
#include <map>
#include <set>

#include "data/assets/rz_resouces_path.h"
#include "data/config/item_tables.h"
#include "data/config/mission_tables.h"
#include "data/config/run_tables.h"
#include "data/config/shop_tables.h"
#include "data/config/tables.h"
#include "data/config/text_tables.h"
#include "engine/content/resources.h"
#include "engine/content/template_reader.h"
#include "engine/drawing/mesh.h"
#include "engine/interface/sprite.h"
#include "foundation/text/localization_manager.h"

namespace game {

namespace {

class TableCheck {
 public:
  explicit TableCheck(std::string source) : source_(std::move(source)) {}

  TableFaults Run() {
    Filled();
    Items();
    Skins();
    if (IsShipped()) FirstSkinPurchase();
    Weapons();
    Missions();
    Dialogs();
    Guide();
    Levels();
    Lotteries();
    Shops();
    Numbers();
    return faults_;
  }

 private:
  // Only our own tables answer for what the game goes on without: a picture, a text, a first event.
  bool IsShipped() const { return source_ == kShippedTables; }

  void Fault(const char* table, int row, const std::string& reason) {
    faults_.faulty.insert(table);
    if (IsShipped())
      engine::ReportContent(source_ + "/" + table + ".json", LineOf(table, row), "Id " + std::to_string(row), reason);
    else
      engine::ReportContent(source_, 0, std::string(table) + ", Id " + std::to_string(row), reason);
  }
  static int LineOf(const char* table, int id) {
    const engine::Json* rows = engine::ContentDocument(std::string(kShippedTables) + "/" + table);
    if (!rows) return 0;
    for (const engine::Json& row : rows->GetItems())
      if (row["Id"].AsInteger() == id) return row.Line();
    return 0;
  }
  // A box opens and a skin is put on as soon as he has it, also one that newer tables no longer list.
  void Item(const char* table, int row, int id) {
    const GameItemsData* item = GameItemsDataMgr::Find(id);
    if (!item) return Fault(table, row, "there is no item " + std::to_string(id));
    if (item->type == ItemType::Box) Has<GameGift>(table, row, "GameGift", id);
    if (item->type == ItemType::Clothes) Has<skin_config>(table, row, "skin_config", id);
  }
  void Pair(const char* table, int row, const ItemPair& pair) {
    if (pair.size() != 2) return Fault(table, row, "expected [item, count]");
    Item(table, row, pair[0]);
    const int least = IsShipped() ? 1 : 0;  // a download may give a thing away, or reward nothing
    if (pair[1] < least) Fault(table, row, "a count must be " + std::to_string(least) + " or more");
  }
  void Pairs(const char* table, int row, const ItemPairs& pairs) {
    for (const ItemPair& pair : pairs) Pair(table, row, pair);
  }
  // No chest opens over a run. It would wait for another one, and be lost with the app.
  void PairsInRun(const char* table, int row, const ItemPairs& pairs) {
    Pairs(table, row, pairs);
    for (const ItemPair& pair : pairs) {
      const GameItemsData* item = pair.empty() ? nullptr : GameItemsDataMgr::Find(pair[0]);
      if (IsShipped() && item && item->type == ItemType::Box) Fault(table, row, "a run can't give a box");
    }
  }
  // What a chest may pay: all that the player can use in the rooms that the hub leads to. A box answers for itself.
  static bool IsOfUse(const GameItemsData& item) {
    constexpr int kOfferedSkills = 1;  // the group from which a run's start draws
    const skin_config* skin = skin_configMgr::Find(item.Id);
    switch (item.type) {
      case ItemType::Gold:
      case ItemType::Gems:
      case ItemType::Token:
      case ItemType::Box:
        return true;
      case ItemType::Sign:
        for (const SkillData& skill : SkillDataMgr::List())
          if (skill.ItemId == item.Id && skill.diff == kOfferedSkills) return true;
        return false;
      case ItemType::Clothes:  // others are promised elsewhere; and the guide's suit must be there to buy
        return skin && skin->priceNum > 0 && skin->suitId != kGuideSuit;
      default:
        return false;
    }
  }
  void OfUse(const char* table, int row, int itemId) {
    const GameItemsData* item = GameItemsDataMgr::Find(itemId);
    if (IsShipped() && item && !IsOfUse(*item))
      Fault(table, row, "the player has no use for item " + std::to_string(itemId));
  }
  void OfUse(const char* table, int row, const ItemPairs& rewards) {
    for (const ItemPair& reward : rewards)
      if (!reward.empty()) OfUse(table, row, reward[0]);
  }
  template <class Row>
  void Has(const char* table, int row, const char* other, int id) {
    if (Table<Row>::Find(id)) return;
    Fault(table, row, std::string(other) + " has no row " + std::to_string(id));
    faults_.lacking.insert(other);
  }
  template <class Row>
  void Known(const char* table, int row, const char* other, int id) {  // 0 is none
    if (id != 0) Has<Row>(table, row, other, id);
  }
  void Talk(const char* table, int row, int line) {  // one that is missing ends the talk
    if (IsShipped()) Known<Dialog>(table, row, "Dialog", line);
  }

  void Picture(const char* table, int row, const char* module, const std::string& name) {
    if (!IsShipped()) return;
    auto* atlas = engine::Resources::Load<engine::SpriteAtlas>("Atlases/" + std::string(module));
    if (!atlas || !atlas->Find(name)) Fault(table, row, "there is no sprite " + std::string(module) + "/" + name);
  }
  void Icon(const char* table, int row, const std::string& name) { Picture(table, row, "Icon/ItemIcon", name); }
  void Text(const char* table, int row, const std::string& key) {
    if (IsShipped() && !L10n::LocalizationManagerInstance().Find(key)) Fault(table, row, "there is no text " + key);
  }

  // All that is used without a question, whatever the player has done: a table's first row, one by its id, and what a
  // list in each row begins with. A new use of that kind gets its line here.
  void Filled() {
    const std::pair<const char*, bool> tables[] = {{"MissionChapter", MissionChapterMgr::List().empty()},
                                                   {"MainGuideData", MainGuideDataMgr::List().empty()},
                                                   {"VorodLevel", VorodLevelMgr::List().empty()},
                                                   {"GameWorldData", GameWorldDataMgr::List().empty()}};
    for (const auto& [table, isEmpty] : tables)
      if (isEmpty) Fault(table, 0, "there must be a row");
    if (IsShipped()) NeededRow<SpecialEventMission>("SpecialEventMission", 1001);  // everyone's first event
    NeededRow<PortalConfiguration>("PortalConfiguration", 1);
    NeededRow<SpecialConfiguration>("SpecialConfiguration", 1);
    NeededRow<CheckpointConfiguration>("CheckpointConfiguration", 1);
    NeededRow<BossConfiguration>("BossConfiguration", 1);
    NeededRow<GagdetConfiguration>("GagdetConfiguration", 1);
    for (int draw : {1, 2}) NeededRow<ZIZShopData>("ZIZShopData", draw);
    for (const MainGuideData& step : MainGuideDataMgr::List()) {
      if (step.Branch.empty()) Fault("MainGuideData", step.Id, "it needs a Branch");
      if (step.Branch.size() > 1 && step.NeedReplay.empty())
        Fault("MainGuideData", step.Id, "a step of several branches needs NeedReplay");
    }
    for (const SignInData& day : SignInDataMgr::List())
      if (day.award.empty()) Fault("SignInData", day.Id, "a day needs its award");
  }
  template <class Row>
  void NeededRow(const char* table, int id) {
    if (!Table<Row>::Find(id)) Fault(table, id, "the game needs this row");
  }

  static bool CanBeHeld(const GameItemsData& item) { return item.num > 0 || item.num == -1; }

  void Items() {
    for (const QualityConfig& quality : QualityConfigMgr::List()) {
      for (const std::string& frame :
           {quality.itemFrame, quality.weaponFrame, quality.fashionFrame, quality.fragmentsFrame, quality.rideFrame}) {
        Picture("QualityConfig", quality.Id, RZResoucesPath::GetFrameSpritePath(), frame);
      }
    }
    for (const GameItemsData& item : GameItemsDataMgr::List()) {
      const char* icons = RZResoucesPath::GetItemIconSpritePath(item.type);
      Picture("GameItemsData", item.Id, icons, item.icon);
      Picture("GameItemsData", item.Id, icons, item.iconLarge);
      if (IsShipped() && !QualityConfigMgr::Find(item.quality))
        Fault("GameItemsData", item.Id, "there is no such quality");
      if ((IsShipped() || item.type <= ItemType::Gems) && !CanBeHeld(item))  // newer tables may withdraw all but money
        Fault("GameItemsData", item.Id, "with that \"num\" nobody can have it; -1 is any number");
      if (!item.composeitem.empty()) Pair("GameItemsData", item.Id, item.composeitem);
      if (item.type == ItemType::Box) Has<GameGift>("GameItemsData", item.Id, "GameGift", item.Id);
    }
    for (int currency : {0, 1, 2, 3, 4, 17}) {
      const GameItemsData* item = GameItemsDataMgr::Find(currency);
      if (!item || int(item->type) != currency) Fault("GameItemsData", currency, "must be the currency of that type");
    }
    Item("GameItemsData", kTicketItem, kTicketItem);
    for (const RoleInitial& start : RoleInitialMgr::List()) {
      if (start.type > ItemType::Exp) Item("RoleInitial", start.Id, start.itemId);
    }
    for (const equip_config& gear : equip_configMgr::List()) Item("equip_config", gear.Id, gear.Id);
    for (const equip_synthesis& make : equip_synthesisMgr::List()) {
      Known<equip_config>("equip_synthesis", make.Id, "equip_config", make.Id);
      Known<equip_config>("equip_synthesis", make.Id, "equip_config", make.id2);
    }
    for (const ItemPro& change : ItemProMgr::List()) {
      Pair("ItemPro", change.Id, {change.Id, 1});
      Item("ItemPro", change.Id, change.objId);
      if (IsShipped() && change.objId != int(ItemType::Token))
        Fault("ItemPro", change.Id, "the price must be magatama");
    }
  }

  static bool IsGiven(int skinId) {
    for (const RoleInitial& start : RoleInitialMgr::List())
      if (start.itemId == skinId) return true;
    for (const MissionChapter& chapter : MissionChapterMgr::List())
      for (const ItemPair& reward : chapter.rewardNum)
        if (!reward.empty() && reward[0] == skinId) return true;
    for (const SpecialEventReward& reward : SpecialEventRewardMgr::List())
      if (reward.RewardId == skinId) return true;
    return false;
  }

  void Skins() {
    for (const skin_config& skin : skin_configMgr::List()) {
      if (skin.Id != skin.itemId) Fault("skin_config", skin.Id, "itemId must be the same number");
      const GameItemsData* item = GameItemsDataMgr::Find(skin.Id);
      if (!item || item->type != ItemType::Clothes || item->model.empty())
        Fault("skin_config", skin.Id, "needs clothes with a model");
      Item("skin_config", skin.Id, skin.priceType);
      if (IsShipped()) Known<weapon_config>("skin_config", skin.Id, "weapon_config", skin.Id);
      const skinSuit_config* suit = skinSuit_configMgr::Find(skin.suitId);
      if (!suit || std::find(suit->skins.begin(), suit->skins.end(), skin.Id) == suit->skins.end()) {
        Fault("skin_config", skin.Id, "its suit doesn't list it");
      }
      if (IsShipped() && skin.priceNum <= 0 && !IsGiven(skin.Id))
        Fault("skin_config", skin.Id, "needs a price, unless a chapter or the special event gives it");
    }
    const RoleInitial* first = RoleInitialMgr::Find(4);
    if (!first || !skin_configMgr::Find(first->itemId)) Fault("RoleInitial", 4, "must name the first skin");
  }

  // Until the player has bought this skin he can select no other. If he couldn't buy it, he would never buy any.
  void FirstSkinPurchase() {
    const int id = DefaultConfigMgr::Get().SkinFirstUnlock;
    const skin_config* skin = skin_configMgr::Find(id);
    const skinSuit_config* suit = skinSuit_configMgr::Find(kGuideSuit);
    if (!skin || !suit || suit->skins.empty() || suit->skins[0] != id)
      return Fault("DefaultConfig", 0, "SkinFirstUnlock must be the first skin of suit 1007");
    if (skin->priceType == int(ItemType::Gold))
      Fault("skin_config", id, "the first purchase can't cost gold: what is missing is given at every visit");

    const auto noGift = [&](const char* table, int row, int item) {
      if (item == id) Fault(table, row, "the skin of the first purchase must not be given away");
    };
    const auto noGifts = [&](const char* table, int row, const ItemPairs& rewards) {
      for (const ItemPair& reward : rewards)
        if (!reward.empty()) noGift(table, row, reward[0]);
    };
    for (const RoleInitial& row : RoleInitialMgr::List()) noGift("RoleInitial", row.Id, row.itemId);
    for (const GameCage& row : GameCageMgr::List()) noGift("GameCage", row.Id, row.itemId);
    for (const auto& row : SpecialEventRewardMgr::List()) noGift("SpecialEventReward", row.Id, row.RewardId);
    for (const GameGift& row : GameGiftMgr::List()) noGifts("GameGift", row.Id, row.rewards);
    for (const MissionChapter& row : MissionChapterMgr::List()) noGifts("MissionChapter", row.Id, row.rewardNum);
    for (const GameLevelData& row : GameLevelDataMgr::List()) noGifts("GameLevelData", row.Id, row.firstReward);
    for (const PayConfig& row : PayConfigMgr::List()) noGifts("PayConfig", row.Id, row.Goods);
    for (const SignInData& row : SignInDataMgr::List()) noGifts("SignInData", row.Id, row.award);
    for (const GameRank& row : GameRankMgr::List()) noGifts("GameRank", row.Id, row.Rewards);
    for (const auto& row : ZIZShopRewardDataMgr::List()) noGifts("ZIZShopRewardData", row.Id, row.Rewards);
  }

  void Weapons() {
    for (const weapon_config& weapon : weapon_configMgr::List()) {
      const GameItemsData* item = GameItemsDataMgr::Find(weapon.Id);
      if (item && item->type == ItemType::Clothes) continue;  // a skin's row only names the effects of its blows
      if (!item || item->type != ItemType::Weapon) Fault("weapon_config", weapon.Id, "there is no such weapon");
      for (auto* place : {&weapon.coordinate, &weapon.angle, &weapon.coordinateUI, &weapon.angleUI}) {
        if (place->size() != 3) Fault("weapon_config", weapon.Id, "places and angles are three numbers");
      }
      int level = 0;
      for (const weapon_upgrade& step : weapon_upgradeMgr::OfType(weapon.Id)) {
        if (step.lv != ++level) Fault("weapon_upgrade", step.Id, "levels must count up from 1");
        if (!step.costCurrency.empty()) Pair("weapon_upgrade", step.Id, step.costCurrency);
        if (!step.costMaterial.empty()) Pair("weapon_upgrade", step.Id, step.costMaterial);
      }
      if (level == 0) Fault("weapon_config", weapon.Id, "weapon_upgrade has no levels for it");
    }
    for (const VorodGradeTutorialData& task : VorodGradeTutorialDataMgr::List())
      Pairs("VorodGradeTutorialData", task.Id, task.Rewards);
  }

  static bool IsOnTheRoad(const std::string& tokenId) {
    if (DefaultConfigMgr::Get().MissionTokenConfig.find('M') == std::string::npos) return false;
    for (const TokenConfiguration& token : TokenConfigurationMgr::List())
      if (token.TokenId == tokenId) return engine::Resources::Load<engine::Mesh>("TokenMesh/" + token.Model);
    return false;
  }
  // Otherwise the story ends there for everybody.
  static bool CanBeFinished(const std::vector<std::string>& target) {
    if (target.empty()) return false;
    if (target[0] == "Token") return target.size() > 1 && IsOnTheRoad(target[1]);
    if (target[0] == "SpecialEvent")
      return !SpecialEventMissionMgr::List().empty() && !SpecialEventMianMgr::List().empty();
    return !GoalTypesOf(target[0]).empty();
  }

  void Missions() {
    for (const MainMission& mission : MainMissionMgr::List()) {
      Icon("MainMission", mission.Id, mission.icon);
      Text("MainMission", mission.Id, mission.detail);
      Text("MainMission", mission.Id, mission.description);
      if (mission.target.empty() || mission.config.empty())
        Fault("MainMission", mission.Id, "needs a target and its amount");
      else if (mission.target[0] == "Token" && mission.target.size() < 2)
        Fault("MainMission", mission.Id, "must say which token");
      Pair("MainMission", mission.Id, {mission.item, mission.num});
      Talk("MainMission", mission.Id, mission.ThxDialog);
      Talk("MainMission", mission.Id, mission.NxtDialog);
    }
    int previous = 0;
    for (const MissionChapter& chapter : MissionChapterMgr::List()) {
      Icon("MissionChapter", chapter.Id, chapter.chapterIcon);
      Text("MissionChapter", chapter.Id, chapter.nameLink);
      Text("MissionChapter", chapter.Id, chapter.rewardLink);
      for (const std::string& icon : chapter.rewardIcon) Icon("MissionChapter", chapter.Id, icon);
      for (const std::string& text : chapter.rewardExplainLink) Text("MissionChapter", chapter.Id, text);
      for (int mission : chapter.missionGroup) {
        const bool follows = IsShipped() ? mission == previous + 1 : mission > previous;  // a download may drop some
        if (!follows) Fault("MissionChapter", chapter.Id, "missions must follow one another");
        Has<MainMission>("MissionChapter", chapter.Id, "MainMission", mission);
        if (const MainMission* row = MainMissionMgr::Find(mission); row && !CanBeFinished(row->target))
          Fault("MainMission", mission, "there is nothing to reach its target with");
        previous = mission;
      }
      PairsInRun("MissionChapter", chapter.Id, chapter.rewardNum);
      if (chapter.missionGroup.empty()) Fault("MissionChapter", chapter.Id, "it needs a mission");
      const MainMission* last =
          chapter.missionGroup.empty() ? nullptr : MainMissionMgr::Find(chapter.missionGroup.back());
      const std::string target = !last || last->target.empty() ? "" : last->target[0];
      if (IsShipped() && (target == "UpgradeAttractions" || target == "SpecialEvent")) {
        Fault("MissionChapter", chapter.Id,
              "its last mission must end within a run, where the chapter's reward is given");
      }
    }
    for (const MainMissionUnlock& gate : MainMissionUnlockMgr::List()) {
      if (!IsShipped()) break;  // a mission that was dropped locks nothing
      for (int mission : gate.missionGroup) Has<MainMission>("MainMissionUnlock", gate.Id, "MainMission", mission);
    }
    for (const SpecialEventReward& reward : SpecialEventRewardMgr::List())
      Pair("SpecialEventReward", reward.Id, {reward.RewardId, reward.RewardNum});
    for (const SpecialEventMission& task : SpecialEventMissionMgr::List()) {
      Icon("SpecialEventMission", task.Id, task.Icon);
      for (const std::string& text : {task.TitleL10, task.DescL10, task.SaveMeDesc})
        Text("SpecialEventMission", task.Id, text);
    }
  }

  static bool ComesBack(const Dialog& line) {
    const Dialog* next = DialogMgr::Find(line.next);
    for (size_t i = 0; next && next->Id != line.Id && i < DialogMgr::List().size(); ++i)
      next = DialogMgr::Find(next->next);
    return next && next->Id == line.Id;
  }

  void Dialogs() {
    for (const Dialog& line : DialogMgr::List()) {
      Talk("Dialog", line.Id, line.next);
      if (ComesBack(line)) Fault("Dialog", line.Id, "this talk never ends");
      Icon("Dialog", line.Id, line.icon);
      Icon("Dialog", line.Id, line.bigIcon);
      Text("Dialog", line.Id, line.detailLink);
      Text("Dialog", line.Id, line.nameLink);
    }
    for (const FunOpenData& feature : FunOpenDataMgr::List())
      Picture("FunOpenData", feature.Id, RZResoucesPath::GetOpenFunIconPath(), feature.Img);
    for (const BuildStory& story : BuildStoryMgr::List()) Talk("BuildStory", story.Id, story.NextContextId);
  }

  // Each of these mistakes leaves a new player at a step that he can't get past. A downloaded guide may be
  // laid out in another way, so it only answers for its ids.
  void Guide() {
    int next = 0;
    std::map<int, int> stepOfBranch;
    for (const MainGuideData& step : MainGuideDataMgr::List()) {
      if (step.Id != ++next) Fault("MainGuideData", step.Id, "steps must count up from 1");
      StepOfGuide(step);
      for (const auto* list : {&step.Branch, &step.NeedReplay}) {
        for (int id : *list) {
          if (stepOfBranch.emplace(id, step.Id).first->second != step.Id && IsShipped())
            Fault("MainGuideData", step.Id, "another step has the branch " + std::to_string(id));
          Has<BranchGuideData>("MainGuideData", step.Id, "BranchGuideData", id);
        }
      }
    }
    for (const BranchGuideData& branch : BranchGuideDataMgr::List()) {
      const auto require = [&](bool holds, const char* rule) {
        if (!holds && IsShipped()) Fault("BranchGuideData", branch.Id, rule);
      };
      Talk("BranchGuideData", branch.Id, branch.DialogId);
      for (const std::string& picture : branch.ComicIcons) Icon("BranchGuideData", branch.Id, picture);
      if (branch.Type == BranchType::EnterComic) continue;
      require(branch.Type == BranchType::Tips || branch.Type == BranchType::Btn, "only Tips and Btn can be answered");
      require(branch.Force == 1, "Force must be 1: a free branch is never shown");
      if (branch.Type != BranchType::Btn) continue;
      require(!branch.Btn.empty(), "Btn must name the button");
      require(branch.DelaySeconds >= 1 && branch.DelaySeconds <= 999,
              "DelaySeconds must be 1 to 999, so that it waits for its button and doesn't miss the tap");
    }
    if (IsShipped()) UnlocksOfGuide();
  }

  void StepOfGuide(const MainGuideData& step) {
    const auto require = [&](bool holds, const char* rule) {
      if (!holds && IsShipped()) Fault("MainGuideData", step.Id, rule);
    };
    const auto beginsWithTip = [](const std::vector<int>& branches) {
      const BranchGuideData* first = branches.empty() ? nullptr : BranchGuideDataMgr::Find(branches[0]);
      return first && first->Type == BranchType::Tips;
    };
    require(step.EndBranch == step.Id && step.FinishMission == step.Id, "EndBranch and FinishMission must be its Id");
    require((step.Trigger == 2 || step.Trigger == 4) && !step.OpenPanel.empty(),
            "it needs the Trigger 2 or 4, and an OpenPanel");
    if (step.Id == GuideStep::FirstRaccoon) {
      require(beginsWithTip(step.Branch), "it must begin with a tip: only that frees the result's button to the boxes");
      require(std::ranges::count(step.OpenPanel, 3) > 0, "OpenPanel needs 3, for a player who fell before the raccoon");
    }
    if (step.Id == GuideStep::FirstBox)
      require(beginsWithTip(step.NeedReplay), "it must replay a tip: its first button is gone");
    if (step.Id == GuideStep::FirstSkin && !step.NeedReplay.empty())
      require(!beginsWithTip(step.NeedReplay), "it must replay the tap on the suit, which brings up the buy button");
    if (step.Id == GuideStep::FirstFall)
      require(step.MissionFinishId != 0 && step.SkipStep == GuideStep::MissionReward,
              "it needs MissionFinishId, and SkipStep 11");
    else
      require(step.MissionFinishId == 0, "only step 8 may have a MissionFinishId");
  }

  // The hub has each of these buttons from the step before on, edge-on until a branch presents it.
  void UnlocksOfGuide() {
    constexpr int kPresentedIn[] = {GuideStep::WayToMissions, GuideStep::WayToTown, GuideStep::WayToEvent,
                                    GuideStep::WayToSkins};  // by UnlockSys from 1
    for (int system = 1; system <= int(std::size(kPresentedIn)); ++system) {
      const MainGuideData* step = MainGuideDataMgr::Find(kPresentedIn[system - 1]);
      if (!step || step->Branch.empty()) continue;
      const BranchGuideData* first = BranchGuideDataMgr::Find(step->Branch[0]);
      if (!first || first->UnlockSys != system || step->OpenPanel != std::vector{0})
        Fault("MainGuideData", step->Id, "it must begin, on the hub, with UnlockSys " + std::to_string(system));
    }
  }

  // The arena's shop shows each prize's amount as its count, and each quality's stated chance.
  void ArenaOdds() {
    const ZIZShopData* single = ZIZShopDataMgr::Find(1);
    const GameLottey* box = single ? GameLotteyMgr::Find(single->LotteryId) : nullptr;
    if (!box) return;
    if (box->groups.size() != 1 || box->cnt != std::vector<std::vector<int>>{{100, 100}})
      return Fault("GameLottey", box->Id, "the arena's shop needs one group with the cnt [100, 100]");
    for (const QualityConfig& quality : QualityConfigMgr::List()) {
      int64_t weight = 0;
      int64_t total = 0;
      for (const GameCage& prize : GameCageMgr::OfType(box->groups[0])) {
        const GameItemsData* item = GameItemsDataMgr::Find(prize.itemId);
        if (item && item->quality == quality.Id) weight += prize.weight;
        total += prize.weight;
      }
      if (weight * 100 != quality.lottery * total)
        Fault("QualityConfig", quality.Id, "lottery isn't this quality's chance in the arena's shop");
    }
  }

  void Conditions(const char* table, int row, const std::vector<std::vector<int>>& conditions) {
    for (const auto& condition : conditions)
      if (condition.size() < 2) Fault(table, row, "expected [kind, value]");
  }

  void Levels() {
    for (const GameWorldData& world : GameWorldDataMgr::List()) {
      Conditions("GameWorldData", world.Id, world.worldUnlock);
      Picture("GameWorldData", world.Id, RZResoucesPath::MODULE_GAMELEVEL_PATH, world.worldTile);
      if (world.worldLevel.empty())
        Fault("GameWorldData", world.Id, "needs a level: the last one opens the next world");
      for (int level : world.worldLevel) Has<GameLevelData>("GameWorldData", world.Id, "GameLevelData", level);
      for (const auto& gift : world.worldGift) {
        if (gift.size() != 2)
          Fault("GameWorldData", world.Id, "expected [stars, gift]");
        else
          Has<GameGift>("GameWorldData", world.Id, "GameGift", gift[1]);
      }
    }
    for (const GameLevelData& level : GameLevelDataMgr::List()) {
      Conditions("GameLevelData", level.Id, level.levelUnlock);
      if (!HasStage(level)) Fault("GameLevelData", level.Id, "its world has no stage " + level.stageName);
      if (level.GoalType.size() != 3) Fault("GameLevelData", level.Id, "needs three goals");
      for (int goal : level.GoalType)
        Has<GameLevelMissionData>("GameLevelData", level.Id, "GameLevelMissionData", goal);
      Has<GameWorldData>("GameLevelData", level.Id, "GameWorldData", level.chapterId);
      PairsInRun("GameLevelData", level.Id, level.firstReward);
      PairsInRun("GameLevelData", level.Id, level.levelLreward);
      OfUse("GameLevelData", level.Id, level.firstReward);
      OfUse("GameLevelData", level.Id, level.levelLreward);
    }
    for (const SkillData& skill : SkillDataMgr::List()) {
      Item("SkillData", skill.Id, skill.ItemId);
      if (skill.costType < 0 || skill.costType > int(ItemType::Gems) || skill.costNum < 0)
        Fault("SkillData", skill.Id, "costs nothing, magatama, gold or a video");
      if (auto* item = GameItemsDataMgr::Find(skill.ItemId)) {
        Picture("SkillData", skill.Id, RZResoucesPath::GetBuffIconPath(), item->icon);
      }
    }
    for (const TokenConfiguration& token : TokenConfigurationMgr::List())
      PairsInRun("TokenConfiguration", token.Id, {{token.RewardItemId, token.RewardNum}});
    for (const GameReliveData& offer : GameReliveDataMgr::List()) Pair("GameReliveData", offer.Id, offer.reliveCost);
    for (const LevelDifficultData& run : LevelDifficultDataMgr::List()) {
      for (const auto* boxes : {&run.Mountreward, &run.Bossreward})
        for (int box : *boxes) {
          Known<GameLottey>("LevelDifficultData", run.Id, "GameLottey", box);
          if (IsShipped()) Item("LevelDifficultData", run.Id, box);
        }
    }
  }

  void Lotteries() {
    for (const GameGift& gift : GameGiftMgr::List()) {
      Pairs("GameGift", gift.Id, gift.rewards);
      OfUse("GameGift", gift.Id, gift.rewards);
      if (IsShipped()) Item("GameGift", gift.Id, gift.Id);  // its quality picks the chest
      if (IsShipped() && gift.rewardType == GameGift::kChosen && gift.rewardCnt > int(gift.rewards.size()))
        Fault("GameGift", gift.Id, "there is less to choose from");
    }
    for (const GameLottey& box : GameLotteyMgr::List()) {
      if (box.groups.size() != box.cnt.size()) Fault("GameLottey", box.Id, "groups and cnt must have the same length");
      for (int group : box.groups) {
        int64_t chances = 0;
        for (const GameCage& prize : GameCageMgr::OfType(group)) chances += std::max(prize.weight, 0);
        if (chances == 0)
          Fault("GameLottey", box.Id, "GameCage has no group " + std::to_string(group) + " with a weight above 0");
      }
      for (const auto& range : box.cnt) {
        const int least = IsShipped() ? 1 : 0;  // a box of ours is never without its prizes
        if (range.size() != 2 || range[0] < least || range[1] < range[0])
          Fault("GameLottey", box.Id, "cnt holds [from, below]");
      }
    }
    for (const GameCage& prize : GameCageMgr::List()) {
      Pair("GameCage", prize.Id, {prize.itemId, prize.amount});
      if (prize.weight < 0) Fault("GameCage", prize.Id, "a weight can't be below 0");
    }
    if (IsShipped()) PrizesOfUse();
  }

  // The arena pays gear too, which counts in its own fights.
  void PrizesOfUse() {
    std::set<int> arenaBoxes;
    for (const ZIZShopData& draw : ZIZShopDataMgr::List()) arenaBoxes.insert({draw.LotteryId, draw.ExtraLotteryId});
    for (const GameLottey& box : GameLotteyMgr::List()) {
      if (arenaBoxes.contains(box.Id)) continue;
      for (int group : box.groups)
        for (const GameCage& prize : GameCageMgr::OfType(group)) OfUse("GameCage", prize.Id, prize.itemId);
    }
    const engine::Json* settings = engine::ContentDocument("settings/grid");
    if (!settings) return;
    for (const char* box : {"FreeBoxRewardConfig", "RaccoonBoxRewardConfig", "PremiumBoxRewardConfig"}) {
      for (const engine::Json& prize : (*settings)["BoxesManagerConfig"][box]["Items"].GetItems()) {
        const GameItemsData* skin = GameItemsDataMgr::Find(std::atoi(prize["CustomData"].AsText().c_str()));
        if (prize["Type"].AsText() == "Skin" && (!skin || !IsOfUse(*skin)))
          engine::ReportContent("settings/grid.json", prize.Line(), box, "it may draw only skins that are for sale");
      }
    }
  }

  void Shops() {
    for (const PayConfig& pack : PayConfigMgr::List()) {
      Pairs("PayConfig", pack.Id, pack.Goods);
      const auto isNothing = [](const ItemPair& goods) {
        const GameItemsData* item = goods.size() == 2 ? GameItemsDataMgr::Find(goods[0]) : nullptr;
        return item && (goods[1] == 0 || !CanBeHeld(*item));
      };
      if (pack.Goods.empty() || std::ranges::any_of(pack.Goods, isNothing))
        Fault("PayConfig", pack.Id, "nobody may pay money for nothing");
    }
    for (const MallGoods& offer : MallGoodsMgr::List()) {
      Pairs("MallGoods", offer.Id, offer.goods);
      if (IsShipped()) Known<PayConfig>("MallGoods", offer.Id, "PayConfig", offer.payId);
      if (offer.moneyPrice < 0 || offer.oldPrice < 0) Fault("MallGoods", offer.Id, "a price can't be below 0");
    }
    for (const ZIZShopData& draw : ZIZShopDataMgr::List()) {
      Pair("ZIZShopData", draw.Id, draw.Cost);
      Known<GameLottey>("ZIZShopData", draw.Id, "GameLottey", draw.LotteryId);
      Known<GameLottey>("ZIZShopData", draw.Id, "GameLottey", draw.ExtraLotteryId);
    }
    if (IsShipped()) ArenaOdds();
    for (const ZIZShopRewardData& reward : ZIZShopRewardDataMgr::List())
      Pairs("ZIZShopRewardData", reward.Id, reward.Rewards);
    int64_t next = 1;  // the first rank without a row so far; 0 once all have one
    for (const GameRank& rank : GameRankMgr::List()) {
      const bool leavesGap = next != 0 && rank.MinRank > next;
      if (leavesGap || (IsShipped() && rank.MinRank != next))
        Fault("GameRank", rank.Id, "ranks must follow one another");
      if (next != 0) next = rank.MaxRank == 0 ? 0 : std::max(next, int64_t(rank.MaxRank) + 1);
      Pairs("GameRank", rank.Id, rank.Rewards);
      Pair("GameRank", rank.Id, rank.ExtraReward);
    }
    if (next != 0) Fault("GameRank", 0, "the last row must be open, with MaxRank 0");
    for (const SignInData& day : SignInDataMgr::List()) {
      Pairs("SignInData", day.Id, day.award);
      OfUse("SignInData", day.Id, day.award);
      Icon("SignInData", day.Id, day.icon);
    }
  }

  void Numbers() {
    const DefaultConfig& numbers = DefaultConfigMgr::Get();
    Pair("DefaultConfig", 0, numbers.ChangeName);
    Pair("DefaultConfig", 0, numbers.BuyTicket);
    Known<GameLottey>("DefaultConfig", 0, "GameLottey", numbers.OneMoreBox);
    Known<skin_config>("DefaultConfig", 0, "skin_config", numbers.SkinFirstUnlock);
  }

  const std::string source_;
  TableFaults faults_;
};

}  // namespace

bool (*HasStage)(const GameLevelData& level) = nullptr;

void CheckTables() {
  L10nIniter::InitAppLanguage();
  if (InstallTables(ShippedTables(), kShippedTables, true)) TableCheck(kShippedTables).Run();
}

TableFaults FindTableFaults(const std::string& source) { return TableCheck(source).Run(); }

}  // namespace game
