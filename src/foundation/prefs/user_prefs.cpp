/*
 * Gives typed access by key to the one Store. Bools and ints are kept as ints and floats as
 * floats; longs, doubles, times, JSON, lists and digests are kept as texts, so a key must be read
 * by the getter that pairs with its setter. Setters change only the Store and leave the request
 * for a save to the caller. Save writes now, SaveDelayed posts one shared write, and both fire the
 * same event first so that listeners can still set keys.
 */
#include "foundation/prefs/user_prefs.h"

#include "engine/objects/per_root.h"
#include "engine/storage/store.h"
#include "foundation/threading/executor.h"
#include "foundation/util/crypto_utils.h"
#include "foundation/util/string_utils.h"

namespace game {

using namespace engine;

namespace {

// Shared by Save, SaveDelayed and the posted function: pending is true exactly while one delayed
// save waits in the executor.
struct Saving {
  Ref<MainExecutor> executor;
  bool pending = false;  // a delayed save was posted and hasn't run
  Event<> onBeforeSave;
};
PerRoot<Saving> saving;

void SaveWhatWaited() {
  // Cleared before the event, so a listener that calls SaveDelayed gets a new save posted instead
  // of relying on this one.
  saving->pending = false;
  saving->onBeforeSave();
  Store::Instance().SaveInBackground();
}

Store& TheStore() { return Store::Instance(); }

// A number that is stored as a text.
template <class T>
std::optional<T> FindNumber(std::string_view key) {
  T value{};
  if (!ParseNumber(TheStore().GetText(key), value)) return std::nullopt;
  return value;
}

template <class T, class Get, class Set>
std::optional<T> Exchange(std::string_view key, T value, Get get, Set set) {
  std::optional<T> previous;
  // Read before set overwrites it. HasKey tells an absent key from a stored zero or false, which
  // get alone would return alike.
  if (UserPrefs::HasKey(key)) previous = get(key, T{});
  set(key, std::move(value));
  return previous;
}

// The digest lives in the same Store under the Base64 form of the key, so it doesn't overwrite the
// text it belongs to.
std::string HashKey(std::string_view key) { return CryptoUtils::Base64(key); }
std::string HashOf(std::string_view value, std::string_view suffix) {
  return CryptoUtils::Sha1(std::string(value).append(suffix));
}

}  // namespace

bool UserPrefs::HasKey(std::string_view key) { return TheStore().Has(key); }
// Leaves a digest made by SetHash in place, as that has its own key; RemoveHash deletes it.
void UserPrefs::Remove(std::string_view key) { TheStore().Delete(key); }
void UserPrefs::Clear() { TheStore().DeleteAll(); }

// The fallback passes through as 0 or 1. A stored 2 reads as true, a stored 0 or -1 as false.
bool UserPrefs::GetBool(std::string_view key, bool fallback) { return TheStore().GetInt(key, fallback) > 0; }
int UserPrefs::GetInt(std::string_view key, int fallback) { return TheStore().GetInt(key, fallback); }
int64_t UserPrefs::GetLong(std::string_view key, int64_t fallback) {
  return FindNumber<int64_t>(key).value_or(fallback);
}
float UserPrefs::GetFloat(std::string_view key, float fallback) { return TheStore().GetFloat(key, fallback); }
double UserPrefs::GetDouble(std::string_view key, double fallback) {
  return FindNumber<double>(key).value_or(fallback);
}
std::string UserPrefs::GetString(std::string_view key, std::string_view fallback) {
  return TheStore().GetText(key, fallback);
}
std::optional<std::string> UserPrefs::FindString(std::string_view key) {
  if (!HasKey(key)) return std::nullopt;
  return GetString(key);
}
DateTime UserPrefs::GetDateTime(std::string_view key, DateTime fallback) {
  // The fallback is packed into a long as well, so an absent key and an unreadable number both end
  // in the same conversion back.
  return DateTime::FromBinary(GetLong(key, fallback.ToBinary()));
}
Json UserPrefs::GetJson(std::string_view key, Json fallback) {
  const std::optional<std::string> text = FindString(key);
  if (!text) return fallback;
  // SetJson stores null as an empty text. That is a stored value, so it reads as null and not as
  // the fallback.
  if (text->empty()) return {};
  try {
    return Json::Parse(*text);
  } catch (const JsonError&) {
    return fallback;
  }
}

void UserPrefs::SetBool(std::string_view key, bool value) { TheStore().SetInt(key, value); }
void UserPrefs::SetInt(std::string_view key, int value) { TheStore().SetInt(key, value); }
void UserPrefs::SetLong(std::string_view key, int64_t value) {
  TheStore().SetText(key, StringUtils::ToUniString(value));
}
void UserPrefs::SetFloat(std::string_view key, float value) { TheStore().SetFloat(key, value); }
void UserPrefs::SetDouble(std::string_view key, double value) {
  TheStore().SetText(key, StringUtils::ToUniString(value));
}
void UserPrefs::SetString(std::string_view key, std::string value) { TheStore().SetText(key, std::move(value)); }
void UserPrefs::SetDateTime(std::string_view key, DateTime value) {
  // Only a local time is converted; the other kinds are stored as they are.
  SetLong(key, (value.kind == DateKind::Local ? value.ToUtc() : value).ToBinary());
}
void UserPrefs::SetJson(std::string_view key, const Json& value) {
  SetString(key, value.IsNull() ? std::string() : WriteQuotedJson(value));
}

std::optional<bool> UserPrefs::SetBoolAndReturnPrevious(std::string_view key, bool value) {
  return Exchange(key, value, GetBool, SetBool);
}
std::optional<int> UserPrefs::SetIntAndReturnPrevious(std::string_view key, int value) {
  return Exchange(key, value, GetInt, SetInt);
}
std::optional<int64_t> UserPrefs::SetLongAndReturnPrevious(std::string_view key, int64_t value) {
  // Goes past Exchange, since a key can exist with a text that is no number: that gives nothing
  // here, where Exchange would give 0.
  auto previous = FindNumber<int64_t>(key);
  SetLong(key, value);
  return previous;
}
std::optional<float> UserPrefs::SetFloatAndReturnPrevious(std::string_view key, float value) {
  return Exchange(key, value, GetFloat, SetFloat);
}
std::optional<double> UserPrefs::SetDoubleAndReturnPrevious(std::string_view key, double value) {
  auto previous = FindNumber<double>(key);
  SetDouble(key, value);
  return previous;
}
std::optional<std::string> UserPrefs::SetStringAndReturnPrevious(std::string_view key, std::string value) {
  auto previous = FindString(key);
  SetString(key, std::move(value));
  return previous;
}

UserPrefs::Texts UserPrefs::GetCollectionAsList(std::string_view key, Texts fallback) {
  const std::optional<std::string> text = FindString(key);
  if (!text) return fallback;
  // Compared before the split, because the marker itself has commas and would otherwise come back
  // as elements.
  if (*text == EmptyCollectionValue) return {};
  return StringUtils::CommaDelimitedListToStringList(*text);
}
std::list<std::string> UserPrefs::GetCollectionAsLinkedList(std::string_view key, std::list<std::string> fallback) {
  // The fallback has another type than the list getter takes, so absence is settled here. A stored
  // empty list gives an empty result, not the fallback.
  if (!HasKey(key)) return fallback;
  Texts texts = GetCollectionAsList(key);
  return {texts.begin(), texts.end()};
}
std::unordered_set<std::string> UserPrefs::GetCollectionAsHashSet(std::string_view key,
                                                                  std::unordered_set<std::string> fallback) {
  if (!HasKey(key)) return fallback;
  Texts texts = GetCollectionAsList(key);
  // Duplicates collapse and the stored order is lost.
  return {texts.begin(), texts.end()};
}
std::queue<std::string> UserPrefs::GetCollectionAsQueue(std::string_view key, std::queue<std::string> fallback) {
  if (!HasKey(key)) return fallback;
  Texts texts = GetCollectionAsList(key);
  return std::queue<std::string>({texts.begin(), texts.end()});
}
UserPrefs::TextStack UserPrefs::GetCollectionAsStack(std::string_view key, TextStack fallback) {
  // The vector becomes the stack's container and its back is the top: a stored "a,b,c" has c on
  // top.
  return HasKey(key) ? TextStack(GetCollectionAsList(key)) : std::move(fallback);
}

void UserPrefs::SetCollection(std::string_view key, const Texts& value) {
  SetString(key,
            value.empty() ? std::string(EmptyCollectionValue) : StringUtils::CollectionToCommaDelimitedString(value));
}
void UserPrefs::SetCollection(std::string_view key, TextStack value) {
  Texts texts;
  // With c on top of b and a, this stores "c,b,a", which GetCollectionAsStack reads back with a on
  // top.
  for (; !value.empty(); value.pop()) texts.push_back(value.top());
  SetCollection(key, texts);
}

void UserPrefs::SetMainExecutor(MainExecutor* executor) { saving->executor = executor; }

Event<>& UserPrefs::OnBeforeSave() { return saving->onBeforeSave; }

void UserPrefs::SaveDelayed(double delaySecs) {
  if (!saving->executor) return Save();
  // A second request doesn't move the first: asked at 0 s and again at 1 s with a delay of 1.2 s,
  // the save runs at 1.2 s and includes what was set until then.
  if (std::exchange(saving->pending, true)) return;
  saving->executor->PostDelayed(&SaveWhatWaited, delaySecs);
}

void UserPrefs::Save() {
  // This write covers what the posted one was for. The function's address identifies the schedule,
  // so it must be the one that SaveDelayed posts.
  if (saving->executor && saving->pending) saving->executor->RemoveAllSchedules(&SaveWhatWaited);
  saving->pending = false;
  saving->onBeforeSave();
  TheStore().Save();
}

void UserPrefs::SetHash(std::string_view key, std::string_view value, std::string_view hashSuffix) {
  // A value without text removes the digest, so none is left over from an earlier value.
  if (StringUtils::HasText(value))
    SetString(HashKey(key), HashOf(value, hashSuffix));
  else
    RemoveHash(key);
}
bool UserPrefs::CheckHash(std::string_view key, std::string_view value, std::string_view hashSuffix) {
  // Mirrors SetHash: a value without text has no digest and counts as matching. For any other
  // value a missing digest reads as an empty text and fails.
  return !StringUtils::HasText(value) || GetString(HashKey(key)) == HashOf(value, hashSuffix);
}
void UserPrefs::RemoveHash(std::string_view key) { Remove(HashKey(key)); }

}  // namespace game
