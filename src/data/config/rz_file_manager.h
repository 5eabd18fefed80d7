#pragma once
#include <map>
#include <memory>
#include <string>

#include "engine/objects/delegate.h"
#include "foundation/threading/singleton.h"

namespace game {

// Fetches newer tables from the content server. Its folder for this version and A/B group holds a manifest, "ver.txt":
// "name#tag|name#tag". A download has a folder of its own: files whose tag changed since the last one from the same
// place come over, the others are copied. Once everything is there and can be read, the new folder counts, and until
// then the old one does. "Finish_Down" is "0" meanwhile.
class RZFileManager : public Singleton<RZFileManager> {
 public:
  void BeginTableDownload(engine::Delegate<void()> finish);  // once after each login; a newer one replaces it

  using Manifest = std::map<std::string, std::string>;                     // tags by file name
  static bool StringToArray(const std::string& text, Manifest& manifest);  // false when an entry is no good

 private:
  struct Download;
  void FetchNext(const std::shared_ptr<Download>& download);
  void ManifestArrived(const std::shared_ptr<Download>& download, const std::string& text);
  void FileArrived(const std::shared_ptr<Download>& download, const std::string& name, const std::string& data);
  static void FinishConfigDownCallback(const Download& download);

  std::shared_ptr<Download> current_;
};

}  // namespace game
