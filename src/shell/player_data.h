#pragma once
namespace game {

struct LoginBody;
class RZItemMgr;

// What the player has done, as it is saved, and what he owns. Both are there from the first login on.
LoginBody& Record();
RZItemMgr& Items();

}  // namespace game
