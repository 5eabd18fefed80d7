#include "runner/powers/fever_manager.h"

#include "foundation/prefs/user_prefs.h"

namespace game {

static constexpr const char* kStartedKey = "FeversStarted";
static constexpr int kLessons = 3;  // after so many fevers the player knows what it does

void FeverManager::Start() {
  Init();
  if (!PlayerKnowsFever()) UserPrefs::SetInt(kStartedKey, UserPrefs::GetInt(kStartedKey) + 1);
}

bool FeverManager::PlayerKnowsFever() const { return UserPrefs::GetInt(kStartedKey) >= kLessons; }

}  // namespace game
