#pragma once
#include "foundation/threading/singleton.h"
#include "publisher/enums.h"

namespace game {

// Counts which screens the player visits, for the publisher.
class SdkUiVisitManager : public Singleton<SdkUiVisitManager> {
 public:
  void SwitchUi(SdkUiVisitType) {}  // it is shown; None: no screen that counts
};

}  // namespace game
