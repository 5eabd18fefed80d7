#pragma once

namespace game {

struct SignInData;

// A row of awards, one for each day on which the player takes it. Missed days lose nothing; after the last award the
// row begins anew.
class DailySignIn {
 public:
  static bool IsDue();  // today's award waits
  static int Taken();   // awards of the current row; all of them on the day of its last
  static const SignInData*
  Take();  // marks today, and gives the award that the caller grants and saves; null without one
  static void MarkToday();
};

}  // namespace game
