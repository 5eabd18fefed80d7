#include "app/check_content.h"

#include <cstdio>
#include <mutex>
#include <set>

#include "app/game.h"
#include "data/config/tables.h"
#include "data/save/servers.h"
#include "engine/clips/animation_clip.h"
#include "engine/content/origins.h"
#include "engine/content/template_reader.h"
#include "engine/drawing/screen.h"
#include "engine/drawing/shader.h"
#include "engine/drawing/texture.h"
#include "engine/objects/world.h"
#include "engine/platform/log_watch.h"
#include "engine/storage/temporary_folder.h"
#include "engine/text/format.h"
#include "foundation/text/language_codes.h"
#include "foundation/text/localization_manager.h"
#include "foundation/util/string_utils.h"
#include "system/settings/links.h"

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

// The values that a text asks for, such as "02" for "{0} of {2:F1}"; "?" when it can't be filled in.
std::string Placeholders(const std::string& text) {
  constexpr char kMarks[][2] = {"\1", "\2", "\3", "\4", "\5", "\6"};
  const std::vector<FormatArgument> marks(std::begin(kMarks), std::end(kMarks));
  try {
    const std::string filled = FormatList(text, marks.data(), marks.size());
    std::string found;
    for (size_t i = 0; i < marks.size(); ++i)
      if (filled.find(kMarks[i]) != std::string::npos) found += std::to_string(i);
    return found;
  } catch (const FormatError&) {
    return "?";
  }
}

void CheckTexts(const Json& document, const std::string& file) {
  for (const auto& [key, texts] : document.GetMembers()) {
    const std::string& chinese = texts.IsText() ? texts.AsText() : texts[LanguageCodes::Chinese].AsText();
    const Json* english = texts.Find(LanguageCodes::English);
    const std::string& shown = english ? english->AsText() : chinese;
    if (LanguageCodes::HasChinese(shown) || (shown.empty() && !LanguageCodes::HasChinese(key)))
      ReportContent(file, texts.Line(), key, "has no English text");
    const std::string wanted = Placeholders(chinese);
    if (wanted == "?")
      ReportContent(file, texts.Line(), key, "a brace is open, or holds something else than {0} to {5}");
    for (const auto& [language, text] : texts.GetMembers())
      if (Placeholders(text.AsText()) != wanted)
        ReportContent(file, text.Line(), key, "it asks for other values in " + language);
  }
}

// Tables, the town and some screens hold their texts in Chinese, which are the keys of the English ones. The town
// writes an "n" between two lines, and each has its own key.
void CheckChinese(const Json& json, const std::string& file) {
  const auto hasEnglish = [](const std::string& text) {
    return !LanguageCodes::HasChinese(text) || L10n::LocalizationManagerInstance().Find(text);
  };
  const std::string& text = json.AsText();
  if (!hasEnglish(text) && !std::ranges::all_of(StringUtils::Split(text, "n"), hasEnglish))
    ReportContent(file, json.Line(), text, "there is no such text, so it has no English");
  for (const auto& [key, value] : json.GetMembers()) CheckChinese(value, file);
  for (const Json& item : json.GetItems()) CheckChinese(item, file);
}

// Who plays a clip isn't known here, so it is enough that some class has its events.
void CheckEvents(const AnimationClip& clip) {
  clip.ForEachEvent([&](const ClipCall& event) {
    const auto has = [&](const ClassInfo* type) { return type->FindCall(event.Call, event.With.size()) != nullptr; };
    if (std::ranges::none_of(ClassInfo::All(), has))
      ReportContent(clip.Path() + ".json", event.Line, event.Call, "no component has this event");
  });
}

void CheckFile(const std::string& path) {
  const std::string folder = path.substr(0, path.find('/')), file = path + ".json";
  if (FileExists(AppFolders().content + "/" + file)) {
    if (const Json* document = ContentDocument(path)) {
      CheckKeysOnce(*document, file);
      if (folder == "texts")
        CheckTexts(*document, file);
      else if (!path.starts_with("scenes/gallery"))  // no player sees it
        CheckChinese(*document, file);
    }
  }
  Object* loaded = Resources::Load(path, ClassOf<Object>());
  if (auto* shader = dynamic_cast<Shader*>(loaded)) CompileShader(*shader);
  if (auto* clip = dynamic_cast<AnimationClip*>(loaded)) CheckEvents(*clip);
  if (auto* texture = dynamic_cast<Texture*>(loaded)) texture->Pixels();  // which reports one that can't be decoded

  for (const char* withoutTrees : {"tables", "texts", "settings", "states", "device"})
    if (folder == withoutTrees) return;
  if (auto* tree = Resources::Load<SceneObject>(path)) CheckContent(*tree, path + ".json");
}

}  // namespace

int CheckAllContent() {
  std::mutex lock;
  std::set<std::string> faults;  // a file that others include would tell them once for each
  const LogWatch watch([&](const LogMessage& message) {
    if (message.type == LogType::Plain || message.type == LogType::Warning) return;
    const std::lock_guard guard(lock);
    if (faults.insert(message.text).second) std::fprintf(stderr, "%s\n", message.text.c_str());
  });
  const TemporaryFolder folder;
  World world(WorldOptions{{.persistent = folder.Path(), .cache = folder.Path()}});
  SetConsoleLog(false);
  RememberOrigins();
  Screen::Instance().Open({});  // shaders are compiled by the graphics side
  Screen::Instance().ShowFrames(false);
  CheckTables();  // and the texts, by which the trees are checked
  for (const std::string& path : Resources::List("")) CheckFile(path);
  Servers::Get();  // reading them reports what is wrong in their files
  Links::Get();
  StartGame();  // the start finds what the code asks for by name, such as each state's file
  for (int frame = 0; frame < 10; ++frame) world.Frame(1 / 60.0);
  return int(faults.size());
}

}  // namespace game
