#pragma once
// How a sound is made: layers that sound once, notes for instruments, or both. A sound effect is a handful of layers; a
// piece of music is a tempo and parts. Every sound comes out equally loud before its `volume` sets it apart.
//
//   { "class": "AudioClip", "tempo": 132, "loops": true, "parts": [
//     { "instrument": "@instruments/kalimba", "bars": ["C5 . E5 G5 | A5 - - ."] },
//     { "instrument": "@instruments/ukulele", "bars": ["x . x x? . x? x x?"], "chords": ["C4+E4+G4 | C4+E4+A4"] } ] }
//
// A bar is cut evenly into as many steps as it has signs: a note (C4, F#5, Bb3), several at once (C4+E4+G4), "x" for
// what the bar's chord says (for drums it may say nothing), "-" to hold the last note on, "." for silence. "!" behind a
// note makes it louder, "?" softer. A text may hold several bars, divided by "|". A part with fewer bars than the piece
// starts over.
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/sound/samples.h"
#include "engine/sound/synth.h"

namespace engine {

struct Part {
  Ref<Instrument> instrument;
  float volume = 1, pan = 0;
  int transpose = 0;  // semitones
  std::vector<std::string> bars, chords;
  void Describe(Fields&);
};

struct Recipe {
  std::vector<Layer> layers;
  float volume = 1;

  std::vector<Part> parts;
  float tempo = 120;       // beats a minute
  int beats = 4;           // in a bar
  float swing = 0;         // how far the second half of each beat comes late: 0.33 is a shuffle
  bool loops = false;      // ends where it began, with the last echoes over the first notes
  float echo = 0;          // how much comes back, again and again
  float echoTime = 0.25f;  // seconds between echoes
  float room = 0;          // how much the walls give back
  float roomTime = 0.8f;   // for how many seconds

  void Describe(Fields&);
};

class RecipeError : public std::runtime_error {  // "parts[1].bars[0]: “H4” is no note"
  using std::runtime_error::runtime_error;
};

// Reads the notes now, throws RecipeError for a wrong one, and makes the sound when it is first heard.
std::shared_ptr<const Samples> Render(const Recipe& recipe);

}  // namespace engine
