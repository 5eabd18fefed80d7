#include "app/check_content.h"

#include <cstdio>
#include <set>

#include "app/game.h"
#include "data/config/tables.h"
#include "engine/content/template_reader.h"
#include "engine/drawing/screen.h"
#include "engine/drawing/shader.h"
#include "engine/objects/world.h"
#include "engine/platform/log_watch.h"
#include "engine/storage/temporary_folder.h"

namespace game {

using namespace engine;

namespace {

// JSON allows it and lets the last one count, but no author means it.
void CheckKeysOnce(const Json& json, const std::string& file) {
  std::set<std::string_view> keys;
  for (const auto& [key, value] : json.GetMembers()) {
    if (!keys.insert(key).second) ReportContent(file, value.Line(), key, "this key is given twice");
    CheckKeysOnce(value, file);
  }
  for (const Json& item : json.GetItems()) CheckKeysOnce(item, file);
}

// Plain, skinned, and with each keyword and texture by itself: every branch of the source is compiled once.
void CompileShader(Shader& shader) {
  const ShaderSource& source = shader.Source();
  if (source.vertex.empty()) return;  // only for others to include
  shader.Variant(0, false);
  shader.Variant(0, true);
  for (size_t bit = 0; bit < source.keywords.size() + source.textures.size(); ++bit) shader.Variant(1u << bit, false);
}

void CheckFile(const std::string& path) {
  if (FileExists(AppFolders().content + "/" + path + ".json")) {
    if (const Json* document = ContentDocument(path)) CheckKeysOnce(*document, path + ".json");
  }
  Object* loaded = Resources::Load(path, ClassOf<Object>());
  if (auto* shader = dynamic_cast<Shader*>(loaded)) CompileShader(*shader);

  const std::string folder = path.substr(0, path.find('/'));
  for (const char* withoutTrees : {"tables", "texts", "settings", "states", "device"})
    if (folder == withoutTrees) return;
  if (auto* tree = Resources::Load<SceneObject>(path)) CheckContent(*tree, path + ".json");
}

}  // namespace

int CheckAllContent() {
  std::atomic<int> faults = 0;
  const LogWatch watch([&](const LogMessage& message) {
    if (message.type == LogType::Plain || message.type == LogType::Warning) return;
    std::fprintf(stderr, "%s\n", message.text.c_str());
    ++faults;
  });
  const TemporaryFolder folder;
  World world(WorldOptions{{.persistent = folder.Path(), .cache = folder.Path()}});
  SetConsoleLog(false);
  Screen::Instance().Open({});  // shaders are compiled by the graphics side
  Screen::Instance().ShowFrames(false);
  CheckTables();  // and the texts, by which the trees are checked
  for (const std::string& path : Resources::List("")) CheckFile(path);
  StartGame();  // the start finds what the code asks for by name, such as each state's file
  for (int frame = 0; frame < 10; ++frame) world.Frame(1 / 60.0);
  return faults;
}

}  // namespace game
