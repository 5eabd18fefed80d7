#include "engine/drawing/shader_source.h"

#include <optional>
#include <sstream>

namespace engine {

namespace {

class ShaderParser {
 public:
  ShaderParser(ShaderSource& out, const ShaderSource::Reader& read) : out_(out), read_(read) {}

  void File(const std::string& name, const std::string& text, int depth) {
    size_t file = out_.files.size();
    out_.files.push_back(name);
    auto mark = [&](int line) { *part_ += "#line " + std::to_string(line) + " " + std::to_string(file) + "\n"; };
    mark(1);
    std::istringstream lines(text);
    std::string line;
    for (int number = 1; std::getline(lines, line); ++number) {
      place_ = name + ":" + std::to_string(number);
      std::istringstream words(line.substr(0, line.find("//")));
      std::string first, second;
      words >> first >> second;
      if (first == "#include") {
        std::string included = second.size() > 2 ? second.substr(1, second.size() - 2) : "";
        std::optional<std::string> content = read_(included);
        if (!content)
          Fail("there is no file " + second);
        else if (depth > 8)
          Fail("files include one another");
        else
          File(included, *content, depth + 1);
        mark(number + 1);
      } else if (first == "#pragma") {
        Pragma(second, words);
        mark(number + 1);
      } else {
        *part_ += line + "\n";
      }
    }
  }

 private:
  void Fail(const std::string& reason) {
    if (out_.fault.empty()) out_.fault = place_ + ": " + reason;
  }

  template <class E>
  E OneOf(std::istream& words, std::initializer_list<std::pair<const char*, E>> choices) {
    std::string word;
    words >> word;
    for (auto& [name, value] : choices)
      if (word == name) return value;
    Fail("\"" + word + "\" isn't known here");
    return choices.begin()->second;
  }

  void Pragma(const std::string& kind, std::istream& words) {
    std::string word;
    if (kind == "vertex")
      part_ = &out_.vertex;
    else if (kind == "fragment")
      part_ = &out_.fragment;
    else if (kind == "keyword")
      while (words >> word) out_.keywords.push_back(ShaderName(word));
    else if (kind == "levels")
      for (int level; words >> level;) out_.levels.push_back(level);
    else if (kind == "queue")
      words >> out_.queue;
    else if (kind == "blend")
      out_.blend = OneOf<Blend>(
          words, {{"none", Blend::None}, {"alpha", Blend::Alpha}, {"add", Blend::Add}, {"multiply", Blend::Multiply}});
    else if (kind == "cull")
      out_.cull = OneOf<Cull>(words, {{"back", Cull::Back}, {"front", Cull::Front}, {"none", Cull::None}});
    else if (kind == "depth")
      out_.depth =
          OneOf<DepthUse>(words, {{"write", DepthUse::Write}, {"test", DepthUse::Test}, {"none", DepthUse::None}});
    else if (kind == "once")
      out_.once = true;
    else if (kind == "texture")
      Texture(words);
    else if (kind == "value" || kind == "each" || kind == "global")
      Value(kind, words);
    else
      Fail("\"#pragma " + kind + "\" isn't known");
  }

  void Texture(std::istream& words) {
    std::string name;
    words >> name;
    out_.textures.push_back({ShaderName(name), ShaderName(name + "_ST")});
    out_.shared += "uniform sampler2D " + name + ";\n";
    Add("value", "vector", name + "_ST", 1, Vec4(1, 1, 0, 0));
  }

  void Value(const std::string& kind, std::istream& words) {
    std::string type, name, equals;
    words >> type >> name >> equals;
    Vec4 fallback(0);
    if (equals == "=")
      for (int i = 0; i < 4 && words >> fallback[i]; ++i) {
      }
    int count = 1;
    if (size_t bracket = type.find('['); bracket != std::string::npos) {
      count = std::max(1, atoi(type.c_str() + bracket + 1));
      type.resize(bracket);
    }
    if (type != "float" && type != "int" && type != "color" && type != "vector")
      return Fail("\"" + type + "\" is no type of value");
    if (name.empty()) return Fail("the value has no name");
    Add(kind, type, name, count, fallback);
  }

  void Add(const std::string& kind, const std::string& type, const std::string& name, int count, Vec4 fallback) {
    std::string source;
    if (kind == "global") {
      int place = ShaderGlobals::PlaceOf(name, fallback);
      source = "globalValues[" + std::to_string(std::max(place, 0)) + "]";
    } else {
      bool each = kind == "each";
      int& places = each ? out_.eachCount : out_.valueCount;
      out_.values.push_back({ShaderName(name), places, count, each, fallback});
      source = each ? "eachValue" + std::to_string(places) : "materialValues[" + std::to_string(places) + "]";
      places += count;
      if (each && places > ShaderSource::kMostEach) Fail("too many values for each copy");
    }
    if (count > 1) {  // name(i)
      out_.shared += "#define " + name + "(i) " + source.substr(0, source.find('[')) + "[" +
                     std::to_string(out_.valueCount - count) + " + (i)]\n";
    } else {
      if (type == "float") source += ".x";
      if (type == "int") source = "int(" + source + ".x)";
      out_.shared += "#define " + name + " " + source + "\n";
    }
  }

  ShaderSource& out_;
  const ShaderSource::Reader& read_;
  std::string* part_ = &out_.shared;
  std::string place_;
};

}  // namespace

const ShaderSource::Value* ShaderSource::Find(int name) const {
  for (const Value& v : values)
    if (v.name == name) return &v;
  return nullptr;
}

ShaderSource ShaderSource::Parse(const std::string& name, const std::string& text, const Reader& read) {
  ShaderSource source;
  ShaderParser(source, read).File(name, text, 0);
  return source;
}

}  // namespace engine
