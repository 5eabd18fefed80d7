#pragma once
#include "engine/objects/object.h"

namespace game {

// The balances that the hub's top panel shows, on their way to the real ones: it takes the targets from the inventory,
// waits, and adds 60 steps a second. The record outlives the panel, so that a balance earned elsewhere counts up when
// the player comes back.
class CoinChangeAniController : public engine::Object {
 public:
  void Init();          // once, with the record loaded
  void TakeBalances();  // as a run begins: what he had before it he has seen on other screens
  void UpdateData(int coin, int jade, int gems) {
    last_Coin = coin;
    last_Token = jade;
    last_Gems = gems;
  }

  void OnItemChanged(const engine::Value&);  // what is spent on any screen doesn't count up again on the next one

  int last_Coin = 0, last_Token = 0, last_Gems = 0;  // what the player saw last
  bool isInit = false;
  int int_CoinTarget = 0, int_TokenTarget = 0, int_GemsTarget = 0;
  int int_CurrentCoin = 0, int_CurrentToken = 0, int_CurrentGems = 0;
  bool StartChangeCoin = false;                                           // it counts
  int int_CoinAddRange = 0, int_TokenAddRange = 0, int_GemsAddRange = 0;  // a step
  float m_DelayTime = -1;    // seconds until the next step; below 0 nothing waits
  float m_SetDelayTime = 1;  // of a new count
};

}  // namespace game
