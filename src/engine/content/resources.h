#pragma once
// Everything authored, by its path in the content folder without the extension: "screens/Home", "sprites/coin".
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/describe.h"
#include "engine/objects/object.h"
#include "engine/text/json.h"

namespace engine {

class SceneObject;

// Shared authored data. Content names it with "@path"; a field that holds an asset can also spell it out in place.
class Asset : public Object {
 public:
  const std::string& Name() const override { return name_; }
  void SetName(std::string name) { name_ = std::move(name); }
  const std::string& Path() const { return path_; }  // "" for those spelt out in place or made at run time
  virtual void OnLoad() {}                           // after its fields are read: for derived data
  virtual void Unload() {}                           // drop what can be read again: pictures, samples

 protected:
  void MarkUsed();  // by assets that take memory only while they are drawn: see Resources::UnloadUnused

 private:
  friend class Resources;
  std::string name_, path_;
  double lastUsed_ = -1;  // unscaled seconds; negative for never
};

class TextAsset : public Asset {
 public:
  std::string text;
};

class Resources {
 public:
  // Null when there is none, or when it is of another kind. Loaded once, then shared; main thread.
  static Object* Load(std::string_view path, const ClassInfo& type);
  template <class T>
  static T* Load(std::string_view path) {
    return static_cast<T*>(Load(path, ClassOf<T>()));
  }
  static bool Exists(std::string_view path);
  static std::vector<std::string> List(std::string_view folder);  // paths below it, sorted

  static void Release(Object* resource);     // read again at the next Load; references to it become empty
  static void UnloadUnused(double seconds);  // what wasn't drawn for so long drops what it can make again

  // How files of an extension become objects: given the whole file name and the class asked for; null when it makes
  // none of that class. Several may read the same extension.
  using Reader =
      std::function<std::unique_ptr<Object>(const std::string& file, const std::string& path, const ClassInfo& type)>;
  static void AddReader(std::string extension, Reader reader);  // process-wide, from a static initialiser

  // Copies an asset with its value data, for those who change their own.
  template <class T>
  static T* Copy(const T& asset) {
    return static_cast<T*>(CopyAsset(asset));
  }

 private:
  static Asset* CopyAsset(const Asset& asset);
};

// An asset made at run time; it lives until it is destroyed or the root ends.
template <class T>
T& NewAsset() {
  return static_cast<T&>(KeepAsset(new T()));
}
Asset& KeepAsset(Asset* asset);

// A fault in content: one clear error line "content/screens/Home.json:12: Panel/GoButton: …". The program goes on with
// the default. `check-content` counts them. Without a file it is the one that is being loaded.
void ReportContent(std::string_view file, int line, std::string_view place, std::string_view reason);
int ContentFaults();

// What others check on every tree that `check-content` loads; they name faults by ReportContent. From static
// initialisers.
void AddContentCheck(std::function<void(const SceneObject& tree, const std::string& file)> check);
void CheckContent(const SceneObject& tree, const std::string& file);

}  // namespace engine
