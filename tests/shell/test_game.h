#pragma once
// The whole game without a picture: the real root with its content, driven frame by frame and by touches.
#include <filesystem>

#include "app/player.h"
#include "app/scripting/session.h"
#include "audio/audio_event_music_controller.h"
#include "audio/game_audio_event_manager.h"
#include "data/save/login_body.h"
#include "data/save/net_mgr.h"
#include "engine/platform/log_watch.h"
#include "engine/sound/audio_clip.h"
#include "progression/missions/main_mission_manager.h"
#include "shell/actions/game_action.h"
#include "shell/main.h"
#include "shell/states/fc_game_state_manager.h"

namespace game {

class TestGame {
 public:
  TestGame() : folder_(MakeFolder()) { Start(); }
  ~TestGame() {
    session_.reset();
    std::filesystem::remove_all(folder_);
  }
  TestGame(const TestGame&) = delete;

  void Start() {
    SessionOptions options;
    options.store = folder_;
    options.draw = false;
    options.stepped = true;
    session_ = std::make_unique<Session>(options);
  }
  void Restart() { session_->Restart(); }
  // Starts again with only what had reached the disk.
  void Kill() {
    const std::string saved = folder_ + "-killed";
    std::error_code vanished;  // a delayed save may be renaming its file just now
    std::filesystem::copy(folder_, saved, std::filesystem::copy_options::recursive, vanished);
    session_.reset();
    std::filesystem::remove_all(folder_);
    std::filesystem::rename(saved, folder_);
    Start();
  }
  void Frames(int count = 1) {
    for (int i = 0; i < count; ++i) session_->Frame(1 / 60.0);
  }
  TestGame& EnterHub() {  // a new player skips the guide
    for (int i = 0; i < 600 && Player::State() != "Home"; ++i) {
      if (const auto& record = NetMgr::Instance().m_body; record && record->finishGuideStep == 0) Player::FinishGuide();
      Frames();
    }
    Frames();
    return *this;
  }

  // From the hub to the first frame of a run. Go would have a first run teach the moves; here the record decides.
  void LeaveHub() {
    int& knowsMoves = NetMgr::Instance().m_body->isPassBaseRunnerTutorial;
    const int before = knowsMoves;
    States().FireAction(GameAction::Go);
    knowsMoves = before;
    PassThroughHub();
  }
  // Until the hero has leapt off it: also a restart leads through the hub.
  void PassThroughHub() {
    for (int i = 0; i < 120 && Player::State() == "Home"; ++i) Frames();
  }
  // In the hub. Without an open mission a run has the plain pause and save-me.
  void FinishMissions(int count = int(MainMissionMgr::List().size())) {
    Main::Instance().mainMissionManager->SkipMissions(count);
  }

  std::string Music() {  // the pieces that play once the one before has faded out
    Frames(40);
    std::string playing;
    for (auto& track : Main::Instance().gameAudioEventManager->MusicController->Tracks)
      if (track->IsPlaying()) playing += track->ClipDataMain()->Clip()->Path() + " ";
    return playing;
  }

  Session& Running() { return *session_; }
  FCGameStateManager& States() { return *Main::Instance().gameStateManager; }
  std::string Errors() { return std::exchange(errors_, {}); }  // since the last question
  Player player{[this] { Frames(); }};

 private:
  static std::string MakeFolder() {
    std::string name = std::filesystem::temp_directory_path() / "rufo-game-XXXXXX";
    if (!mkdtemp(name.data())) throw std::runtime_error("can't make a folder for the test");
    return name;
  }
  std::string folder_, errors_;
  engine::LogWatch watch_{[this](const engine::LogMessage& m) {
    if (IsFault(m)) errors_ += m.text + "\n";
  }};
  std::unique_ptr<Session> session_;
};

}  // namespace game
