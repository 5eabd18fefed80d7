#pragma once
// Switches and ids of this edition. They have these values at every start of the root; OpenPay and the debug switches
// change while it runs.
#include <string>

namespace game {

struct AppConst {
  bool IsDebugPanel = false;
  bool IsBlDebug = false;  // debug controls on screens, frame rate
  bool IsBlDebugLog = false;
  bool IsOpenLog = false;  // the engine's console log
  bool IsRelease = true;   // servers and log settings of the release
  bool IsAd = true;
  bool OpenPay = true;      // the mall's paid part; the mall decides it anew each time
  bool IsSdk = true;        // the publisher's SDK logs in before the game starts
  bool IsSeverJson = true;  // tables may come from the content server
  bool WeatherSysOpen = false;
  bool IsOpenTestInterfaceBtn = false;

  // Channels, as the SDK's platform id names them.
  static constexpr int ohayo_ios = 272, kuaishou = 268, toutiao = 154, tencent = 273, vivo = 8, m4399 = 50, taptap = 58,
                       oppo = 6;
  static constexpr int GlobalAppid = 199, ChinaAppid = 150;  // app ids of the two editions

  static AppConst& Get();
};

}  // namespace game
