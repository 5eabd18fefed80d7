#pragma once
// The JSON texts that the SDK answers with. They come from outside: whoever reads one must expect it to be broken.
#include <optional>
#include <string>

#include "engine/content/fields_json.h"

namespace game {

struct RZSDKLoginSuccessInfo {
  int code = 0;
  std::string message, mode, account_name;
  int account_type = 0;
  std::string open_id, access_token, user_id;
  DESCRIBE(code, message, mode, account_name, account_type, open_id, access_token, user_id)
};

struct RZSDKUserCenterConfig {
  std::string app_id, app_key, platform_id, store_name, channel_id, single, distributor_id;
  DESCRIBE(app_id, app_key, platform_id, store_name, channel_id, single, distributor_id)
};

struct RZSDKPhoneNotchInfo {  // in pixels
  std::string brand;
  int screen_width = 0, screen_height = 0;
  bool is_notch_screen = false;
  int notch_width = 0, notch_height = 0;
  DESCRIBE(brand, screen_width, screen_height, is_notch_screen, notch_width, notch_height)
};

struct RZSDKPhoneMessages {
  std::string android_version_name;
  int platform_id = 1;
  DESCRIBE(android_version_name, platform_id)
};

struct RZSDKAdStatusInfo {
  std::string ad_status;
  std::string ad_type;  // "reward", "interstitial" or "banner"
  bool is_complete = false;
  std::string ad_view_config;  // JSON with a banner's size
  std::string ad_position_id, ad_errcode, ad_errmsg;
  DESCRIBE(ad_status, ad_type, is_complete, ad_view_config, ad_position_id, ad_errcode, ad_errmsg)
};

// Nothing when the text is no such record; `why` then receives the reason, which never quotes the text. An id may come
// as a number, too: who has paid must get his goods.
template <class Record>
std::optional<Record> ReadAnswer(const std::string& text, std::string* why = nullptr) {
  std::string reason = "not the expected record";
  engine::ReadOptions options;
  options.numbersAsTexts = true;
  try {
    const engine::Json json = engine::Json::Parse(text);
    Record record;
    if (json.IsObject() && engine::ReadRecord(json, record, options)) return record;
  } catch (const engine::JsonError& error) {
    reason = error.what();
  }
  if (why) *why = reason;
  return std::nullopt;
}

}  // namespace game
