#include "shell/overlays/show_msg.h"

#include "engine/interface/text.h"
#include "engine/objects/time.h"
#include "sequencing/plover_sequence.h"
#include "shell/overlays/create_show_msg_manager.h"

namespace game {

CLASS(ShowMsg).MustBind();
CLASS(PlayAttrMsg);

void ShowMsg::Describe(engine::Fields& f) {
  Component::Describe(f);
  f("Text", text_);
}

// He reads it while a video is awaited, too.
void ShowMsg::FrameTick() {
  if (engine::Time::Scale() == 0)
    Get<sequencing::PloverSequence>()->CustomUpdate(double(engine::Time::UnscaledDelta()));
}

void ShowMsg::Play() {
  auto& sequence = *Get<sequencing::PloverSequence>();
  sequence.Play(true, false);
  sequence.e_OnEndDelegate.Add(this, &ShowMsg::Ended);
}

void ShowMsg::Ended(sequencing::PloverSequence& sequence) {
  CreateShowMsgManager::EnQueueus(Class().Name(), Node());
  sequence.e_OnEndDelegate.Remove(this, &ShowMsg::Ended);
}

void ShowMsg::showMsgString(const std::string& text) {
  Play();
  text_->SetText(text);
}

void PlayAttrMsg::Describe(engine::Fields& f) {
  ShowMsg::Describe(f);
  f("Text1", loss_);
}

void PlayAttrMsg::showMsgString(const std::string& text, int color) {
  Play();
  text_->SetText(color == 1 ? text : "");
  loss_->SetText(color == 1 ? "" : text);
}

}  // namespace game
