#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/drawing/bitmap.h"
#include "engine/storage/files.h"
#include "engine/support.h"
#include "engine/text/json.h"

namespace {

namespace fs = std::filesystem;
using namespace engine;

class BuildContent : public testing::Test {
 protected:
  void Write(const std::string& file, const std::string& text) {
    fs::create_directories((folder_ / "authored" / file).parent_path());
    std::ofstream(folder_ / "authored" / file) << text;
  }
  void WriteSquare(const std::string& file, const std::string& colour, const std::string& attributes = "") {
    Write(file, "<svg xmlns='http://www.w3.org/2000/svg' width='10' height='20' " + attributes +
                    "><rect id='square' width='10' height='20' fill='" + colour + "'/></svg>");
  }
  bool Build() {
    std::string tool = fs::read_symlink("/proc/self/exe").parent_path() / "build_content", at = " '" + folder_.string();
    return std::system((tool + at + "/authored'" + at + "/finished'" + at + "/pictures' 2> /dev/null").c_str()) == 0;
  }
  std::string Finished(const std::string& file) { return ReadFile(folder_ / "finished" / file).value_or(""); }

  // The colour in a sprite, from its lower left corner, as its atlas tells.
  std::vector<int> ColourAt(const std::string& folder, size_t sprite, int x, int y) {
    Json atlas = Json::Parse(Finished(folder + ".json"));
    const Json& entry = atlas["Sprites"][sprite];
    std::optional<Bitmap> page = DecodeImage(Finished(entry["Texture"].AsText().substr(1) + ".png"));
    if (!page) return {};
    const uint8_t* pixel = page->At(int(entry["Rect"][0].AsInteger()) + x, int(entry["Rect"][1].AsInteger()) + y);
    return {pixel, pixel + 4};
  }

  TempFolder temporary_;
  fs::path folder_ = temporary_ / "with space";
};

using Colour = std::vector<int>;

TEST_F(BuildContent, DrawsSpritesAndFollowsChanges) {
  Write("tables/A.json", "[1]");
  WriteSquare("sprites/a/red.svg", "red", "data-border=\"2 3 4 5\"");
  Write("sprites/a/user.svg",
        "<svg xmlns='http://www.w3.org/2000/svg' width='30' height='20'><use href=\"red.svg#square\" x='20'/></svg>");
  WriteSquare("other/blue.svg", "blue");
  ASSERT_TRUE(Build());
  EXPECT_EQ(Finished("tables/A.json"), "[1]");
  EXPECT_EQ(ColourAt("sprites/a", 0, 9, 19), (Colour{255, 0, 0, 255}));
  EXPECT_EQ(ColourAt("sprites/a", 0, 10, 20), (Colour{255, 0, 0, 255})) << "its edge goes on around it";
  EXPECT_EQ(ColourAt("other", 0, 0, 0), (Colour{0, 0, 255, 255}));
  EXPECT_EQ(ColourAt("sprites/a", 1, 19, 0), (Colour{255, 0, 0, 0})) << "transparent, but no dark fringe";
  EXPECT_EQ(Json::Parse(Finished("sprites/a.json"))["Sprites"][0]["Border"][3].AsInteger(), 5);

  WriteSquare("sprites/a/red.svg", "lime");
  fs::remove(folder_ / "authored/tables/A.json");
  fs::remove_all(folder_ / "authored/other");
  ASSERT_TRUE(Build());
  EXPECT_EQ(ColourAt("sprites/a", 1, 25, 5), (Colour{0, 255, 0, 255})) << "drawn anew with what it uses";
  EXPECT_FALSE(fs::exists(fs::symlink_status(folder_ / "finished/tables/A.json")));
  EXPECT_FALSE(fs::exists(folder_ / "finished/other.json"));
}

TEST_F(BuildContent, RefusesWhatCantBeRight) {
  struct {
    const char* file;
    const char* text;
  } cases[] = {
      {"a/broken.svg", "<svg xmlns='http://www.w3.org/2000/svg'><g></svg>"},
      {"a/border.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='9' height='9' data-border=\"4 4 5 4\"/>"},
      {"a/large.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='2100' height='9'/>"},
      {"a.json", "{}"},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(c.file);
    fs::remove_all(folder_);
    WriteSquare("a/sprite.svg", "red");
    ASSERT_TRUE(Build());
    Write(c.file, c.text);
    EXPECT_FALSE(Build());
    EXPECT_FALSE(Build()) << "and again until it is mended";
  }
}

}  // namespace
