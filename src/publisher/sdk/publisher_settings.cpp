#include "publisher/sdk/publisher_settings.h"

#include "engine/objects/per_root.h"
#include "engine/platform/log.h"
#include "engine/storage/files.h"
#include "publisher/sdk/sdk_answers.h"

namespace game {

namespace {

struct Loaded {
  Loaded() {
    const std::string path = engine::AppFolders().persistent + "/publisher.json";
    const std::optional<std::string> text = engine::ReadFile(path);
    if (!text) return;
    std::string why;
    if (auto read = ReadAnswer<PublisherSettings>(*text, &why))
      settings = *read;
    else
      engine::LogError(path + " can't be read: " + why);
  }
  PublisherSettings settings;
};
engine::PerRoot<Loaded> loaded;

}  // namespace

const PublisherSettings& PublisherSettings::Get() { return loaded->settings; }

}  // namespace game
