// Makes the folder that programs read from the one that authors write:
//
//   build_content content build/dev/content build/dev/pictures
//
// Every file is linked there. SVGs are drawn by rsvg-convert, once for each content, and packed into large textures,
// atlases/1.png and on. A folder with SVGs is also a SpriteAtlas of that name, sprites/icons.json for sprites/icons/:
//
//   { "class": "SpriteAtlas", "Sprites": [
//     { "name": "coin", "Texture": "@atlases/1", "Rect": [2, 1898, 96, 96] },
//     { "name": "card", "Texture": "@atlases/1", "Rect": [102, 1850, 134, 146], "Border": [56, 68, 56, 56], "Stitched":
//     true } ] }
//
// Rect is the lower left corner and the size in pixels. Border (left, lower, right, upper) comes from data-border on
// the <svg>, Stitched from data-stitched: the edges repeat in whole pieces.
#include <spawn.h>
#include <stb/stb_image.h>
#include <stb/stb_image_write.h>
#include <sys/wait.h>
#define STB_RECT_PACK_IMPLEMENTATION
#define STBRP_STATIC
#include <stb/stb_rect_pack.h>
#include <xxhash.h>

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <set>
#include <sstream>
#include <thread>
#include <utility>
#include <vector>

extern char** environ;
namespace fs = std::filesystem;

namespace {

constexpr int kPageSize = 2048;
constexpr int kRim = 4;  // Each sprite's edge is repeated around it, up to the next multiple of this: so filtering
                         // finds nothing strange there, even after two halvings of the texture.

int RoundUp(int pixels) { return (pixels + kRim - 1) / kRim * kRim; }

struct Picture {  // one drawing; several sprites may share it
  fs::path svg;
  fs::path png;
  int width = 0, height = 0;
  int page = 0, x = 0, y = 0;  // of the upper left corner, from the top
};

struct Page {
  std::vector<Picture*> pictures;
  int height = 0;
};

struct Sprite {
  std::string name, border;
  bool stitched;
  Picture* picture;
};

[[noreturn]] void Fail(const std::string& message) {
  std::cerr << message << std::endl;
  std::_Exit(1);  // other threads may still be at work
}

std::string Read(const fs::path& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) Fail(path.string() + " can't be read.");
  return {std::istreambuf_iterator<char>(file), {}};
}

// A program that runs meanwhile finds either the old file or the new one.
void Replace(const fs::path& path, const std::string& text) {
  fs::path fresh = path.string() + ".new";
  std::ofstream file(fresh, std::ios::binary);
  file << text;
  file.close();
  if (!file) Fail(fresh.string() + " can't be written.");
  fs::rename(fresh, path);
}

template <class Item, class Work>
void OnAllCores(std::vector<Item>& items, Work work) {
  std::atomic<size_t> next = 0;
  std::vector<std::jthread> threads;
  for (size_t i = std::min<size_t>(std::max(1u, std::thread::hardware_concurrency()), items.size()); i > 0; --i) {
    threads.emplace_back([&] {
      for (size_t at; (at = next++) < items.size();) work(items[at]);
    });
  }
}

// The value of an attribute, from the first place after `from` that has it.
std::string Attribute(const std::string& text, const std::string& name, size_t& from) {
  size_t start = text.find(name + "=\"", from);
  from = start == std::string::npos ? start : start + name.size() + 2;
  return from == std::string::npos ? "" : text.substr(from, text.find('"', from) - from);
}

// A drawing may use others of its folder: <use href="coin.svg#coin"/>. Then it changes with them.
std::string WithUsedDrawings(const fs::path& svg, std::set<fs::path>& seen) {
  if (!seen.insert(svg).second) return "";
  std::string text = Read(svg), all = text;
  for (size_t at = 0; at != std::string::npos;) {
    std::string used = Attribute(text, "href", at);
    used.resize(std::min(used.size(), used.find('#')));
    if (used.ends_with(".svg")) all += WithUsedDrawings(svg.parent_path() / used, seen);
  }
  return all;
}

void Rasterise(Picture* drawn) {
  Picture& picture = *drawn;
  if (!fs::exists(picture.png)) {
    std::string svg = picture.svg, fresh = picture.png.string() + ".new", program = "rsvg-convert", option = "-o";
    char* arguments[] = {program.data(), option.data(), fresh.data(), svg.data(), nullptr};
    pid_t child;
    int status = 1;
    if (posix_spawnp(&child, program.c_str(), nullptr, nullptr, arguments, environ) != 0)
      Fail("rsvg-convert is missing.");
    if (waitpid(child, &status, 0) != child || status != 0) Fail(svg + " can't be drawn.");
    fs::rename(fresh, picture.png);
  }
  int channels;
  if (!stbi_info(picture.png.c_str(), &picture.width, &picture.height, &channels))
    Fail(picture.png.string() + " is damaged.");
  if (std::max(picture.width, picture.height) > kPageSize - 2 * kRim) Fail(picture.svg.string() + " is too large.");
}

// Gives the pictures from `first` to before `last` a place on the page, if there is enough for all of them.
bool Place(std::vector<Picture*>& pictures, size_t first, size_t last, int page) {
  auto units = [](int pixels) { return RoundUp(pixels) / kRim + 2; };
  std::vector<stbrp_rect> places;
  for (size_t i = first; i < last; ++i)
    places.push_back({int(i), units(pictures[i]->width), units(pictures[i]->height), 0, 0, 0});
  std::vector<stbrp_node> nodes(kPageSize / kRim);
  stbrp_context packer;
  stbrp_init_target(&packer, kPageSize / kRim, kPageSize / kRim, nodes.data(), int(nodes.size()));
  if (!stbrp_pack_rects(&packer, places.data(), int(places.size()))) return false;
  for (stbrp_rect& place : places) {
    Picture& picture = *pictures[size_t(place.id)];
    picture.page = page;
    picture.x = place.x * kRim + kRim;
    picture.y = place.y * kRim + kRim;
  }
  return true;
}

// Small ones first: the first page then holds the icons and frames of most screens, which makes for few draw calls.
std::vector<Page> Pack(std::vector<Picture*> pictures) {
  std::sort(pictures.begin(), pictures.end(), [](auto* a, auto* b) {
    return std::tuple(std::max(a->width, a->height), a->svg) < std::tuple(std::max(b->width, b->height), b->svg);
  });
  std::vector<Page> pages;
  for (size_t done = 0; done < pictures.size();) {
    size_t least = done, most = pictures.size();  // how many can be done after this page
    for (size_t last = most; least < most; last = (least + most + 1) / 2) {
      if (Place(pictures, done, last, int(pages.size())))
        least = last;
      else
        most = last - 1;
    }
    Page& page = pages.emplace_back();
    for (; done < least; ++done) {
      page.pictures.push_back(pictures[done]);
      page.height = std::max(page.height, pictures[done]->y + RoundUp(pictures[done]->height) + kRim);
    }
  }
  return pages;
}

// Filtering mixes the colours of transparent pixels in as well: they get that of the nearest visible ones.
void SpreadColours(uint8_t* pixels, int width, int height) {
  std::vector<int> known(size_t(width) * size_t(height));
  for (size_t i = 0; i < known.size(); ++i) known[i] = pixels[i * 4 + 3] ? 1 : 0;
  for (int step = 2; step <= 2 + kRim; ++step) {
    for (int y = 0; y < height; ++y) {
      for (int x = 0; x < width; ++x) {
        size_t at = size_t(y * width + x);
        if (known[at]) continue;
        int sum[3] = {}, count = 0;
        for (int dy = std::max(y - 1, 0); dy <= std::min(y + 1, height - 1); ++dy) {
          for (int dx = std::max(x - 1, 0); dx <= std::min(x + 1, width - 1); ++dx) {
            size_t near = size_t(dy * width + dx);
            if (!known[near] || known[near] == step) continue;
            for (int c = 0; c < 3; ++c) sum[c] += pixels[near * 4 + size_t(c)];
            ++count;
          }
        }
        if (!count) continue;
        for (int c = 0; c < 3; ++c) pixels[at * 4 + size_t(c)] = uint8_t(sum[c] / count);
        known[at] = step;
      }
    }
  }
}

void Draw(Page& page, const fs::path& file) {
  std::vector<uint8_t> pixels(size_t(kPageSize) * size_t(page.height) * 4);
  OnAllCores(page.pictures, [&](Picture* picture) {
    int width, height, channels;
    uint8_t* read = stbi_load(picture->png.c_str(), &width, &height, &channels, 4);
    if (!read) Fail(picture->png.string() + " is damaged.");
    SpreadColours(read, width, height);
    for (int y = -kRim; y < RoundUp(height) + kRim; ++y) {
      for (int x = -kRim; x < RoundUp(width) + kRim; ++x) {
        const uint8_t* from = read + (std::clamp(y, 0, height - 1) * width + std::clamp(x, 0, width - 1)) * 4;
        std::copy_n(from, 4, &pixels[size_t(((picture->y + y) * kPageSize + picture->x + x) * 4)]);
      }
    }
    stbi_image_free(read);
  });
  std::string png;
  auto append = [](void* text, void* data, int size) {
    static_cast<std::string*>(text)->append(static_cast<char*>(data), size_t(size));
  };
  stbi_write_png_to_func(append, &png, kPageSize, page.height, 4, pixels.data(), kPageSize * 4);
  Replace(file, png);
}

std::string Index(const std::vector<Sprite>& sprites, const std::vector<Page>& pages) {
  std::ostringstream json;
  json << "{ \"class\": \"SpriteAtlas\", \"Sprites\": [";
  const char* separator = "\n";
  for (const Sprite& sprite : sprites) {
    const Picture& picture = *sprite.picture;
    json << std::exchange(separator, ",\n") << "  { \"name\": \"" << sprite.name << "\", \"Texture\": \"@atlases/"
         << picture.page + 1 << "\", \"Rect\": [" << picture.x << ", "
         << pages[size_t(picture.page)].height - picture.y - picture.height << ", " << picture.width << ", "
         << picture.height << "]";
    if (!sprite.border.empty()) {
      int left, lower, right, upper;
      if (std::sscanf(sprite.border.c_str(), "%d %d %d %d", &left, &lower, &right, &upper) != 4 ||
          left + right >= picture.width || lower + upper >= picture.height) {
        Fail(picture.svg.string() + ": data-border must be four numbers that leave a middle.");
      }
      json << ", \"Border\": [" << left << ", " << lower << ", " << right << ", " << upper << "]";
    }
    json << (sprite.stitched ? ", \"Stitched\": true }" : " }");
  }
  json << " ] }\n";
  return json.str();
}

std::set<fs::path> FilesOf(const fs::path& folder) {
  std::set<fs::path> files;
  for (auto& entry : fs::recursive_directory_iterator(folder)) {
    if (!entry.is_directory() || entry.is_symlink()) files.insert(entry.path().lexically_relative(folder));
  }
  return files;
}

void Link(const fs::path& from, const fs::path& to) {
  std::error_code missing;
  if (fs::read_symlink(from, missing) == to) return;
  fs::create_directories(from.parent_path());
  fs::remove(from);
  fs::create_symlink(to, from);
}

}  // namespace

int main(int count, char** words) {
  if (count != 4) Fail("usage: build_content AUTHORED FINISHED PICTURES");
  fs::path authored = fs::canonical(words[1]), finished = words[2], cache = words[3], atlases = finished / "atlases";
  if (fs::is_symlink(finished)) fs::remove(finished);
  fs::create_directories(atlases);
  fs::create_directories(cache);

  std::set<fs::path> files = FilesOf(authored);
  std::map<fs::path, Picture> pictures;  // by their file, which is named by what is drawn
  std::map<std::string, std::vector<Sprite>> folders;
  std::string state = std::to_string(fs::last_write_time("/proc/self/exe").time_since_epoch().count()) + '\n';
  for (const fs::path& file : files) {
    if (file.extension() != ".svg") continue;
    fs::path svg = fs::canonical(authored / file);
    std::set<fs::path> seen;
    std::string text = WithUsedDrawings(svg, seen), head = text.substr(0, text.find('>', text.find("<svg")));
    XXH128_hash_t hash = XXH3_128bits(text.data(), text.size());
    char name[40];
    std::snprintf(name, sizeof name, "%016llx%016llx.png", (unsigned long long)hash.high64,
                  (unsigned long long)hash.low64);
    Picture& picture = pictures.try_emplace(cache / name, Picture{svg, cache / name}).first->second;
    size_t start = 0;
    std::string border = Attribute(head, "data-border", start);
    folders[file.parent_path()].push_back(
        {file.stem(), border, head.find("data-stitched") != std::string::npos, &picture});
    state += file.string() + ' ' + name + '\n';
  }

  std::set<fs::path> indexes;
  for (auto& [folder, sprites] : folders) {
    indexes.insert(folder + ".json");
    if (files.contains(folder + ".json")) Fail(folder + ".json has the name that the atlas of " + folder + "/ needs.");
  }
  for (const fs::path& file : FilesOf(finished)) {
    if (!files.contains(file) && !indexes.contains(file) && *file.begin() != "atlases") fs::remove(finished / file);
  }
  for (const fs::path& file : files) Link(finished / file, authored / file);

  fs::path stateFile = atlases / "state";
  if (fs::exists(stateFile) && Read(stateFile) == state) return 0;
  fs::remove(stateFile);  // it comes back when all is done
  std::vector<Picture*> all;
  for (auto& [file, picture] : pictures) all.push_back(&picture);
  for (auto& entry : fs::directory_iterator(cache)) {
    if (!pictures.contains(entry.path())) fs::remove(entry.path());
  }
  OnAllCores(all, Rasterise);
  std::vector<Page> pages = Pack(all);
  auto pageFile = [&](size_t number) { return atlases / (std::to_string(number) + ".png"); };
  stbi_write_png_compression_level = 5;  // the fastest
  OnAllCores(pages, [&](Page& page) { Draw(page, pageFile(size_t(&page - pages.data()) + 1)); });
  for (size_t old = pages.size() + 1; fs::remove(pageFile(old)); ++old) {
  }
  for (auto& [folder, sprites] : folders) Replace(finished / (folder + ".json"), Index(sprites, pages));
  Replace(stateFile, state);
}
