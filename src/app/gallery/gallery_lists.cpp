// Fills the gallery's long list, its carousel and its field for a name. Scripts scroll them and take pictures.
#include "engine/interface/button.h"
#include "engine/interface/input_field.h"
#include "engine/interface/text.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"
#include "shell/lists/infinite_scroll_view_controller.h"
#include "shell/lists/scroll_view_controller.h"
#include "shell/text/filter_help.h"

namespace game {

// Feeds two scroll views with plain text cells and judges a typed name. Each GalleryItem carries a
// title and names GalleryCell as its controller type; the cell's UpdateCell then writes that title
// into its text. GalleryLists adds the items first, refreshes the views once and then connects the
// buttons and the name field.
class GalleryCell : public AbstractCellController {
 public:
  void Describe(engine::Fields& f) override {
    AbstractCellController::Describe(f);
    f("Title", title_);
  }
  void UpdateCell(const CellDataPtr& item) override;

 private:
  engine::Ref<engine::Text> title_;
};
CLASS(GalleryCell);

struct GalleryItem : AbstractCellData {
  explicit GalleryItem(std::string t) : title(std::move(t)) {}
  const engine::ClassInfo& CellControllerType() const override { return engine::ClassOf<GalleryCell>(); }
  std::string title;
};

void GalleryCell::UpdateCell(const CellDataPtr& item) {
  AbstractCellController::UpdateCell(item);
  // The cast relies on CellControllerType: GalleryItem names this cell, so the items arriving here
  // have to be GalleryItems.
  title_->SetText(static_cast<GalleryItem&>(*item).title);
}

class GalleryLists : public engine::Component {
 public:
  void Describe(engine::Fields& f) override {
    Component::Describe(f);
    f("Rows", rows_)("Cards", cards_)("Name", name_)("Verdict", verdict_);
    f("ToCard10", toCard10_)("PreviousCard", previous_)("NextCard", next_)("Shown", shown_);
  }
  void FirstFrame() override {
    // The numbers start at 0, so the last row is 9999.
    for (int i = 0; i < 10000; ++i) rows_->Add(std::make_shared<GalleryItem>(engine::Format("第{0}行", i)));
    for (int i = 0; i < 20; ++i) cards_->Add(std::make_shared<GalleryItem>(engine::Format("{0}", i)));
    rows_->RefreshView();
    cards_->RefreshView();
    name_->OnEndEdit.Add(this, &GalleryLists::Judge);
    toCard10_->OnClick.Add(this, &GalleryLists::CentreCard10);
    previous_->OnClick.Add(this, &GalleryLists::PreviousCard);
    next_->OnClick.Add(this, &GalleryLists::NextCard);
  }
  // Read anew each frame, so the text follows the carousel however it was moved.
  void LateTick() override { shown_->SetText(engine::Format("第{0}张", cards_->CurrentIndex())); }

 private:
  // Index 10 is the eleventh card, and its title reads 10 because the titles count from 0 too.
  void CentreCard10() { cards_->CenterOnCellAnimated(10, false); }
  void PreviousCard() { cards_->Previous(); }
  void NextCard() { cards_->Next(); }
  void Judge(const std::string& name) {
    // An empty refusal means that the name may be used; otherwise the refusal is itself the text
    // to show.
    const std::string_view refusal = FilterHelp::RefusalOf(name);
    verdict_->SetText(std::string(refusal.empty() ? "可以使用" : refusal));
  }
  engine::Ref<ScrollViewController> rows_;
  engine::Ref<InfiniteScrollViewController> cards_;
  engine::Ref<engine::InputField> name_;
  engine::Ref<engine::Text> verdict_, shown_;
  engine::Ref<engine::Button> toCard10_, previous_, next_;
};
CLASS(GalleryLists);

}  // namespace game
