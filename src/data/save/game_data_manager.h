#pragma once
#include <memory>
#include <optional>
#include <string>

#include "foundation/threading/singleton.h"

namespace game {

struct ArenaBody;
struct ArenaRankSubmitScoreRes;
struct LoginBody;

struct GameDataKey {
  static constexpr const char* ALL_MESSAGE = "all_message";  // the player's record
  static constexpr const char* ZIZ_MESSAGE = "ziz_message";  // the arena record
  static constexpr const char* UPDATE_LIST = "update_list";  // requests that wait for the server, as a JSON list
  static constexpr const char* SEND_STATE = "send_state";    // 0 once one was added
  static constexpr const char* FinishDown = "Finish_Down";   // text "1": the downloaded tables are complete, "0": not
};

// Keeps the player's records in the key-value store. Every save of the store takes them along as they are at that
// moment. A stored text that can't be read stays under a key of its own, named in the log.
class GameDataManager : public Singleton<GameDataManager> {
 public:
  bool HttpError = false;  // the last request to the game server failed on its way

  // Writes the player's record, the arena record and all keys to the disk in one piece: at the end of the running
  // frame, or now when none runs. Call it in the frame of whatever takes a price or gives a reward: a kill then leaves
  // the state before or the state after.
  static void SaveAll();

  std::unique_ptr<LoginBody> GetDataByKeyValueStore();  // the player's record, a new one when there is none
  std::shared_ptr<ArenaBody> GetArenaKeyValueStore();   // null when there is none
  void ClientDataToKeyValueStore();                     // writes the live record
  void SetArenaKeyValueStore();
  void SendDataToServer();                      // every field that can be saved, and the arena's score
  void UpdateList(const std::string& request);  // keeps it until the server can be reached
  void ClientDataToServer();                    // posts those, in their order

  // The player's picture and grade, which are sent with the arena's score.
  engine::Delegate<std::optional<std::string>()> GetHead;
  engine::Delegate<int()> GetVorodStage;
  engine::Event<const ArenaRankSubmitScoreRes&> OnScoreRanked;  // the server's answer to it

 private:
  void Init() override;
  void PutRecords();
  bool Put(const char* key, std::string text);
  bool stored_ = false;
};

}  // namespace game
