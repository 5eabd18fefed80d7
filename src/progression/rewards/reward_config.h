#pragma once
// The general records of rewards, which the reward wheel and the reward popup show, and their weighted draw. The boxes
// have tables of their own: data/backend/boxes_config.h.
#include <map>
#include <set>
#include <string>
#include <vector>

#include "data/items/reward_type.h"
#include "engine/content/describe.h"
#include "runner/character/enums.h"

namespace engine {
class Json;
}

namespace game {

struct RewardItem {
  static RewardItem OfSkin(std::string skinId) { return {RewardType::Skin, 1, 1, std::move(skinId)}; }

  RewardType Type = RewardType::None;
  int Amount = 0;
  int RelativeProbability = 0;
  std::string CustomData = {};
  DESCRIBE(Type, Amount, RelativeProbability, CustomData)
};

struct SkinRewardItem : RewardItem {
  int SkinPartId() const { return std::max(int(std::bit_width(unsigned(SkinPart))) - 1, 0); }  // the number of its bit

  std::string SkinId;
  SkinPartType SkinPart = SkinPartType::FaceAddon;
  DESCRIBE(Type, Amount, RelativeProbability, CustomData, SkinId, SkinPart)
};

struct RewardData {
  std::map<std::string, int> Currencies;  // amounts by name
  bool IsPaidUser = false;
};

// Draws by weight, each kind at most once from one Reset to the next. Unused in this edition.
class RewardConfig {
 public:
  virtual ~RewardConfig() = default;
  static bool& ForceSkinPartIfAvailable();

  void AddItem(RewardItem item) { Items.push_back(std::move(item)); }
  virtual void Reset(const std::set<RewardType>& bannedTypes = {});
  // Fewer when the kinds run out. Parts of skins are never doubled.
  std::vector<RewardItem> GetBoxItems(int count, bool doubleRewards);

  std::vector<RewardItem> Items;

 protected:
  void Offer(const RewardItem& item);

 private:
  struct Kind {
    RewardType type;
    int weight = 0;
    std::vector<RewardItem> items = {};
  };
  std::vector<Kind> available_;
};

class BoxRewardConfig : public RewardConfig {
 public:
  void AddSkinItem(SkinRewardItem item) { SkinItems.push_back(std::move(item)); }
  void Reset(const std::set<RewardType>& bannedTypes = {}) override;

  std::vector<SkinRewardItem> SkinItems;
};

// Checks a remote list of a box's rewards, [{"p": weight, "r": {"t": type, "v": value, "a": amount}}]. Nothing of it is
// taken over. Unused in this edition.
struct BountyBoxesConfigurationParser {
  static void FromJson(const engine::Json& json, const BoxRewardConfig& boxConfig);  // throws std::invalid_argument
  static RewardType GetRewardType(const std::string& text) {
    return text == "UNLOCK" ? RewardType::SkinPart : RewardType::Coins;
  }
};

}  // namespace game
