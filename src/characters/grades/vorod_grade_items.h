#pragma once
#include "engine/objects/component.h"

namespace engine {
class Image;
class Material;
class Sprite;
class Text;
}  // namespace engine

namespace game {

class FCGameStateManager;
class GameActionButton;
struct VorodGradeTutorialData;
struct VorodLevel;

// The ladder of ninja grades has three grades of three levels each.
constexpr int kLevelsInGrade = 3;

// The badge of a grade, with a star for each level. It begins as the middle level of the middle grade.
class VorodGradeItem : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void StartUp() override { SetVorodGradeAndLevel(2, 2); }
  void SetVorodGradeAndLevel(int grade, int level);  // both from 1 to 3

 private:
  engine::Ref<engine::SceneObject> m_StarPanel;
  engine::Ref<engine::Image> m_VorodGradeIcon;
  engine::Ref<engine::Text> m_VorodLabel;
  std::array<engine::Ref<engine::Sprite>, 3> m_IconSprites;
};

// One rung of that ladder.
class VorodGradeLevelItem : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void SetData(int index, const VorodLevel& level, bool showLine);
  void OnSelect(bool selected);

 private:
  engine::Ref<engine::SceneObject> Line, BlueLine, Star1, Star2, Star3, Mask_;
  engine::Ref<engine::Text> Text_;
  engine::Ref<engine::Image> ColorBac;
  engine::Ref<engine::Material> ColorBacMat;  // for a level that is still ahead
  engine::Ref<GameActionButton> btnSelect;
};

// A task of the grade tutorial: done, it offers its reward, else the way to where it is done.
class VorodGradeTaskItem : public engine::Component {
 public:
  void Describe(engine::Fields&) override;
  void SetData(const VorodGradeTutorialData& task, bool isDone);

 private:
  engine::Ref<engine::Text> Text_, ProgressText;
  engine::Ref<engine::Image> Icon1;
  engine::Ref<GameActionButton> BtnGo, BtnGet;
};

void LeaveGradeScreen();  // puts the hero back, and lets the grades' red dots check themselves

}  // namespace game
