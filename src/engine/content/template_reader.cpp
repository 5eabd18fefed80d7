/*
 * Turns parsed JSON into node trees and assets. Includes are settled first: the included document
 * gets its parameters filled in, the members of the including one are laid over it, and the merged
 * JSON is read. Fields are read through their descriptions, while stacks of files and scopes tell
 * where a fault or a "#node" reference belongs. References into the tree wait in a list until the
 * tree is whole. Then they are resolved, and reference fields that nobody gave are bound to nodes
 * of their name.
 */
#include "engine/content/template_reader.h"

#include <cctype>
#include <filesystem>
#include <set>

#include "engine/content/fields_json.h"
#include "engine/content/origins.h"
#include "engine/objects/scene_object.h"

namespace engine {

namespace {

// Ends the reading with a fault when files include one another in a circle.
constexpr int kDeepestInclude = 20;

// --- includes ---

struct Arguments {
  const Json* given;     // the including node
  const Json* defaults;  // the included file's parameters
  // A name that the included file doesn't declare gives null, even when the including node has
  // such a member. A given value goes before the default.
  const Json* Find(std::string_view name) const {
    if (!defaults->Has(name)) return nullptr;
    const Json* value = given->Find(name);
    return value ? value : defaults->Find(name);
  }
};

// With `name` given as "Go", "${name}Button" becomes "GoButton". The first placeholder without a
// closing brace or a known name ends the filling, and the rest is kept as written.
std::string FillText(const std::string& text, const Arguments& arguments) {
  std::string filled;
  for (size_t at = 0; at < text.size();) {
    size_t open = text.find("${", at), close = open == std::string::npos ? open : text.find('}', open);
    const Json* value = close == std::string::npos
                            ? nullptr
                            : arguments.Find(std::string_view(text).substr(open + 2, close - open - 2));
    if (!value) return filled + text.substr(at);
    filled += text.substr(at, open - at) + (value->IsText() ? value->AsText() : value->Write());
    at = close + 1;
  }
  return filled;
}

// A text that is nothing but "$name" stands for the value itself, whatever its kind, not for its
// text. "${" is left to FillText.
const Json* Argument(const Json& json, const Arguments& arguments) {
  const std::string& text = json.AsText();
  return text.size() > 1 && text[0] == '$' && text[1] != '{' ? arguments.Find(std::string_view(text).substr(1))
                                                             : nullptr;
}

Json Fill(const Json& json, const Arguments& arguments) {
  if (json.IsText()) {
    // The value is not filled again: what it contains belongs to the file that gave it.
    if (const Json* value = Argument(json, arguments)) return *value;
    return json.AsText().find("${") == std::string::npos ? json : Json(FillText(json.AsText(), arguments));
  }
  Json filled = json;
  if (json.IsArray()) {
    Json::Items items;
    for (const Json& item : json.GetItems()) {
      const Json* list = Argument(item, arguments);
      // A list given for an item is spliced in: with `rows` as [1, 2], [0, "$rows", 3] becomes [0,
      // 1, 2, 3].
      if (list && list->IsArray())
        items.insert(items.end(), list->GetItems().begin(), list->GetItems().end());
      else
        items.push_back(Fill(item, arguments));
    }
    filled.GetItems() = std::move(items);
  } else if (json.IsObject()) {
    for (auto& [name, value] : filled.GetMembers()) value = Fill(value, arguments);
  }
  return filled;
}

// The capital tells components from the node's own members, such as "tag". The cast is needed
// because std::isupper is undefined for negative values.
bool IsComponentName(std::string_view name) {
  return !name.empty() && std::isupper(static_cast<unsigned char>(name[0]));
}

// Null when there is no such file.
const Json* IncludedDocument(const std::string& path) {
  return path.starts_with('@') ? ContentDocument(path.substr(1)) : nullptr;
}

class TreeReader {
 public:
  TreeReader(std::string file, OwnedAssets& owned) : owned_(owned) { files_.push_back(std::move(file)); }

  std::unique_ptr<SceneObject> Read(const Json& document) {
    auto root = std::make_unique<SceneObject>();
    // The root stays at the bottom of the scopes while the document is read, so references in
    // included files can fall back to it.
    scopes_.push_back(root.get());
    bool filled = document.Has("parameters");  // taken by itself, a file to include has its defaults
    ReadNode(filled ? Included(Json::NewObject(), document) : document, *root);
    // Only now are the nodes all there, so a "#node" may name one that is written further down.
    // The same holds for Bind.
    for (const Pending& pending : pending_) Resolve(pending);
    Bind(*root);
    return root;
  }

  std::unique_ptr<Asset> ReadAsset(const Json& given, const ClassInfo& type, const std::string& place) {
    if (!given.Has("include") && !given.Has("parameters")) return ReadWholeAsset(given, type, place, given);
    Json json = given.Has("parameters") ? Included(Json::NewObject(), given) : given;
    // Each round lays the JSON gathered so far over the document it includes. Included doesn't
    // carry the old "include" over, so one found in the next round is the included document's own.
    for (int deep = 0; const Json* include = json.Find("include"); ++deep) {
      const Json* document = IncludedDocument(include->AsText());
      if (!document || deep > kDeepestInclude) {
        Fault(given, place, "can't include " + include->AsText());
        return nullptr;
      }
      json = Included(json, *document);
    }
    return ReadWholeAsset(json, type, place, given);
  }

 private:
  std::unique_ptr<Asset> ReadWholeAsset(const Json& json, const ClassInfo& type, const std::string& place,
                                        const Json& given) {  // before anything was included
    const ClassInfo* own = &type;
    // A class may be named to get a derived kind of the wanted type; another one would not fit the
    // reference that receives it.
    if (const Json* name = json.Find("class")) {
      own = ClassInfo::Find(name->AsText());
      if (!own || !own->IsA(type) || !own->CanCreate()) {
        Fault(json, place, "there is no kind of " + type.Name() + " called " + name->AsText());
        return nullptr;
      }
    }
    // Without a named class the wanted type itself is made, so it must be one that can be created.
    // The test for Asset also guards the cast below, for an object written where a node or
    // component is wanted.
    if (!own->CanCreate() || !own->IsA(ClassOf<Asset>())) {
      Fault(json, place, "name the class of this " + type.Name());
      return nullptr;
    }
    std::unique_ptr<Asset> asset(static_cast<Asset*>(own->Create()));
    // An empty place means that the asset is the file's own document, not one spelt out in a
    // field. "sprites/coin.json" then gives the name "coin".
    if (const Json* name = json.Find("name"))
      asset->SetName(name->AsText());
    else if (place.empty())
      asset->SetName(std::filesystem::path(files_.back()).stem());  // OnLoad may want to name it
    ReadObject(json, *asset, place);
    // ReadObject has noted the merged JSON as the origin; this replaces it with the JSON that
    // asked for the asset.
    SetOrigin(*asset, given, files_.back());
    asset->OnLoad();
    return asset;
  }

  struct Pending {  // a reference into the tree, found when the tree is whole
    AnyRef* ref;
    const ClassInfo* type;
    std::string path, place, file;
    int line;
    SceneObject* node;
    // A copy, since scopes_ has been popped by the time the reference is resolved.
    std::vector<SceneObject*> scopes;  // the file's own tree last
  };

  // Merged JSON holds values from several files, so the value itself is asked for its file; the
  // file being read stands in when it has none.
  void Fault(const Json& json, const std::string& place, const std::string& reason) {
    ReportContent(ContentFileOf(json, files_.back()), json.Line(), place, reason);
  }

  // Lays the members of the including node over the included tree.
  Json Included(const Json& node, const Json& included) {
    static const Json kNone = Json::NewObject();
    const Json* defaults = included.Find("parameters");
    Arguments arguments{&node, defaults ? defaults : &kNone};
    Json result = Fill(included, arguments);
    result.Remove("parameters");
    for (auto& [name, value] : node.GetMembers()) {
      // Parameters have done their work in Fill and are no members of the result.
      if (name == "include" || arguments.defaults->Has(name)) continue;
      Json* old = result.Find(name);
      // Included children stay and the new ones follow them. Objects are merged one level deep:
      // {"a": 1, "b": 2} under {"b": 3} gives {"a": 1, "b": 3}. Anything else replaces the old
      // value, so a null can take a component away.
      if (name == "children" && old) {
        for (const Json& child : value.GetItems()) old->Add(child);
      } else if (old && old->IsObject() && value.IsObject()) {
        for (auto& [field, fieldValue] : value.GetMembers()) old->Set(field, fieldValue);
      } else {
        result.Set(name, value);
      }
    }
    return result;
  }

  void ReadNode(const Json& json, SceneObject& node) {
    const Json* include = json.Find("include");
    if (!include) return ReadMembers(json, node);
    const std::string path = include->AsText();
    const Json* document = IncludedDocument(path);
    // files_ has one entry for the document and one more for each include around this node, so its
    // size tells the depth.
    if (!document || files_.size() > kDeepestInclude) return Fault(json, node.Path(), "can't include " + path);
    Json whole = Included(json, *document);
    files_.push_back(path.substr(1) + ".json");
    // The including node is also the root of the included file's tree, so references in that file
    // are looked up from here first.
    scopes_.push_back(&node);
    // The merged JSON may have an "include" of its own, so it goes through ReadNode again with the
    // same node.
    ReadNode(whole, node);
    scopes_.pop_back();
    files_.pop_back();
  }

  void ReadMembers(const Json& json, SceneObject& node) {
    if (!json.IsObject()) return Fault(json, node.Path(), "expected a node");
    SetOrigin(node, json, files_.back());
    // Taken before the loop, so that the node has its name wherever the file puts it among the
    // members.
    if (const Json* name = json.Find("name")) node.SetName(name->AsText());
    // These stand for members that are missing; the pose is set in one go after the loop.
    Vec3 position(0), scale(1);
    Quat rotation = kNoRotation;
    for (auto& [name, value] : json.GetMembers()) {
      if (IsComponentName(name)) {
        ReadComponents(name, value, node);
      } else if (name == "position") {
        ReadOwn(value, position, node, name);
      } else if (name == "rotation") {
        ReadOwn(value, rotation, node, name);
      } else if (name == "scale") {
        // One number scales evenly: 2 stands for 2 along each axis.
        if (value.IsNumber())
          scale = Vec3(float(value.AsReal()));
        else
          ReadOwn(value, scale, node, name);
      } else if (name == "active") {
        node.SetActive(value.AsBool(true));
      } else if (name == "layer") {
        node.layer = int(value.AsInteger());
      } else if (name == "tag") {
        node.tag = value.AsText();
      } else if (name == "static") {
        node.isStatic = value.AsBool();
      } else if (name != "name" && name != "children") {
        Fault(value, node.Path(), "a node has no member " + name);
      }
    }
    node.SetLocalPose(position, rotation, scale);
    for (const Json& child : json["children"].GetItems()) {
      if (child.IsNull()) continue;  // an optional child that the including file left out
      auto* made = new SceneObject();
      // The child joins its parent before it is read, so that its place in the tree is known to
      // the faults in it.
      made->SetParent(&node, false);
      ReadNode(child, *made);
    }
  }

  template <class T>
  void ReadOwn(const Json& json, T& value, SceneObject& node, const std::string& name) {
    ReadValue(json, TypeOf<T>(), &value, Options(&node, node.Path()), name);
  }

  void ReadComponents(const std::string& name, const Json& json, SceneObject& node) {
    const ClassInfo* type = ClassInfo::Find(name);
    if (!type || !type->IsA(ClassOf<Component>()) || !type->CanCreate()) {
      return Fault(json, node.Path(), "there is no component " + name);
    }
    if (json.IsNull()) return;  // an including file takes the component away
    // A list makes a component of each item, anything else makes one.
    for (size_t i = 0, count = json.IsArray() ? json.Size() : 1; i < count; ++i) {
      const Json& fields = json.IsArray() ? json[i] : json;
      const ClassInfo* own = type;
      // An item may ask for a derived class of the component; a wrong name costs only that item.
      if (const Json* given = fields.Find("class")) {
        own = ClassInfo::Find(given->AsText());
        if (!own || !own->IsA(*type) || !own->CanCreate()) {
          Fault(fields, node.Path(), "there is no kind of " + name + " called " + given->AsText());
          continue;
        }
      }
      ReadObject(fields, node.Add(*own), node.Path() + ": " + name);
    }
  }

  void ReadObject(const Json& json, Object& object, const std::string& place) {
    const FieldTable& table = object.Class().Fields();
    auto* component = dynamic_cast<Component*>(&object);
    // The node from which "#" references start: a component's own, or the root of the innermost
    // file's tree for an asset spelt out there. An asset file read by itself has none, and such
    // references are faults in it.
    SceneObject* node = component ? &component->Node() : scopes_.empty() ? nullptr : scopes_.back();
    if (!json.IsObject()) return Fault(json, place, "expected the fields of " + table.name);
    SetOrigin(object, json, files_.back());
    for (auto& [name, value] : json.GetMembers()) {
      // These two are for the reader itself, unless the class describes a field of that name.
      if ((name == "class" || (!component && name == "name")) && !table.Find(name)) continue;
      const Field* field = table.Find(name);
      if (!field) {
        Fault(value, place, table.name + " has no field " + name);
        continue;
      }
      // Noted before the value is read, so that Bind leaves the field alone even when the value is
      // faulty.
      if (component) given_.insert({component, field});
      ReadValue(value, *field->type, reinterpret_cast<char*>(&object) + field->offset, Options(node, place), name);
    }
  }

  // Brings faults and references found by ReadValue back to this reader, with the object's place
  // in front: "Panel: Button" and the member "icon" give "Panel: Button.icon".
  ReadOptions Options(SceneObject* node, std::string place) {
    ReadOptions options;
    options.strictNames = options.strictNumbers = true;
    options.faultyValue = [this, place](const Json& value, const std::string& member, const std::string& reason) {
      Fault(value, place + (member.empty() ? "" : "." + member), reason);
    };
    options.reference = [this, node, place](const Json& json, const Type& type, AnyRef& ref,
                                            const std::string& member) {
      return ReadReference(json, type.target(), ref, node, place + "." + member);
    };
    return options;
  }

  bool ReadReference(const Json& json, const ClassInfo& type, AnyRef& ref, SceneObject* node,
                     const std::string& place) {
    if (json.IsObject()) {
      std::unique_ptr<Asset> asset = ReadAsset(json, type, place);
      if (!asset) return false;
      ref = AnyRef(asset.get());
      // The list of owned assets keeps it alive; the reference only points to it.
      owned_.push_back(std::move(asset));
      return true;
    }
    const std::string& text = json.AsText();
    if (text.starts_with('@')) {
      Object* found = Resources::Load(text.substr(1), type);
      if (!found) Fault(json, place, "there is no " + type.Name() + " " + text.substr(1));
      ref = AnyRef(found);
      return found != nullptr;
    }
    if (text.starts_with('#') && node) {
      // True here says only that the reference is noted; Resolve reports a node that doesn't
      // exist. File and line are saved because merged JSON is gone by then.
      pending_.push_back(
          {&ref, &type, text.substr(1), place, ContentFileOf(json, files_.back()), json.Line(), node, scopes_});
      return true;
    }
    Fault(json, place, "expected \"@path\" of a " + type.Name() + (node ? " or \"#node\"" : ""));
    return false;
  }

  // What a reference of that class finds on a node: the node itself or a component there.
  static Object* OnNode(SceneObject* node, const ClassInfo& type) {
    if (!node || &type == &ClassOf<SceneObject>() || &type == &ClassOf<Object>()) return node;
    return node->Get(type);
  }
  // A field of plain Object may be meant for an asset as well, so it doesn't count and Bind passes
  // it over.
  static bool IsInTree(const ClassInfo& type) {
    return &type == &ClassOf<SceneObject>() || type.IsA(ClassOf<Component>());
  }

  void Resolve(const Pending& pending) {
    // A bare "#" means the node that the reference is written on.
    if (pending.path.empty()) {
      *pending.ref = AnyRef(OnNode(pending.node, *pending.type));
    }
    // "Panel/Title" is split into "Panel" and "Title"; for "Title" alone the rest is empty.
    std::string_view path = pending.path, first = path.substr(0, path.find('/'));
    std::string_view rest = first.size() == path.size() ? std::string_view() : path.substr(first.size() + 1);
    // Its own file first, then those that include it.
    for (size_t i = pending.scopes.size(); i-- > 0 && !*pending.ref;) {
      SceneObject* scope = pending.scopes[i];
      // The path may begin with the scope's own name or with something below it. Failing both, its
      // first name is sought deeper down and the rest is followed from there.
      SceneObject* found = scope->Name() == first ? (rest.empty() ? scope : scope->Find(rest)) : scope->Find(path);
      if (!found) found = scope->FindBelow(first);
      if (found && found->Name() == first && !rest.empty()) found = found->Find(rest);
      *pending.ref = AnyRef(OnNode(found, *pending.type));
    }
    if (!*pending.ref) {
      ReportContent(pending.file, pending.line, pending.place,
                    "no node #" + pending.path + " has a " + pending.type->Name());
    }
  }

  // Fields that nobody gave take the node of their name.
  void Bind(SceneObject& node) {
    for (Component* component : node.Components()) {
      bool must = component->Class().MustBind();
      for (const Field& field : component->Class().Fields().fields) {
        if (!field.references || given_.contains({component, &field})) continue;
        // Only a reference or a list of references can be bound by name; records, maps and
        // optionals are passed over.
        bool list = field.type->kind == TypeKind::List && field.type->item->kind == TypeKind::Reference;
        if (!list && field.type->kind != TypeKind::Reference) continue;
        const ClassInfo& type = (list ? field.type->item : field.type)->target();
        if (!IsInTree(type)) continue;
        SceneObject* named = node.FindBelow(field.name);
        void* at = reinterpret_cast<char*>(static_cast<Object*>(component)) + field.offset;
        bool bound = list ? BindList(named, *field.type, type, at)
                          : bool(*static_cast<AnyRef*>(at) = AnyRef(OnNode(named, type)));
        // A list counts as bound once its node is there and it takes the size, even with no
        // fitting child; a single reference needs its object.
        if (!bound && must && !field.optional) {
          const std::string path = node.Path().empty() ? "" : node.Path() + ": ";
          // The word is empty, so a remembered component is reported at its own line.
          ReportContent(*component, "", path + component->Class().Name() + "." + field.name,
                        "no node of that name has a " + type.Name(), files_.back());
        }
      }
    }
    for (SceneObject* child : node.Children()) Bind(*child);
  }

  // Fills the list with what the direct children of the named node offer, in their order; children
  // without the wanted class are skipped.
  static bool BindList(SceneObject* named, const Type& list, const ClassInfo& type, void* at) {
    if (!named) return false;
    std::vector<Object*> found;
    for (SceneObject* child : named->Children())
      if (Object* object = OnNode(child, type)) found.push_back(object);
    // The items must exist before references are written to them. A list that doesn't take this
    // size gets none and counts as unbound.
    if (!list.resize(at, found.size())) return false;
    for (size_t i = 0; i < found.size(); ++i) *static_cast<AnyRef*>(list.at(at, i)) = AnyRef(found[i]);
    return true;
  }

  OwnedAssets& owned_;
  std::vector<std::string> files_;    // the one being read last, under those that include it
  std::vector<SceneObject*> scopes_;  // their trees
  std::vector<Pending> pending_;
  // The component is part of the key, because components of one class share their Field entries.
  std::set<std::pair<const Component*, const Field*>> given_;
};

}  // namespace

std::unique_ptr<SceneObject> ReadTemplate(const Json& document, const std::string& file, OwnedAssets& owned) {
  return TreeReader(file, owned).Read(document);
}

std::unique_ptr<Asset> ReadAsset(const Json& document, const std::string& file, const ClassInfo& type,
                                 OwnedAssets& owned) {
  // The empty place marks the asset as the file's own document, which lets it take the file's
  // name.
  return TreeReader(file, owned).ReadAsset(document, type, {});
}

}  // namespace engine
