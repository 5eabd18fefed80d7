#pragma once
#include <optional>
#include <string>

#include "data/save/login_body.h"
#include "engine/objects/object.h"

namespace game {

// The player's profile: name, picture, grade. Each change is saved, and announced by RZ_PLAYERINFO_UPDATE.
class RZPlayerInfoMgr : public engine::Object {
 public:
  using Head = std::optional<std::string>;  // the number of one of our pictures, or another id

  void Init();  // with the record loaded

  int GetRenamePrice() const;                      // of DefaultConfig.ChangeName's currency; the first name is free
  bool TryBuyName(const std::string& name);        // false when he can't pay
  void ChangePlayerName(const std::string& name);  // the caller has checked the name and taken the price
  void ChangePlayerHeadToSystem(int headId);
  void ActiveHeadIcon(int itemId);  // gives that picture, unless he has it

  int GetRoleId() const;
  const std::optional<std::string>& GetPlayerName() const { return m_MyNameInfo.NameStr; }  // once he has chosen one
  const Head& GetHead() const { return m_MyNameInfo.HeadId; }
  int GetChangeNameCount() const { return m_MyNameInfo.ChangeNum; }
  int GetVorodStage() const { return m_MyNameInfo.VorodStage == 0 ? 1 : m_MyNameInfo.VorodStage; }

  static bool IsSystemHead(const Head& head);
  static int GetSystemHeadId(const Head& head);  // -1 when it isn't one of ours; 0 without a head
  int GetSystemHeadId() const { return GetSystemHeadId(GetHead()); }

  PlayerInfo m_MyNameInfo;

 private:
  void SaveToServer();
};

}  // namespace game
