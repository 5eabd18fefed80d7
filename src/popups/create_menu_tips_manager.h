#pragma once
#include <map>
#include <string>

#include "foundation/threading/singleton.h"
#include "shell/enums.h"

namespace game {

// The popup with the details of an item, one for the whole app.
class CreateMenuTipsManager : public Singleton<CreateMenuTipsManager> {
 public:
  static void CreateTipsByName(ShowTipsType type, int itemId, int count, bool isEquipped);
  static void CreateItemShowTips(int itemId, int count, bool isEquipped);

 private:
  std::map<std::string, engine::Ref<engine::SceneObject>> tipsDicPool;
};

}  // namespace game
