/*
 * Checks when a flag returns to its first value: once the last Lock on it is released or goes out
 * of scope, or when it is set by hand. A Lock may also outlive its flag.
 */
#include <gtest/gtest.h>

#include "runner/character/lock.h"

namespace game {
namespace {

TEST(Locks, HoldUntilTheLastOfThemEnds) {
  Lockable canMove(true);
  Lock first;
  {
    Lock second;
    first.Take(canMove);
    second.Take(canMove);
    first.Release();
    // second still holds it, until its scope ends.
    EXPECT_FALSE(canMove);
  }
  EXPECT_TRUE(canMove);
}

TEST(Locks, EndWhenWhatTheyHoldIsFreedByHand) {
  Lockable canMove(true);
  Lock lock;
  lock.Take(canMove);
  canMove = true;
  EXPECT_TRUE(canMove);
  canMove = false;
  lock.Release();  // it holds nothing any more
  EXPECT_FALSE(canMove);
}

TEST(Locks, OutliveWhatTheyHold) {
  Lock lock;
  {
    Lockable isProtected(false);
    lock.Take(isProtected);
    EXPECT_TRUE(isProtected);
  }
  lock.Release();
}

}  // namespace
}  // namespace game
