#pragma once

namespace game {

// What kind of build this is. Development builds show the debug panels.
struct BuildConfig {
  static constexpr bool IsDevel = false;
  static constexpr bool IsProd = false;
  static constexpr bool IsRelease = true;
  static constexpr bool IsProdOrDevel = IsProd || IsDevel;
};

}  // namespace game
