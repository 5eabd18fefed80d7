#include "runner/effects/game_time_manager.h"

#include <algorithm>

#include "engine/clips/state_player.h"
#include "engine/drawing/particle_system.h"
#include "engine/per_root.h"
#include "runner/core/game_time.h"
#include "sequencing/plover_sequence.h"

namespace game {

namespace {

constexpr const char* PLOVER_STOP_BOOKMARK = "Stop";

template <class T>
class PlayerSet {
 public:
  void Add(const GameTimeManager::List<T>& players) {
    for (auto& player : players)
      if (player && std::find(players_.begin(), players_.end(), player) == players_.end()) players_.push_back(player);
  }
  void Remove(const GameTimeManager::List<T>& players) {  // and those that have ended
    std::erase_if(players_, [&](auto& player) {
      return !player || std::find(players.begin(), players.end(), player) != players.end();
    });
  }
  template <class F>
  void ForEach(F&& call) {
    for (size_t i = 0; i < players_.size(); ++i)  // a sequence that ends may add or remove others
      if (T* player = players_[i].Get()) call(*player);
  }

 private:
  GameTimeManager::List<T> players_;
};

struct Players : engine::Object {
  PlayerSet<engine::ParticleSystem> ParticleSystems;
  PlayerSet<engine::ClipAnimation> Animations;
  PlayerSet<engine::StatePlayer> Animators;
  PlayerSet<sequencing::PloverSequence> PloverSequences;
  void SetTimeScale(float scale) { GameTimeManager::SetTimeScale(scale); }
};
engine::PerRoot<Players> all;

void SetSpeed(engine::ClipAnimation& player, float speed) {
  if (engine::ClipState* clip = player.State(player.defaultClip)) clip->speed = speed;
}

template <class T>
void RemoveFrom(PlayerSet<T> Players::*set, const GameTimeManager::List<T>& players) {
  if (all.Exists()) ((*all).*set).Remove(players);  // the last effects may end after it
}

}  // namespace

void GameTimeManager::Init() { GameTime::GameTimeChanged().Add(&*all, &Players::SetTimeScale); }

void GameTimeManager::SetTimeScale(float scale) {
  all->ParticleSystems.ForEach([&](auto& player) { player.simulationSpeed = scale; });
  all->Animations.ForEach([&](auto& player) { SetSpeed(player, scale); });
  all->PloverSequences.ForEach([&](auto& player) { player.SetTimeScale(double(scale)); });
  all->Animators.ForEach([&](auto& player) { player.SetSpeed(scale); });
}

void GameTimeManager::ResetAll() {
  all->ParticleSystems.ForEach([](auto& player) {
    player.simulationSpeed = 1;
    player.Clear(false);
  });
  all->Animations.ForEach([](auto& player) {
    if (!player.State(player.defaultClip)) return;
    SetSpeed(player, 1);
    player.Stop();
  });
  all->PloverSequences.ForEach([](auto& player) {
    player.SetTimeScale(1);
    if (player.BookmarkExists(PLOVER_STOP_BOOKMARK))
      player.Play(PLOVER_STOP_BOOKMARK, true);
    else
      player.Stop();
  });
  all->Animators.ForEach([](auto& player) { player.SetSpeed(1); });
}

void GameTimeManager::TryAddToParticleSystemList(const List<engine::ParticleSystem>& players) {
  all->ParticleSystems.Add(players);
}
void GameTimeManager::TryAddToAnimationsList(const List<engine::ClipAnimation>& players) {
  all->Animations.Add(players);
}
void GameTimeManager::TryAddToAnimatorsList(const List<engine::StatePlayer>& players) { all->Animators.Add(players); }
void GameTimeManager::TryAddToPloverSequenceList(const List<sequencing::PloverSequence>& players) {
  all->PloverSequences.Add(players);
}
void GameTimeManager::TryRemoveFromParticleSystemList(const List<engine::ParticleSystem>& players) {
  RemoveFrom(&Players::ParticleSystems, players);
}
void GameTimeManager::TryRemoveFromAnimationsList(const List<engine::ClipAnimation>& players) {
  RemoveFrom(&Players::Animations, players);
}
void GameTimeManager::TryRemoveFromAnimatorsList(const List<engine::StatePlayer>& players) {
  RemoveFrom(&Players::Animators, players);
}
void GameTimeManager::TryRemoveFromPloverSequenceList(const List<sequencing::PloverSequence>& players) {
  RemoveFrom(&Players::PloverSequences, players);
}

}  // namespace game
