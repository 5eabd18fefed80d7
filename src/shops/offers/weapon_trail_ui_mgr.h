#pragma once
#include "data/save/login_body.h"
#include "engine/objects/object.h"

namespace game {

// A weapon to try for half an hour, for a video. The root owns it; its record stands in the save record.
class WeaponTrailUIMgr : public engine::Object {
 public:
  void Init();              // ends a trial whose time ran out while the game was closed, or watches it
  TrailInfo& Info() const;  // a new one when none is stored
  bool JudgeTrail() const;  // the offer may be shown
  void BeginTrail();
  void StartTime();  // watches a trial that has time left
  void Dotimer(float = 0);

 private:
  int SecondsTried() const;

  int timeId = 0;
};

}  // namespace game
