#pragma once
// Makes add-ons of JSON lists: the one that ships with the app, and downloaded ones.
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "foundation/common/add_on_item.h"
#include "foundation/threading/coroutine_executor.h"

namespace game {

using AddOnItems = std::map<std::string, std::shared_ptr<AddOnItem>>;

struct AddOnFactory {
  virtual ~AddOnFactory() = default;
  virtual std::shared_ptr<AddOnItem> CreateDevelAddOn(const std::string& id, int position) = 0;  // made up
  virtual AddOnItems UnmarshalBundledAddOns() = 0;
  // Reads one item a step, then hands all of them over; an empty list hands over nothing.
  virtual Steps UnmarshalCachedAddOns(engine::Json document, std::function<void(const AddOnItems&)> callback) = 0;
};

// The app derives from it and knows the form of one item. Unused in this edition.
class CommonAddOnFactory : public AddOnFactory {
 public:
  void Init();
  AddOnItems UnmarshalBundledAddOns() override;  // throws for two of one id
  // Leaves out what can't be read, and the later ones of an id. The factory must outlive the steps.
  Steps UnmarshalCachedAddOns(engine::Json document, std::function<void(const AddOnItems&)> callback) override;

 protected:
  // Null leaves it out. Numbers and flags may be quoted, as all are in the cache.
  virtual std::shared_ptr<AddOnItem> UnmarshalAddOn(const engine::Json& node, int position) = 0;

  // For it: each parses its text and tells whether the app is new enough, old enough, or on a listed platform.
  static std::optional<Version> ParseVersion(std::string_view text);
  bool TryParseAndCheckMinVersion(std::string_view text, std::optional<Version>& version) const;
  bool TryParseAndCheckMaxVersion(std::string_view text, std::optional<Version>& version) const;
  static bool TryParseAndCheckBlackListedPlatformRegex(const std::string& text, std::optional<RemotePattern>& pattern);

  Version AppVersion;
};

}  // namespace game
