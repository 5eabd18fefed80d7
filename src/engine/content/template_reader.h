#pragma once
// Reads scene trees from content. A node's lower-case members are its own (name, active, layer, tag, static, position,
// rotation, scale, children, include); a member with a capital is a component with its fields, or a list of several:
//
//   { "name": "GoButton", "position": [0, 2, 0], "Image": { "Sprite": "@sprites/go" }, "children": [ … ] }
//
// "@path" names an asset, "#Panel/GoButton" a node of the same file (or the component there that the field wants).
// Fields that hold nodes or components and are not given take the node of their own name; a list takes that node's
// children.
//
// "include": "@widgets/button" puts another file's tree here. That file lists its "parameters" with their defaults and
// uses them as "$label", or as "${label}" within a text; a list given for an item of a list is spliced in. Other
// members of the including node are laid over the included one, its children are added. A component of a derived class
// can take the place of the included one: "Button": { "class": "GameActionButton" }. Assets include others in the same
// way.
#include <memory>
#include <string>
#include <vector>

#include "engine/content/resources.h"
#include "engine/text/json.h"

namespace engine {

// Assets spelt out in place live as long as the file that holds them.
using OwnedAssets = std::vector<std::unique_ptr<Asset>>;

std::unique_ptr<SceneObject> ReadTemplate(const Json& document, const std::string& file, OwnedAssets& owned);
std::unique_ptr<Asset> ReadAsset(const Json& document, const std::string& file, const ClassInfo& type,
                                 OwnedAssets& owned);
// The document of another content file, read once; null with a fault when it is missing or broken.
const Json* ContentDocument(const std::string& path);
// The file in which a value of such a document is written; `otherwise` for a value that was made by code.
const std::string& ContentFileOf(const Json& value, const std::string& otherwise);

}  // namespace engine
