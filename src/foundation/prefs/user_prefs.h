#pragma once
// Settings, flags, times and small records that last between runs, by key. Writes count at once for every reader; they
// reach the disk with the next save. An absent key, or a text that doesn't parse, reads as the given default. Main
// thread.
#include <cstdint>
#include <list>
#include <optional>
#include <queue>
#include <stack>
#include <string>
#include <string_view>
#include <unordered_set>
#include <vector>

#include "engine/objects/delegate.h"
#include "engine/platform/date_time.h"
#include "engine/text/json.h"

namespace game {

class MainExecutor;

class UserPrefs {
 public:
  // How an empty list is stored: no list of texts has this form.
  static constexpr std::string_view EmptyCollectionValue = "Vostu,Kel,brimOnWaxe,pRuQ,oTavi,mu,zGor,Lindo,y";
  static_assert(EmptyCollectionValue.size() == 47);

  static bool HasKey(std::string_view key);
  static void Remove(std::string_view key);
  static void Clear();  // every key of the app

  static bool GetBool(std::string_view key, bool fallback = false);
  static int GetInt(std::string_view key, int fallback = 0);
  static int64_t GetLong(std::string_view key, int64_t fallback = 0);
  static float GetFloat(std::string_view key, float fallback = 0);
  static double GetDouble(std::string_view key, double fallback = 0);
  static std::string GetString(std::string_view key, std::string_view fallback = {});
  static std::optional<std::string> FindString(std::string_view key);
  static engine::DateTime GetDateTime(std::string_view key, engine::DateTime fallback = {});
  static engine::Json GetJson(std::string_view key, engine::Json fallback = {});  // null when none was stored

  static void SetBool(std::string_view key, bool value);
  static void SetInt(std::string_view key, int value);
  static void SetLong(std::string_view key, int64_t value);
  static void SetFloat(std::string_view key, float value);
  static void SetDouble(std::string_view key, double value);
  static void SetString(std::string_view key, std::string value);
  static void SetDateTime(std::string_view key, engine::DateTime value);  // a local time comes back as UTC
  static void SetJson(std::string_view key, const engine::Json& value);

  // Nothing when there was no value, or none that could be read.
  static std::optional<bool> SetBoolAndReturnPrevious(std::string_view key, bool value);
  static std::optional<int> SetIntAndReturnPrevious(std::string_view key, int value);
  static std::optional<int64_t> SetLongAndReturnPrevious(std::string_view key, int64_t value);
  static std::optional<float> SetFloatAndReturnPrevious(std::string_view key, float value);
  static std::optional<double> SetDoubleAndReturnPrevious(std::string_view key, double value);
  static std::optional<std::string> SetStringAndReturnPrevious(std::string_view key, std::string value);

  // Lists of texts, joined by commas without quoting: a comma within an element splits it.
  using Texts = std::vector<std::string>;
  using TextStack = std::stack<std::string, Texts>;
  static Texts GetCollectionAsList(std::string_view key, Texts fallback = {});
  static std::list<std::string> GetCollectionAsLinkedList(std::string_view key, std::list<std::string> fallback = {});
  static std::unordered_set<std::string> GetCollectionAsHashSet(std::string_view key,
                                                                std::unordered_set<std::string> fallback = {});
  static std::queue<std::string> GetCollectionAsQueue(std::string_view key, std::queue<std::string> fallback = {});
  static TextStack GetCollectionAsStack(std::string_view key, TextStack fallback = {});  // the last one on top
  static void SetCollection(std::string_view key, const Texts& value);
  static void SetCollection(std::string_view key, TextStack value);  // from the top: each round trip turns it over

  // Many features ask for a save in a row: the first request's one serves them all, beside the game. Without an
  // executor it happens now.
  static void SaveDelayed(double delaySecs = 1.2);
  static void Save();  // on the disk when this returns
  static void SetMainExecutor(MainExecutor* executor);
  // Before each write, for those who keep in memory what belongs to the keys: a kill never finds half of a change.
  static engine::Event<>& OnBeforeSave();

  // A digest beside a text shows whether it was edited outside the app. The suffix is the caller's secret.
  static void SetHash(std::string_view key, std::string_view value, std::string_view hashSuffix);
  static bool CheckHash(std::string_view key, std::string_view value, std::string_view hashSuffix);
  static void RemoveHash(std::string_view key);
};

}  // namespace game
