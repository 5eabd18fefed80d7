/*
 * Makes particles, clip animations, state players and sequences run at the speed of the game's
 * time. Effects add their players to one of four sets and take them out again; a player that joins
 * gets the current speed at once. After Init, a change of the game's time reaches all sets through
 * SetTimeScale. ResetAll brings the players back to normal speed and ends what particles,
 * animations and sequences still show.
 */
#include "runner/effects/game_time_manager.h"

#include <algorithm>

#include "engine/clips/state_player.h"
#include "engine/drawing/particle_system.h"
#include "engine/objects/per_root.h"
#include "runner/core/game_time.h"
#include "sequencing/plover_sequence.h"

namespace game {

namespace {

constexpr const char* PLOVER_STOP_BOOKMARK = "Stop";

// One name for all kinds lets PlayerSet and SetTimeScale treat them alike. An overload for a
// further kind in this namespace must stand above PlayerSet, or the template won't find it.
void SetSpeed(engine::ParticleSystem& player, float speed) { player.simulationSpeed = speed; }
void SetSpeed(engine::StatePlayer& player, float speed) { player.SetSpeed(speed); }
void SetSpeed(sequencing::PloverSequence& player, float speed) { player.SetTimeScale(double(speed)); }
void SetSpeed(engine::ClipAnimation& player, float speed) {
  // The speed belongs to the clip, not to its player; without a default clip nothing is set.
  if (engine::ClipState* clip = player.State(player.defaultClip)) clip->speed = speed;
}

template <class T>
class PlayerSet {
 public:
  PlayerSet() { players_.reserve(512); }  // more than a run has: its steps take no memory
  void Add(const GameTimeManager::List<T>& players, float speed) {
    for (auto& player : players) {
      // Two effects may give the same player, or one list may hold it twice; it is kept once. Null
      // entries are skipped.
      if (!player || std::find(players_.begin(), players_.end(), player) != players_.end()) continue;
      players_.push_back(player);
      SetSpeed(*player, speed);
    }
  }
  void Remove(const GameTimeManager::List<T>& players) {  // players that no longer exist go as well
    std::erase_if(players_, [&](auto& player) {
      return !player || std::find(players.begin(), players.end(), player) != players.end();
    });
  }
  template <class F>
  void ForEach(F&& call) {
    // The index and the size read anew at each step stay usable when the vector grows or shrinks
    // during a call; an iterator might not.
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
  float speed = 1;  // kept for effects that join later, perhaps in the middle of a slow motion
  // Gives the time event an object to call and passes the scale on to the static method.
  void SetTimeScale(float scale) { GameTimeManager::SetTimeScale(scale); }
};
engine::PerRoot<Players> all;

template <class T>
void AddTo(PlayerSet<T> Players::*set, const GameTimeManager::List<T>& players) {
  ((*all).*set).Add(players, all->speed);
}

template <class T>
void RemoveFrom(PlayerSet<T> Players::*set, const GameTimeManager::List<T>& players) {
  if (all.Exists()) ((*all).*set).Remove(players);  // the last effects may end after it
}

}  // namespace

void GameTimeManager::Init() { GameTime::GameTimeChanged().Add(&*all, &Players::SetTimeScale); }

void GameTimeManager::SetTimeScale(float scale) {
  // Stored before the players are told, so that one that joins during the loops gets the new speed
  // too.
  all->speed = scale;
  auto set = [scale](auto& player) { SetSpeed(player, scale); };
  all->ParticleSystems.ForEach(set);
  all->Animations.ForEach(set);
  all->PloverSequences.ForEach(set);
  all->Animators.ForEach(set);
}

void GameTimeManager::ResetAll() {
  // Comes first, because a sequence that plays its "Stop" part below would crawl in a slow motion
  // and stand still at scale 0. State players get nothing more than this.
  SetTimeScale(1);
  all->ParticleSystems.ForEach([](auto& player) { player.Clear(false); });
  all->Animations.ForEach([](auto& player) {
    if (player.State(player.defaultClip)) player.Stop();
  });
  all->PloverSequences.ForEach([](auto& player) {
    // A sequence with this bookmark plays its own way out; the others are simply stopped.
    if (player.BookmarkExists(PLOVER_STOP_BOOKMARK))
      player.Play(PLOVER_STOP_BOOKMARK, true);
    else
      player.Stop();
  });
}

// The four methods that add differ only in the set they name; AddTo supplies the speed.
void GameTimeManager::TryAddToParticleSystemList(const List<engine::ParticleSystem>& players) {
  AddTo(&Players::ParticleSystems, players);
}
void GameTimeManager::TryAddToAnimationsList(const List<engine::ClipAnimation>& players) {
  AddTo(&Players::Animations, players);
}
void GameTimeManager::TryAddToAnimatorsList(const List<engine::StatePlayer>& players) {
  AddTo(&Players::Animators, players);
}
void GameTimeManager::TryAddToPloverSequenceList(const List<sequencing::PloverSequence>& players) {
  AddTo(&Players::PloverSequences, players);
}
// A player that is taken out keeps the speed it had last; later changes no longer reach it.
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
