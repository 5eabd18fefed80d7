#pragma once
// Content that comes beside the game or from the web: a folder, or an archive with the same files in one. Downloaded
// archives stay in the cache folder, one for each version. Main thread only.
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Bundle {
 public:
  static std::shared_ptr<Bundle> Open(const std::string& path);  // null when it is missing or damaged
  ~Bundle();
  Bundle(const Bundle&) = delete;

  std::vector<std::string> Names() const;  // sorted, with "/" between folder and file
  // By the whole name, or by the file's own name in whatever folder it lies. Nothing when it is missing or damaged.
  std::optional<std::string> Read(std::string_view name) const;

  static constexpr int64_t kLargestFile = 64 << 20;  // bytes, unpacked; an archive that tells of more is damaged

 private:
  struct Entry {
    int64_t start = 0, packedSize = 0, size = 0;
  };
  Bundle() = default;
  bool ReadIndex();

  std::string path_;
  int archive_ = -1;  // -1 for a folder
  std::map<std::string, Entry, std::less<>> entries_;
};

bool PackBundle(const std::string& folder, const std::string& archive);

// A bundle on its way, for whoever looks once a frame.
class BundleRequest {
 public:
  bool Done() const;
  float Progress() const;                  // 0 to 1
  const std::string& Error() const;        // empty unless it failed
  std::shared_ptr<Bundle> Result() const;  // null until done, and when it failed
  void Cancel();                           // it is never done then
  struct State;
  std::shared_ptr<State> state;
};

// From the cache when it holds that version, else from the web into the cache. A version is the SHA-256 of its archive,
// in hexadecimal digits: an archive with another sum is never opened. Without a version it is always fetched anew, and
// opened as it comes. A plain path is opened where it lies.
// Versions are kept under the bundle's name; without one, under the last part of the address.
BundleRequest RequestBundle(const std::string& address, const std::string& version = {}, const std::string& name = {});
bool IsBundleCached(const std::string& address, const std::string& version, const std::string& name = {});
bool DeleteCachedBundles(const std::string& name);  // all versions
bool ClearBundleCache();

}  // namespace engine
