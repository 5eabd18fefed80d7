#include "engine/drawing/shader.h"

#include "engine/drawing/drawing_world.h"
#include "engine/drawing/material.h"

namespace engine {
namespace {

ShaderSource Parse(const std::string& text) {
  return ShaderSource::Parse("cloth", text, [](const std::string& name) -> std::optional<std::string> {
    if (name == "light") return "#pragma global color _Sun = 1 1 0 1\nvec3 Light() { return _Sun.rgb; }\n";
    if (name == "loop") return "#include \"loop\"\n";
    return std::nullopt;
  });
}

TEST(ShaderFiles, SayWhatCanBeSet) {
  TestWorld world;
  ShaderSource source = Parse(R"(#include "light"
#pragma value float _Fade = 0.5  // a comment
#pragma value vector[3] _Rows
#pragma each color _Tint = 1 0 0 1
#pragma texture _MainTex
#pragma keyword _GLOW_ON LOW_QUALITY
#pragma queue 3000
#pragma blend add
#pragma vertex
void main() {}
#pragma fragment
void main() {}
)");
  EXPECT_EQ(source.fault, "");
  EXPECT_EQ(source.valueCount, 5);  // with the tiling of the texture
  EXPECT_EQ(source.eachCount, 1);
  EXPECT_EQ(source.Find(ShaderName("_Fade"))->fallback.x, 0.5f);
  EXPECT_EQ(source.Find(ShaderName("_Rows"))->count, 3);
  EXPECT_EQ(source.keywords.size(), 2u);
  EXPECT_EQ(source.queue, 3000);
  EXPECT_EQ(source.blend, Blend::Add);
  EXPECT_NE(source.vertex.find("void main"), std::string::npos);
  EXPECT_EQ(ShaderGlobals::Vector("_Sun"), Vec4(1, 1, 0, 1));
}

TEST(ShaderFiles, FaultsNameTheirLine) {
  TestWorld world;
  struct {
    const char* text;
    const char* fault;
  } cases[] = {
      {"\n#include \"velvet\"\n", "cloth:2: there is no file \"velvet\""},
      {"#include \"loop\"\n", "loop:1: files include one another"},
      {"#pragma valu float _A\n", "cloth:1: \"#pragma valu\" isn't known"},
      {"#pragma value half _A\n", "cloth:1: \"half\" is no type of value"},
      {"#pragma blend soft\n", "cloth:1: \"soft\" isn't known here"},
      {"#pragma each vector[7] _A\n", "cloth:1: too many values for each copy"},
  };
  for (auto& c : cases) EXPECT_EQ(Parse(c.text).fault, c.fault);
}

TEST(Shaders, OfTheGameCompileWithEveryKeyword) {
  DrawingWorld world;
  for (const std::string& path : Resources::List("shaders")) {
    std::string name = path.substr(8);
    Shader& shader = Shader::Find(name);
    if (shader.Source().vertex.empty()) continue;  // only included by others
    SCOPED_TRACE(name);
    size_t bits = shader.Source().keywords.size() + shader.Source().textures.size();
    for (size_t bit = 0; bit <= bits; ++bit) {
      for (bool skinned : {false, true}) EXPECT_TRUE(shader.Variant(bit < bits ? 1u << bit : 0, skinned).handle);
    }
  }
  EXPECT_EQ(world.Errors(), "");
}

TEST(Shaders, TakeTheLevelThatTheQualityAllows) {
  DrawingWorld world({{"shaders/levels.glsl",
                       "#pragma levels 100 200\n#pragma vertex\nvoid main() { gl_Position = vec4(0); }\n"
                       "#pragma fragment\nvoid main() { result = vec4(SHADER_LEVEL); }\n"}});
  Shader& shader = Shader::Find("levels");
  for (auto [most, level] : {std::pair(250, 200), {200, 200}, {199, 100}, {50, 100}}) {
    ShaderGlobals::SetMaximumLevel(most);
    EXPECT_EQ(shader.Variant(0, false).level, level);
  }
}

TEST(Shaders, AFaultInTheProgramIsNamedOnce) {
  DrawingWorld world({{"shaders/torn.glsl",
                       "#pragma vertex\nvoid main() { gl_Position = nothing; }\n#pragma fragment\nvoid main() {}\n"}});
  for (int i = 0; i < 3; ++i) EXPECT_FALSE(Shader::Find("torn").Variant(0, false).handle);
  std::string errors = world.Errors();
  EXPECT_NE(errors.find("shaders/torn.glsl doesn't compile:\n0:2("), std::string::npos) << errors;
  EXPECT_EQ(errors.find("Shader torn", 5), std::string::npos);
}

TEST(Materials, ComeFromContent) {
  TestWorld world(
      {{"shaders/cloth.glsl",
        "#pragma value float _Fade = 0.5\n#pragma value color _Color = 1 1 1 1\n#pragma keyword _GLOW_ON\n"},
       {"materials/scarf.json", R"({ "class": "Material", "Shader": "cloth", "Colors": { "_Color": "#00FF00" },
                                                "Keywords": ["_GLOW_ON"], "Queue": 3009 })"},
       {"materials/odd.json",
        R"({ "class": "Material", "Shader": "cloth", "Floats": { "_Fad": 1 }, "Keywords": ["_GLOW"] })"}});
  Material& scarf = *Resources::Load<Material>("materials/scarf");
  EXPECT_EQ(scarf.GetColor("_Color"), (Color{0, 1, 0, 1}));
  EXPECT_EQ(scarf.Float("_Fade"), 0.5f);
  EXPECT_TRUE(scarf.Keyword("_GLOW_ON"));
  EXPECT_EQ(scarf.RenderQueue(), 3009);
  EXPECT_FALSE(scarf.Has("_Fad"));

  Material& copy = scarf.Copy();
  copy.SetFloat("_Fade", 1);
  copy.SetFloat("_Unknown", 1);  // the game may ask too much of a simple material
  EXPECT_EQ(scarf.Float("_Fade"), 0.5f);
  EXPECT_EQ(copy.GetColor("_Color"), scarf.GetColor("_Color"));
  EXPECT_EQ(copy.RenderQueue(), 3009);
  EXPECT_EQ(world.Errors(), "");

  Resources::Load<Material>("materials/odd");
  EXPECT_EQ(world.Errors(),
            "The material odd sets _Fad, which the shader cloth doesn't have.\n"
            "The material odd sets _GLOW, which the shader cloth doesn't have.\n");
}

}  // namespace
}  // namespace engine
