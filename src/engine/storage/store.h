#pragma once
// The persistent key-value store: per key one slot with a 32-bit integer, a 32-bit real or a text. Writes stay in
// memory until Save; reading a slot as another kind gives the fallback. The player is told of a file that is damaged,
// can't be opened or can't be written (platform/notices.h). Main thread only.
#include <map>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

class Store {
 public:
  static Store& Instance();  // the running engine's, in the persistent folder

  explicit Store(std::string path);
  ~Store();
  Store(const Store&) = delete;

  bool Has(std::string_view key) const;
  int GetInt(std::string_view key, int fallback = 0) const;
  float GetFloat(std::string_view key, float fallback = 0) const;
  std::string GetText(std::string_view key, std::string_view fallback = {}) const;
  void SetInt(std::string_view key, int value);
  void SetFloat(std::string_view key, float value);
  void SetText(std::string_view key, std::string value);
  void Delete(std::string_view key);
  // Moves a value of any kind that its reader can't use to "<key>.damaged-<n>", and returns that key.
  std::string SetAside(std::string_view key);
  // What the save before the last one held when the store was opened: for a reader that finds its value damaged.
  std::string EarlierText(std::string_view key) const;
  const std::string& Path() const;
  std::map<std::string, std::string> Texts() const;  // every slot as a text, for those who compare whole states
  void DeleteAll();  // the next Save also removes the older copies that lie beside the file
  // Empties it on the disk now, and keeps it so: what is set afterwards stays in memory.
  void DeleteAllAndClose();
  bool Save();  // writes only when something changed; false when the disk refused
  // The same beside the game: a busy disk takes longer than a frame. What the disk refused is changed again.
  void SaveInBackground();
  void FinishSaving();  // waits for that

 private:
  struct Data;
  std::unique_ptr<Data> data_;
};

}  // namespace engine
