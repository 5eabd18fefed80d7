#pragma once
// A world that draws off-screen with the game's own shaders.
#include <gtest/gtest.h>

#include <cstdlib>

#include "engine/drawing/screen.h"
#include "engine/test_world.h"

namespace engine {

class DrawingWorld : public TestWorld {
 public:
  explicit DrawingWorld(std::initializer_list<TestFile> files = {},
                        ScreenOptions options = {.size = {60, 80}, .samples = 0})
      : TestWorld(files) {
    std::filesystem::copy("content/shaders", Folder() + "/content/shaders");  // before anything asks for content
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    EXPECT_TRUE(Screen::Instance().Open(options));
  }
};

inline std::string HexAt(const Bitmap& image, int x, int y) {  // "FF8000"
  const uint8_t* p = image.At(x, y);
  char text[8];
  snprintf(text, sizeof(text), "%02X%02X%02X", p[0], p[1], p[2]);
  return text;
}

}  // namespace engine
