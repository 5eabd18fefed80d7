#pragma once
#include <map>
#include <memory>
#include <string>

#include "engine/objects/delegate.h"
#include "foundation/threading/singleton.h"

namespace game {

// Fetches newer tables from the content server. Its folder for this version and A/B group holds a manifest, "ver.txt":
// "name#tag|name#tag". Files whose tag changed since the last complete download come over, each is checked and put in
// its place whole. "Finish_Down" is "0" from the first change until everything is there: then the loader stays away
// from the files, and the next start fetches them all.
class RZFileManager : public Singleton<RZFileManager> {
 public:
  void BeginTableDownload(engine::Delegate<void()> finish);  // once after each login; a newer one replaces it

  using Manifest = std::map<std::string, std::string>;                     // tags by file name
  static bool StringToArray(const std::string& text, Manifest& manifest);  // false when an entry is no good

 private:
  struct Download;
  void ManifestArrived(const std::shared_ptr<Download>& download, const std::string& text);
  void FileArrived(const std::shared_ptr<Download>& download, const std::string& name, const std::string& data);
  void FinishConfigDownCallback(const Download& download);

  std::shared_ptr<Download> current_;
};

}  // namespace game
