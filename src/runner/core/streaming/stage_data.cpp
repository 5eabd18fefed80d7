#include "runner/core/streaming/stage_data.h"

#include "runner/boss/boss_data.h"
#include "runner/core/streaming/level_block_data.h"

namespace game {

CLASS(StageData);
CLASS(BossStageData);

using Types = LevelBlockTypes;

namespace {

constexpr std::pair<const char*, LevelBlocks StageData::*> kLists[] = {
    {"LevelBlockItems", &StageData::LevelBlockItems},
    {"SpecialLevelBlockIntroItems", &StageData::SpecialLevelBlockIntroItems},
    {"SpecialLevelBlockNormalItems", &StageData::SpecialLevelBlockNormalItems},
    {"SpecialLevelBlockOutroItems", &StageData::SpecialLevelBlockOutroItems},
    {"BossLevelBlockStartItems", &StageData::BossLevelBlockStartItems},
    {"BossLevelBlockNormalItems", &StageData::BossLevelBlockNormalItems},
    {"BossLevelBlockCrazyItems", &StageData::BossLevelBlockCrazyItems},
    {"BossLevelBlockQTEIntroItems", &StageData::BossLevelBlockQTEIntroItems},
    {"RunStartLevelBlockItems", &StageData::RunStartLevelBlockItems},
    {"CheckpointLevelBlockItems", &StageData::CheckpointLevelBlockItems},
    {"GadgetLevelIntroItems", &StageData::GadgetLevelIntroItems},
    {"PortalLevelBlockItems", &StageData::PortalLevelBlockItems},
    {"PortalOutroLevelBlockItems", &StageData::PortalOutroLevelBlockItems},
    {"PortalSideWorldLevelIntroItems", &StageData::PortalSideWorldLevelIntroItems},
};

// Portals, checkpoints and the like come in between and don't use the stage up.
bool DoesCountTowardsIndex(Types type) {
  switch (type) {
    case Types::RunStart:
    case Types::Portal:
    case Types::Checkpoint:
    case Types::PortalTransition:
    case Types::GadgetIntro:
    case Types::BossCrazy:
    case Types::BossStart:
    case Types::BossNormal:
    case Types::BossQTE:
    case Types::PortalSideWorld:
      return false;
    default:
      return true;
  }
}

}  // namespace

void StageData::Describe(engine::Fields& f) {
  Asset::Describe(f);
  f("BossData", bossData)("PlayerSpeed", PlayerSpeed)("SpecificStageType", SpecificStageType);
  for (auto& [name, list] : kLists) f(name, this->*list);
}

void StageData::Reset() {
  CurrentLevelBlocksIndex = 1;
  CurrentLevelBlocksType = Types::RunStart;
  current_ = nullptr;
  for (auto& [name, list] : kLists) (this->*list).Reset();
}

void StageData::GoOnBehind(int blocks) {
  for (int i = 0; i < blocks; ++i) LevelBlockItems.GetItem();
}

std::vector<engine::Ref<LevelBlockData>> StageData::AllLevelBlocks() const {
  std::vector<engine::Ref<LevelBlockData>> blocks;
  for (auto& [name, list] : kLists) {
    for (const LevelBlockItem& item : (this->*list).SelectionItems)
      if (item.ItemValue) blocks.push_back(item.ItemValue);
  }
  return blocks;
}

bool StageData::IsPlain() const { return Name().ends_with("w1_s12_2"); }

StageData::List StageData::GetBlocksForType(Types type) const {
  switch (type) {
    case Types::RunStart:
      return &StageData::RunStartLevelBlockItems;
    case Types::Special: {
      bool first = CurrentLevelBlocksIndex == 1,
           last = !first && (!current_ || CurrentLevelBlocksIndex == BlocksInCurrentList());
      if (first && SpecialLevelBlockIntroItems.IsValid()) return &StageData::SpecialLevelBlockIntroItems;
      if (last && SpecialLevelBlockOutroItems.IsValid()) return &StageData::SpecialLevelBlockOutroItems;
      return &StageData::SpecialLevelBlockNormalItems;
    }
    case Types::Portal:
      return &StageData::PortalLevelBlockItems;
    case Types::Checkpoint:
      return &StageData::CheckpointLevelBlockItems;
    case Types::PortalTransition:
      return &StageData::PortalOutroLevelBlockItems;
    case Types::PortalSideWorld:
      return &StageData::PortalSideWorldLevelIntroItems;
    case Types::GadgetIntro:
      return &StageData::GadgetLevelIntroItems;
    case Types::Boss:
      return &StageData::BossLevelBlockNormalItems;
    case Types::BossStart:
      return &StageData::BossLevelBlockStartItems;
    case Types::BossNormal:
      return BossLevelBlockNormalItems.IsValid() ? &StageData::BossLevelBlockNormalItems
                                                 : &StageData::BossLevelBlockCrazyItems;
    case Types::BossCrazy:
      return &StageData::BossLevelBlockCrazyItems;
    case Types::BossQTE:
      return &StageData::BossLevelBlockQTEIntroItems;
    default:
      return &StageData::LevelBlockItems;
  }
}

void StageData::SetCurrentLevelBlocksType(Types type) {
  CurrentLevelBlocksIndex = 1;
  CurrentLevelBlocksType = type;
  current_ = GetBlocksForType(type);
}

// Worked out for each draw: a special sequence goes from its intro over its body to its outro within one list.
LevelBlocks& StageData::GetCurrentLevelBlocks() {
  Types type = CurrentLevelBlocksType;
  if (type != Types::RunStart && SpecificStageType != Types::None) type = SpecificStageType;
  LevelBlocks& blocks = this->*GetBlocksForType(type);
  return blocks.IsValid() ? blocks : LevelBlockItems;
}

LevelBlockData* StageData::GetLevelBlock(Types overrideType) {
  const LevelBlockItem* item = nullptr;
  if (overrideType != Types::None) item = (this->*GetBlocksForType(overrideType)).GetItem();
  if (!item) {
    item = GetCurrentLevelBlocks().GetItem();
    if (overrideType == Types::None) ++CurrentLevelBlocksIndex;
  }
  if (!item || !item->ItemValue) item = LevelBlockItems.GetItem();
  return item ? item->ItemValue.Get() : nullptr;
}

bool StageData::WasLastLevelBlockSpawned() const {
  return current_ && CurrentLevelBlocksIndex > BlocksInCurrentList() && DoesCountTowardsIndex(CurrentLevelBlocksType);
}

bool StageData::CanSetNextLevelBlocksType() const {
  return !current_ || CurrentLevelBlocksIndex > BlocksInCurrentList();
}

}  // namespace game
