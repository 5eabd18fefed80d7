#pragma once

namespace game {

// The ways to get rid of what is kept about a player.
struct AccountData {
  // Empties the store on the disk, with its older copy. Nothing is saved from then on until the next start: what is
  // still in memory would bring the player back.
  static void DeleteLocal();
  static void DeleteOnServer();  // for testers; the answer isn't read
  static void DeleteEverywhere();

  // Asks the publisher to cancel the account. When it agrees, the local data goes and the app ends a second later.
  static void Cancel();
};

}  // namespace game
