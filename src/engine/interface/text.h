#pragma once
// Text in a rectangle (text_layout.h says what its markup can do). It doesn't take touches unless it is told to. Its
// mesh has four corners for each visible sign: upper left, upper right, lower right, lower left.
#include "engine/interface/graphic.h"
#include "engine/interface/text_layout.h"

namespace engine {

class Text : public Graphic, public ILayoutElement {
 public:
  Text() { takesTouches_ = false; }
  void Describe(Fields&) override;
  void OnRectChange() override { ArrangeAnew(); }

  // Derived classes may answer another text than the one that they hand on to be shown.
  virtual const std::string& GetText() const { return text_; }
  virtual void SetText(std::string text);
  Font& GetFont() const;
  void SetFont(Ref<Font> font) { Set(font_, font); }
  float FontSize() const { return size_; }
  void SetFontSize(float size) { Set(size_, size); }
  bool Bold() const { return bold_; }
  float LineSpacing() const { return lineSpacing_; }
  // Without markup it is what a player wrote: it is drawn as it stands, whatever game words are in it.
  void SetMarkup(bool markup) { Set(markup_, markup); }
  void SetWrap(bool wrap) { Set(wrap_, wrap); }
  void SetTruncate(bool truncate) { Set(truncate_, truncate); }
  // The largest whole size between the two that fits the rectangle, in place of the text's own.
  bool BestFit() const { return bestFit_; }
  void SetBestFit(bool fit) { Set(bestFit_, fit); }
  void SetFitSizes(float smallest, float largest);

  // Laid out as it would be drawn now, also when it is hidden.
  const TextLayout& LaidOut();
  float UsedFontSize() { return LaidOut().UsedSize(); }
  // Where the sign stands that begins at that byte of the text; in the node's own space. For touches and pictures
  // within.
  std::optional<Rect> BoxAt(size_t byte);
  Vec2 UpperLeft() const;  // of the room for the signs, in the node's own space

  Texture* MainTexture() const override;
  bool KeepsToPixels() const override { return true; }
  LayoutSize SizeAlong(Axis axis) const override;

 protected:
  void FillMesh(UiMesh& mesh) override;

 private:
  template <class T>
  void Set(T& member, const T& value) {
    if (member == value) return;
    member = value;
    Changed();
  }
  void Changed();      // also what it asks of layouts
  void ArrangeAnew();  // for another room
  TextStyle Style() const;
  std::string Shown() const;
  void AddSigns(UiMesh& mesh, float outline, const Color* color);

  std::string text_;
  Ref<Font> font_;
  float size_ = 36, lineSpacing_ = 1, smallest_ = 20, largest_ = 0;
  bool bold_ = false, markup_ = true, wrap_ = true, truncate_ = false, bestFit_ = false;
  Alignment alignment_ = Alignment::MiddleCenter;
  TextLayout layout_;
  mutable TextLayout measure_;
  mutable bool measureOld_ = true;
  bool layoutOld_ = true;
};

}  // namespace engine
