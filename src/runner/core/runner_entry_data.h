#pragma once

namespace game {

// How the run is entered: anew, or back from a screen that lay over it.
struct RunnerEntryData {
  bool AfterCrash = false;       // saved: the run goes on
  bool AfterGiveUp = false;      // after a pause, or when giving up was declined
  bool AfterGetGadgets = false;  // from the offer of another gadget
  bool FromHome = false;         // a new run
  int SavePrice = -1;
  bool AfterVideo = false;
  bool Restart = false;     // a new run from the end screen of a level
  bool IntroStory = false;  // the hero starts further ahead
  int GadgetPrice = -1;
  bool GadgetObtained = false;
};

}  // namespace game
