#pragma once
#include "engine/delegate.h"

namespace game {

// What the hero's clips tell the run at their moments. The run waits for some of them: without OnCrashEnd no save-me
// offer comes, without OnIntroEnd he never sets off.
struct CharacterAnimationEvents {
  engine::Event<> OnIntroEnd;              // he may move
  engine::Event<> OnDuckStart, OnDuckEnd;  // between them he fits under slide obstacles
  engine::Event<> OnCrashEnd, OnFallEnd;
  engine::Event<> OnSaveMeEnd;
  engine::Event<> OnEnableInput, OnLandingStart, OnLandingEnd;  // portals
};

}  // namespace game
