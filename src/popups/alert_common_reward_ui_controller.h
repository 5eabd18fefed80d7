#pragma once
#include <vector>

#include "data/config/table.h"
#include "shell/states/ui_controller.h"
#include "shops/enums.h"

namespace engine {
class Image;
class Sprite;
}  // namespace engine

namespace game {

class GameActionButton;
class ImageFadeOut;
class RewardItemNode;

// The screen of the reward popup. It has a panel for each of the two looks, with a list and buttons of its own.
class AlertCommonRewardUIController : public UIController {
 public:
  void Describe(engine::Fields&) override;
  void OnAwake() override;

  void Init(const ItemPairs& rewards, CommonRewardUIType type, bool showVideo, OpenBoxType box);
  void AddRewards(const ItemPairs& rewards);  // the box panel has a further cell for the first
  void ShowVideoButtons(bool show);
  void ShowFadeOutMask(bool show);

 private:
  void FillList();
  void AddCells(const ItemPairs& rewards);
  void ShowExtraCell();
  void FitCells();
  void SetTapToClose(bool on);
  void AllowTapToClose() { SetTapToClose(true); }

  engine::Ref<engine::SceneObject> BoxPanel, CommonPanel;
  engine::Ref<engine::SceneObject> Content1, Content2;  // their lists
  engine::Ref<GameActionButton> m_Close, m_Close2;
  engine::Ref<GameActionButton> m_Video;          // opens one more box
  engine::Ref<GameActionButton> m_Video2;         // doubles
  engine::Ref<GameActionButton> m_Mask, m_Mask1;  // a tap beside the panel
  engine::Ref<engine::SceneObject> m_MaskText, m_MaskText1;
  engine::Ref<ImageFadeOut> m_FadeOut;  // the light of a chest, which clears up
  engine::Ref<engine::SceneObject> m_ItemPrefabs;
  engine::Ref<RewardItemNode> tempObj;  // the box panel's further cell
  engine::Ref<engine::Image> m_BoxIcon;
  std::vector<engine::Ref<engine::Sprite>> BoxIcon;  // from the little box to the big one

  engine::Ref<engine::SceneObject> m_Content;  // the list in use
  CommonRewardUIType UIType = CommonRewardUIType::CommonPanel;
  bool ShowVideo = true;
  ItemPairs waiting_;  // for their cells, during the popup's first moment
};

}  // namespace game
