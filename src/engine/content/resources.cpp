/*
 * Finds the content files, loads each path on demand and keeps the results for the root. The
 * library lists the folder once and maps a path without extension to its files. Load tries these
 * in turn, JSON through the template reader and other extensions through the registered readers,
 * and keeps the first object made. Parsed JSON is cached apart from the objects, so that includes
 * can share it, and each document gets a number that leads from a value back to its file.
 */
#include "engine/content/resources.h"

#include "engine/content/template_reader.h"
#include "engine/objects/per_root.h"
#include "engine/objects/scene_object.h"
#include "engine/objects/time.h"
#include "engine/objects/world.h"
#include "engine/platform/log.h"
#include "engine/storage/files.h"

namespace engine {

CLASS(Asset);
CLASS(TextAsset);

namespace {

struct Source {
  std::string file;       // the whole name
  std::string extension;  // such as "json"
};

// An object together with the assets spelt out inside it; erasing the entry destroys both.
struct Loaded {
  std::unique_ptr<Object> object;
  OwnedAssets parts;
};

// Together with std::equal_to<> this lets `loaded` be searched by a string_view without building a
// string.
struct PathHash : std::hash<std::string_view> {
  using is_transparent = void;
};

struct Library {
  std::map<std::string, std::vector<Source>, std::less<>> sources;  // by path
  std::unordered_map<std::string, std::vector<Loaded>, PathHash, std::equal_to<>> loaded;
  std::map<std::string, std::unique_ptr<Json>, std::less<>> documents;
  std::deque<std::string> documentFiles;  // by the source number of their values, which begins at 1
  std::vector<std::pair<std::string, const ClassInfo*>> loading;  // to find files that need one another
  int faults = 0;

  Library() {
    for (const std::string& file : ListFiles(AppFolders().content, true)) {
      // "sprites/coin.png" is listed under "sprites/coin" with the extension "png". A file without
      // a point, or with its last point in a folder's name, is left out.
      size_t point = file.rfind('.');
      if (point == std::string::npos || file.find('/', point) != std::string::npos) continue;
      sources[file.substr(0, point)].push_back({AppFolders().content + "/" + file, file.substr(point + 1)});
    }
  }
};
PerRoot<Library> library;

std::map<std::string, std::vector<Resources::Reader>>& Readers() {  // filled once, before the first root
  // Made on first use and never freed, so static initialisers can add to it in whatever order they
  // run.
  static auto* readers = new std::map<std::string, std::vector<Resources::Reader>>;
  return *readers;
}

Loaded ReadDocument(const std::string& path, const ClassInfo& type) {
  Loaded loaded;
  const Json* document = ContentDocument(path);
  if (!document) return loaded;
  bool wantsTree = &type == &ClassOf<SceneObject>();
  // A document with a class is an asset, one without is a tree. When the two sides are equal the
  // document is of the other sort and is passed over without a fault.
  if (wantsTree == document->Has("class")) return loaded;
  // An unknown class name gives null here and goes on to ReadAsset, which reports it.
  const ClassInfo* own = wantsTree ? nullptr : ClassInfo::Find((*document)["class"].AsText());
  if (own && !own->IsA(type)) return loaded;  // a picture may lie beside its atlas under the same name
  if (wantsTree)
    loaded.object = ReadTemplate(*document, path + ".json", loaded.parts);
  else
    loaded.object = ReadAsset(*document, path + ".json", type, loaded.parts);
  return loaded;
}

}  // namespace

void Resources::AddReader(std::string extension, Reader reader) {
  Readers()[std::move(extension)].push_back(std::move(reader));
}

const Json* ContentDocument(const std::string& path) {
  if (auto known = library->documents.find(path); known != library->documents.end()) return known->second.get();
  // The empty entry is made before the file is read, so a missing or malformed file is remembered
  // as null and reported once.
  std::unique_ptr<Json>& document = library->documents[path];
  std::string file = path + ".json";
  std::optional<std::string> text = ReadFile(AppFolders().content + "/" + file);
  if (!text) {
    ReportContent(file, 0, "", "there is no such file");
    return nullptr;
  }
  // The number is the place in this list counted from 1: the first document gets 1 and
  // ContentFileOf finds it at index 0. Source 0 is left for values that come from no file.
  library->documentFiles.push_back(file);
  try {
    document = std::make_unique<Json>(Json::Parse(*text, uint16_t(library->documentFiles.size())));
  } catch (const JsonError& error) {
    ReportContent(file, error.line, "", error.what());
  }
  return document.get();
}

// The result can be `otherwise` itself, so it must not be kept longer than that argument lives.
const std::string& ContentFileOf(const Json& value, const std::string& otherwise) {
  const size_t source = value.Source();
  return source > 0 && source <= library->documentFiles.size() ? library->documentFiles[source - 1] : otherwise;
}

Object* Resources::Load(std::string_view path, const ClassInfo& type) {
  auto known = library->loaded.find(path);
  if (known != library->loaded.end()) {
    // One path can hold several objects of different classes, so a known path may still have to be
    // loaded for this one.
    for (Loaded& loaded : known->second)
      if (loaded.object->Class().IsA(type)) return loaded.object.get();
  }
  auto sources = library->sources.find(path);
  if (sources == library->sources.end()) return nullptr;
  std::string name(path);
  std::pair<std::string, const ClassInfo*> wanted(name, &type);
  // The class is part of the key: an atlas may ask for the picture of its own name while it is
  // being loaded, and that is no circle.
  if (std::find(library->loading.begin(), library->loading.end(), wanted) != library->loading.end()) {
    ReportContent(name, 0, "", "it needs itself through " + library->loading.back().first);
    return nullptr;
  }
  library->loading.push_back(wanted);
  Loaded loaded;
  for (const Source& source : sources->second) {
    if (source.extension == "json") loaded = ReadDocument(name, type);
    auto readers = Readers().find(source.extension);
    for (size_t i = 0; !loaded.object && readers != Readers().end() && i < readers->second.size(); ++i) {
      loaded.object = readers->second[i](source.file, name, type);
    }
    if (loaded.object) break;
  }
  library->loading.pop_back();
  if (!loaded.object) return nullptr;
  if (auto* asset = dynamic_cast<Asset*>(loaded.object.get())) {
    asset->path_ = name;
    // "sprites/coin" gives "coin". Without a slash rfind returns npos, and npos + 1 is 0, so the
    // whole path is taken.
    if (asset->name_.empty()) asset->name_ = name.substr(name.rfind('/') + 1);
  } else if (auto* tree = dynamic_cast<SceneObject*>(loaded.object.get()); tree && tree->Name().empty()) {
    tree->SetName(name.substr(name.rfind('/') + 1));
  }
  Object* object = loaded.object.get();
  // The entry is looked up afresh, because loading may have added other paths meanwhile. The move
  // leaves the object where it is, so `object` stays valid.
  library->loaded[name].push_back(std::move(loaded));
  return object->Class().IsA(type) ? object : nullptr;
}

bool Resources::Exists(std::string_view path) { return library->sources.contains(path); }

std::vector<std::string> Resources::List(std::string_view folder) {
  std::vector<std::string> paths;
  std::string start = folder.empty() ? std::string() : std::string(folder) + "/";
  // The paths are sorted, so those with this beginning form one run from the lower bound on. The
  // slash at its end keeps "screens2/Home" out of "screens"; an empty folder lists everything.
  for (auto at = library->sources.lower_bound(start); at != library->sources.end() && at->first.starts_with(start);
       ++at) {
    paths.push_back(at->first);
  }
  return paths;
}

void Resources::Release(Object* resource) {
  if (!resource) return;
  for (auto& [path, all] : library->loaded) {
    for (size_t i = 0; i < all.size(); ++i) {
      if (all[i].object.get() != resource) continue;
      // The loop can't go on after erasing, and need not, as an object has a single owner.
      all.erase(all.begin() + long(i));
      return;
    }
  }
}

void Asset::MarkUsed() { lastUsed_ = World::Exists() ? Time::UnscaledSeconds() : 0; }

void Resources::UnloadUnused(double seconds) {
  for (auto& [path, all] : library->loaded) {
    for (Loaded& loaded : all) {
      auto* asset = dynamic_cast<Asset*>(loaded.object.get());
      // A negative time means never used or already unloaded. Setting it to -1 below keeps Unload
      // from running again before the next MarkUsed; the object itself stays, and so do references
      // to it.
      if (!asset || asset->lastUsed_ < 0 || Time::UnscaledSeconds() - asset->lastUsed_ < seconds) continue;
      asset->Unload();
      asset->lastUsed_ = -1;
    }
  }
}

void ReportContent(std::string_view file, int line, std::string_view place, std::string_view reason) {
  ++library->faults;
  std::string text(file.empty() && !library->loading.empty() ? library->loading.back().first : file);
  if (line > 0) text += ":" + std::to_string(line);
  text += ": ";
  if (!place.empty()) text += std::string(place) + ": ";
  LogError(text + std::string(reason));
}

int ContentFaults() { return library->faults; }

namespace {
auto& ContentChecks() {  // filled once, before the first root
  static auto* checks = new std::vector<std::function<void(const SceneObject&, const std::string&)>>;
  return *checks;
}
}  // namespace

void AddContentCheck(std::function<void(const SceneObject&, const std::string&)> check) {
  ContentChecks().push_back(std::move(check));
}
void CheckContent(const SceneObject& tree, const std::string& file) {
  for (auto& check : ContentChecks()) check(tree, file);
}

}  // namespace engine
