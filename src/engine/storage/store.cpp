#include "engine/storage/store.h"

#include <charconv>
#include <filesystem>
#include <future>
#include <map>
#include <variant>

#include "engine/objects/per_root.h"
#include "engine/platform/notices.h"
#include "engine/storage/digest.h"
#include "engine/storage/files.h"

namespace engine {
namespace {

using Slot = std::variant<int, float, std::string>;
using Slots = std::map<std::string, Slot, std::less<>>;

struct SharedStore {
  Store store{AppFolders().persistent + "/store"};
};
PerRoot<SharedStore> sharedStore;

// The file is text that people can read, too:
//   store 1 DIGEST-OF-THE-REST
//   int 5 2 coins=12
//   text 4 5 name=Robin
// The numbers are the sizes of key and value in bytes; both may hold any sign.
constexpr std::string_view kStoreMark = "store 1 ";
constexpr size_t kDigestSize = 32;
constexpr std::string_view kSlotKinds[] = {"int", "real", "text"};

std::string WriteSlots(const Slots& slots) {
  size_t size = 0;
  for (auto& [key, slot] : slots) {
    auto* text = std::get_if<std::string>(&slot);
    size += key.size() + (text ? text->size() : 0) + 64;
  }
  std::string out;
  out.reserve(size + 32);
  out.append(kStoreMark).append(kDigestSize, '0').append("\n");
  for (auto& [key, slot] : slots) {
    char number[32];
    std::string_view value;
    if (auto* text = std::get_if<std::string>(&slot)) {
      value = *text;
    } else {
      auto end = slot.index() == 0 ? std::to_chars(number, number + sizeof number, std::get<int>(slot)).ptr
                                   : std::to_chars(number, number + sizeof number, std::get<float>(slot)).ptr;
      value = {number, size_t(end - number)};
    }
    out.append(kSlotKinds[slot.index()]).append(" ").append(std::to_string(key.size())).append(" ");
    out.append(std::to_string(value.size())).append(" ").append(key).append("=").append(value).append("\n");
  }
  size_t body = kStoreMark.size() + kDigestSize + 1;
  out.replace(kStoreMark.size(), kDigestSize, QuickDigest(std::string_view(out).substr(body)));
  return out;
}

// Takes pieces off the front of a text; after a piece that doesn't fit it takes no more.
struct SlotReader {
  std::string_view rest;
  bool ok = true;

  std::string_view Take(size_t size, char end) {
    ok = ok && size < rest.size() && rest[size] == end;
    if (!ok) return {};
    std::string_view piece = rest.substr(0, size);
    rest.remove_prefix(size + 1);
    return piece;
  }
  std::string_view Word() { return Take(rest.find(' '), ' '); }
  template <class T>
  T Number(std::string_view text) {
    T value{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    ok = ok && error == std::errc() && end == text.data() + text.size();
    return value;
  }
};

bool ReadSlots(std::string_view text, Slots& slots) {
  SlotReader in{text};
  in.ok = text.starts_with(kStoreMark);
  if (in.ok) in.rest.remove_prefix(kStoreMark.size());
  std::string_view digest = in.Take(kDigestSize, '\n');
  in.ok = in.ok && digest == QuickDigest(in.rest);
  while (in.ok && !in.rest.empty()) {
    std::string_view kind = in.Word();
    auto keySize = in.Number<size_t>(in.Word()), valueSize = in.Number<size_t>(in.Word());
    std::string key(in.Take(keySize, '='));
    std::string_view value = in.Take(valueSize, '\n');
    if (kind == kSlotKinds[0])
      slots[key] = in.Number<int>(value);
    else if (kind == kSlotKinds[1])
      slots[key] = in.Number<float>(value);
    else if (kind == kSlotKinds[2])
      slots[key] = std::string(value);
    else
      in.ok = false;
  }
  return in.ok;
}

// In a folder that may not be entered, nobody can tell whether there is a file.
bool MayExist(const std::string& path) {
  std::error_code error;
  return std::filesystem::is_regular_file(path, error) || error == std::errc::permission_denied;
}

bool WriteStore(const std::string& path, std::string_view text, Old old) {
  NewFile file(path);
  file.Write(text);
  if (file.Commit(old)) return true;
  Notices::Tell("Your progress could not be saved to {0} ({1}).", {path, file.Failure()});
  return false;
}

}  // namespace

struct Store::Data {
  std::string path;
  Slots slots;
  Slots earlier;            // what the ".bak" file holds
  bool unreadable = false;  // the file may hold a sound record, so it is never written over
  bool changed = false;
  bool emptied = false;  // since the last Save
  bool closed = false;   // the file is to stay empty

  std::future<bool> writing;  // in the background
  bool writingEmptied = false;

  void FinishWriting() {
    if (!writing.valid() || writing.get()) return;
    changed = true;
    emptied |= writingEmptied;
  }
  void StartWriting(std::launch when) {
    FinishWriting();
    if (!changed || unreadable) return;
    Old old = emptied || closed ? Old::Drop : Old::Keep;
    writing = std::async(when, [path = path, text = closed ? WriteSlots({}) : WriteSlots(slots), old] {
      return WriteStore(path, text, old);
    });
    writingEmptied = std::exchange(emptied, false);
    changed = false;
  }

  template <class T>
  const T* Find(std::string_view key) const {
    auto found = slots.find(key);
    return found == slots.end() ? nullptr : std::get_if<T>(&found->second);
  }
  template <class T>
  void Set(std::string_view key, T value) {
    if (auto* old = Find<T>(key); old && *old == value) return;
    changed = true;
    auto found = slots.find(key);
    if (found == slots.end())
      slots.emplace(key, std::move(value));
    else
      found->second = std::move(value);
  }
};

Store& Store::Instance() { return sharedStore->store; }

Store::Store(std::string path) : data_(std::make_unique<Data>()) {
  data_->path = std::move(path);
  const std::string& file = data_->path;
  data_->unreadable = MayExist(file) && !ReadFile(file);
  auto read = [](std::string_view text, Slots& to) {
    Slots slots;
    const bool ok = ReadSlots(text, slots);
    if (ok) to = std::move(slots);
    return ok;
  };
  std::vector<std::string> setAside;
  const bool found = ReadFileSafely(
                         file, [&](std::string_view text) { return read(text, data_->slots); }, &setAside)
                         .has_value();
  if (auto text = ReadFile(file + ".bak")) read(*text, data_->earlier);

  if (data_->unreadable) {
    Notices::Tell("Your progress in {0} can't be opened.\nIt is left as it is, and nothing will be saved.", {file});
  } else if (!setAside.empty()) {
    Notices::Tell(found
                      ? "Your saved progress was damaged and is kept as {0}.\nThe game goes on from the save before it."
                      : "Your saved progress was damaged and is kept as {0}.\nA new game begins.",
                  {setAside.front()});
  }
}
Store::~Store() = default;

bool Store::Has(std::string_view key) const { return data_->slots.find(key) != data_->slots.end(); }

int Store::GetInt(std::string_view key, int fallback) const {
  auto* value = data_->Find<int>(key);
  return value ? *value : fallback;
}
float Store::GetFloat(std::string_view key, float fallback) const {
  auto* value = data_->Find<float>(key);
  return value ? *value : fallback;
}
std::string Store::GetText(std::string_view key, std::string_view fallback) const {
  auto* value = data_->Find<std::string>(key);
  return value ? *value : std::string(fallback);
}

void Store::SetInt(std::string_view key, int value) { data_->Set(key, value); }
void Store::SetFloat(std::string_view key, float value) { data_->Set(key, value); }
void Store::SetText(std::string_view key, std::string value) { data_->Set(key, std::move(value)); }

void Store::Delete(std::string_view key) {
  auto found = data_->slots.find(key);
  if (found == data_->slots.end()) return;
  data_->slots.erase(found);
  data_->changed = true;
}

std::string Store::SetAside(std::string_view key) {
  std::string copy;
  for (int n = 1; copy.empty() || Has(copy); ++n) copy = std::string(key) + ".damaged-" + std::to_string(n);
  if (auto found = data_->slots.find(key); found != data_->slots.end()) data_->slots[copy] = found->second;
  Delete(key);
  return copy;
}

std::string Store::EarlierText(std::string_view key) const {
  auto found = data_->earlier.find(key);
  auto* text = found == data_->earlier.end() ? nullptr : std::get_if<std::string>(&found->second);
  return text ? *text : std::string();
}

const std::string& Store::Path() const { return data_->path; }

std::map<std::string, std::string> Store::Texts() const {
  std::map<std::string, std::string> texts;
  for (auto& [key, slot] : data_->slots) {
    auto* text = std::get_if<std::string>(&slot);
    auto* whole = std::get_if<int>(&slot);
    texts[key] = text ? *text : whole ? std::to_string(*whole) : std::to_string(std::get<float>(slot));
  }
  return texts;
}

void Store::DeleteAll() {
  data_->earlier.clear();
  data_->slots.clear();
  data_->changed = data_->emptied = true;
}

void Store::DeleteAllAndClose() {
  DeleteAll();
  data_->closed = true;
  Save();
}

bool Store::Save() {
  data_->StartWriting(std::launch::deferred);
  data_->FinishWriting();
  return !data_->changed;
}

void Store::SaveInBackground() { data_->StartWriting(std::launch::async); }
void Store::FinishSaving() { data_->FinishWriting(); }

}  // namespace engine
