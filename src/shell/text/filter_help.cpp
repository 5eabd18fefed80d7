#include "shell/text/filter_help.h"

#include <algorithm>

#include "engine/objects/per_root.h"
#include "engine/storage/files.h"
#include "foundation/util/remote_pattern.h"

namespace game {

namespace {

struct WordList {
  std::vector<std::string> words;
  bool loaded = false;
};
engine::PerRoot<WordList> wordList;

}  // namespace

std::vector<std::string> FilterHelp::Words(std::string_view list) {
  std::vector<std::string> words;
  if (list.starts_with("\xEF\xBB\xBF")) list.remove_prefix(3);
  while (!list.empty()) {
    const size_t end = std::min(list.find_first_of("\r\n"), list.size());
    if (end > 0) words.emplace_back(list.substr(0, end));
    list.remove_prefix(std::min(end + 1, list.size()));
  }
  return words;
}

bool FilterHelp::LoadText() {
  if (wordList->loaded) return true;
  auto text = engine::ReadFile(engine::AppFolders().content + "/Filter.txt");
  if (!text) return false;
  *wordList = {Words(*text), true};
  return true;
}

bool FilterHelp::OnValueChanged(std::string_view text) {
  if (!LoadText()) return false;
  const auto& words = wordList->words;
  return std::any_of(words.begin(), words.end(), [&](auto& word) { return text.find(word) != text.npos; });
}

bool FilterHelp::CheckValueIsHaveOtherChar(std::string_view text) {
  static const RemotePattern kName(R"(^[\p{L}\p{Nd}〇]*\z)");  // Unicode does not call 〇 a digit; we do
  return !kName.Matches(text);
}

std::string_view FilterHelp::RefusalOf(std::string_view name) {
  if (OnValueChanged(name)) return "角色名称存在敏感词";
  if (CheckValueIsHaveOtherChar(name)) return "角色名称存在特殊字符";
  return {};
}

}  // namespace game
