#pragma once
#include <vector>

#include "data/config/run_tables.h"
#include "engine/objects/component.h"

namespace engine {
class Button;
class Image;
class Slider;
class Sprite;
class Text;
class UiRect;
}  // namespace engine

namespace game {

class CommonGameLevelStar;
class GameActionButton;
class GameLeveBoxInfo;

// One level on its world's page.
class GameLevelItemController : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void InitItem(int levelId);

 private:
  engine::Ref<engine::Text> lb_chapterName, lb_levelName, txt_islocked;
  engine::Ref<GameActionButton> btn_Go;
  engine::Ref<engine::Image> img_bg, img_islocked, IconBoss;
  engine::Ref<engine::Image> NameTag;  // under lb_chapterName
  engine::Ref<CommonGameLevelStar> stars;
  engine::Ref<engine::Sprite> SpriteNormal, SpriteBoss, TagNormal, TagBoss;
};

// What the pages of the level select share: the gift button, the boxes along the star bar, and their popup.
struct WorldGiftWidgets {
  engine::Ref<GameActionButton> GiftBox;
  engine::Ref<engine::Text> GiftBoxText;
  engine::Ref<engine::SceneObject> GiftBoxFx;
  std::vector<engine::Ref<engine::Button>> BoxList;  // one for each gift of a world
  engine::Ref<GameLeveBoxInfo> BoxInfo;
  void Describe(engine::Fields&);
};

// What the levels of a world lie on.
struct WorldMapLook {
  engine::Color Ground = engine::kWhite;
  engine::Ref<engine::Sprite> Road;
  DESCRIBE(Ground, Road)
};

// The page of one world in the level select: its picture, its levels and its star bar.
class ParentMenu : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void Init(const GameWorldData& world, int pageIndex, const WorldGiftWidgets& gifts);
  void ShowPage(bool shown, bool left, bool right);
  void OnRefreshGiftBox();
  void OnButtonClick();  // as a row of a FoldableMenu: shows or hides its levels
  int LevelCount() const;

  engine::Ref<engine::Button> LeftButton, RightButton;
  bool isOpening = false;  // it is unfolded
  bool isCanClick = true;

 private:
  void OnRefreshGiftBoxs();
  void OnBoxClick(int box);
  engine::Routine Fold(bool open);

  engine::Ref<engine::Text> tx_chapter, tx_progress, lb_sliderProgress;
  engine::Ref<engine::Image> img_title;
  std::vector<WorldMapLook> Maps;  // world by world
  engine::Ref<engine::Image> Cloth, Road;
  engine::Ref<engine::Slider> sld_openProgress;
  engine::Ref<engine::SceneObject> childMenu;  // its children are the places of the levels
  engine::Ref<engine::SceneObject> itemRect;
  engine::Ref<engine::SceneObject> img_selected, img_openStars, img_unopenStars;  // only a row that folds has them
  engine::Ref<engine::Text> lb_unopenStars;
  const GameWorldData* world_ = nullptr;
  WorldGiftWidgets gifts_;
};

// The worlds as rows that unfold their levels: another layout for the level select, which has pages. Unused in this
// edition.
class FoldableMenu : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void InitUI(const WorldGiftWidgets& gifts);
  void OnButtonClick(int row);
  void OnRefreshBoxGift();

 private:
  engine::Routine MakeRoom(size_t row, float step);

  engine::Ref<engine::UiRect> content, parentRect, childRect;
  std::vector<engine::Ref<ParentMenu>> parentArr;
};

}  // namespace game
