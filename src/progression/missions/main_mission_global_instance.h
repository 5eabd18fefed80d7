#pragma once
#include "foundation/threading/singleton.h"

namespace game {

// What the main missions have to know of the present run.
class MainMissionGlobalInstance : public Singleton<MainMissionGlobalInstance> {
 public:
  bool isFromSpecialEvent = false;  // it is one of the special event
};

}  // namespace game
