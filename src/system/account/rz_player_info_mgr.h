#pragma once
#include <optional>
#include <string>

#include "data/save/login_body.h"
#include "engine/objects/object.h"
#include "engine/objects/world.h"

namespace game {

// The player's profile: name, picture, grade.
class RZPlayerInfoMgr : public engine::Object {
 public:
  void Init() { engine::Unbuilt("the player's profile"); }
  const std::optional<std::string>& GetHead() const { return m_MyNameInfo.HeadId; }
  int GetVorodStage() const { return m_MyNameInfo.VorodStage == 0 ? 1 : m_MyNameInfo.VorodStage; }

  PlayerInfo m_MyNameInfo;
};

}  // namespace game
