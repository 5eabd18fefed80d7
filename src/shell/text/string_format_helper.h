#pragma once
#include <string>

#include "engine/geometry/math.h"
#include "engine/text/format.h"

namespace game {

// Amounts of currency as texts.
struct StringFormatHelper {
  static std::string FormatCurrencyAmountShort(int amount) {  // 9,999  12.3K  1.2M
    if (amount >= 10000 && amount < 1000000) return engine::Format("{0:#,0.0}K", Tenths(amount, 100));
    return FormatCurrencyAmountSemiShort(amount);
  }
  static std::string FormatCurrencyAmountSemiShort(int amount) {  // 999,999  1.2M
    if (amount >= 1000000) return engine::Format("{0:#,0.0}M", Tenths(amount, 100000));
    return FormatCurrencyAmountLong(amount);
  }
  static std::string FormatCurrencyAmountLong(int amount) { return engine::Format("{0:#,0}", amount); }
  static std::string FormatCurrencyAmountLongSigned(int amount) {  // +1,234  +0  -5
    return (amount < 0 ? "" : "+") + FormatCurrencyAmountLong(amount);
  }

 private:
  static float Tenths(int amount, float unit) { return std::trunc(float(amount) / unit) / 10; }
};

}  // namespace game
