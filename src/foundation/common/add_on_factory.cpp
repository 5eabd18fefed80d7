#include "foundation/common/add_on_factory.h"

#include "engine/storage/files.h"
#include "engine/text/unicode.h"
#include "foundation/common/app_plugin.h"
#include "foundation/io/files.h"
#include "foundation/logging/assert.h"
#include "foundation/util/simple_json_utils.h"

namespace game {

using namespace engine;

void CommonAddOnFactory::Init() { AppVersion = VersionUtils::ParseMissingToZero(AppPlugin::AppVersion()); }

AddOnItems CommonAddOnFactory::UnmarshalBundledAddOns() {
  const Json document = Json::Parse(BlFile::ReadAllText(AppFolders().content + "/addons.json"));
  AddOnItems items;
  int position = 0;
  auto add = [&](const Json& node) {
    std::shared_ptr<AddOnItem> item = UnmarshalAddOn(node, position++);
    if (!item) return;
    const bool isNew = items.emplace(item->Id, item).second;
    Assert::IsTrue(isNew, "Add-on '{0}' already exists", item->Id);
  };
  for (const Json& node : document.GetItems()) add(node);
  for (auto& [name, node] : document.GetMembers()) add(node);
  return items;
}

Steps CommonAddOnFactory::UnmarshalCachedAddOns(Json document, std::function<void(const AddOnItems&)> callback) {
  return {nullptr, [this, document = std::move(document), callback = std::move(callback), items = AddOnItems(),
                    position = 0]() mutable {
            const auto nodes = SimpleJsonUtils::EnsureJsonArray(document);
            if (nodes.empty()) return false;
            try {
              auto item = UnmarshalAddOn(nodes[size_t(position)], position);
              if (item) items.emplace(item->Id, item);
            } catch (const std::exception&) {  // the others count
            }
            if (++position < int(nodes.size())) return true;
            callback(items);
            return false;
          }};
}

std::optional<Version> CommonAddOnFactory::ParseVersion(std::string_view text) {
  if (!StringUtils::HasText(text)) return std::nullopt;
  return VersionUtils::ParseMissingToZero(text);
}

bool CommonAddOnFactory::TryParseAndCheckMinVersion(std::string_view text, std::optional<Version>& version) const {
  version = ParseVersion(text);
  return !version || AppVersion >= *version;
}

bool CommonAddOnFactory::TryParseAndCheckMaxVersion(std::string_view text, std::optional<Version>& version) const {
  version = ParseVersion(text);
  return !version || AppVersion < *version;
}

bool CommonAddOnFactory::TryParseAndCheckBlackListedPlatformRegex(const std::string& text,
                                                                  std::optional<RemotePattern>& pattern) {
  pattern.reset();
  if (!StringUtils::HasText(text)) return false;
  const size_t length = UnitLength(text);
  Assert::IsTrue(length <= 512, "Black-listed platform regex pattern length > 512: {0}", length);
  return pattern.emplace(text).Matches(AppPlugin::Platform());
}

}  // namespace game
