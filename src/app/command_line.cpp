#include "app/command_line.h"

#include <algorithm>
#include <limits>

#include "engine/text/format.h"
#include "runner/effects/performance_manager.h"
#include "shell/enums.h"
#include "shell/states/game_states.h"

namespace game {

namespace {

using Check = bool (*)(const std::string& value);

bool Any(const std::string& value) { return !value.empty(); }

template <int least, int most = std::numeric_limits<int>::max()>
bool Between(const std::string& value) {
  int number = 0;
  return engine::ParseNumber(value, number) && number >= least && number <= most;
}

bool IsPositive(const std::string& value) {
  double number = 0;
  return engine::ParseNumber(value, number) && number > 0;
}

bool IsState(const std::string& value) { return engine::EnumValue<GameStates>(value).has_value(); }
bool IsQuality(const std::string& value) {
  return engine::EnumValue<Quality>(value).value_or(Quality::Undefined) != Quality::Undefined;
}

bool IsLanguage(const std::string& value) { return value == "zh" || value == "en"; }

constexpr std::string_view kCommands[] = {"script", "simulate", "monkey", "playthrough", "check-content"};

struct Option {
  const char* command;  // the command that takes it; null: all do
  const char* name;
  const char* expected = nullptr;  // null for a switch
  Check check = nullptr;
};

constexpr Option kOptions[] = {
    {nullptr, "help"},
    {nullptr, "version"},
    {"", "store", "a folder", Any},
    {"", "open", "the name of a game state, such as Settings", IsState},
    {"", "debug"},
    {"", "language", "zh or en", IsLanguage},
    {"script", "pictures", "a folder", Any},
    {"script", "sound", "a file", Any},
    {"script", "seed", "a number from 0", Between<0>},
    {"script", "fps", "a number from 1 to 1000", Between<1, 1000>},
    {"script", "store", "a folder", Any},
    {"script", "resume", "a file", Any},  // only from the program to the process that plays the script
    {"monkey", "sessions", "a number from 1", Between<1>},
    {"monkey", "seconds", "a number from 1 to 100000", Between<1, 100000>},
    {"monkey", "seed", "a number from 0", Between<0>},
    {"monkey", "pictures", "a folder", Any},
    {"monkey", "store", "a folder", Any},  // these two as for a script
    {"monkey", "resume", "a file", Any},
    {"simulate", "runs", "a number from 1", Between<1>},
    {"simulate", "seed", "a number from 0", Between<0>},
    {"simulate", "world", "a number from 0", Between<0>},
    {"simulate", "level", "a number from 1", Between<1>},
    {"simulate", "seconds", "a number from 1 to 100000", Between<1, 100000>},
    {"simulate", "blocks", "a part of the blocks' paths", Any},
    {"simulate", "draw"},
    {"simulate", "quality", "Low, Mid or High", IsQuality},
    {"playthrough", "hours", "a number of hours such as 0.5", IsPositive},
    {"playthrough", "seed", "a number from 0", Between<0>},
};

const Option& FindOption(const std::string& command, const std::string& word) {
  for (const Option& option : kOptions)
    if ((!option.command || option.command == command) && word.substr(2) == option.name) return option;
  throw UsageError("There is no option " + word + (command.empty() ? "." : " for " + command + "."));
}

}  // namespace

const char* CommandLine::Usage() {
  return R"(usage: play [--store DIR] [--open STATE] [--language zh|en] [--debug]
           the game in a window; STATE is a screen to try, such as Settings
       play script FILE [--pictures DIR] [--sound FILE.wav] [--seed N] [--fps N] [--store DIR]
           a scripted session without a window; it fails at the first line that doesn't hold
       play simulate [--runs N] [--seed N] [--world N] [--seconds N] [--draw] [--quality Low|Mid|High]
           a bot as good as an ordinary player runs: how long he lasts, and what kills him
       play simulate --blocks TEXT [--runs N] [--seed N]
           he tries each piece of road with that text in its path
       play simulate --level N [--runs N] [--seed N]
           he tries a level: how often he wins it, and where he loses it
       play monkey [--sessions N] [--seconds N] [--seed N] [--pictures DIR]
           taps, swipes and kills without any sense, to find what breaks
       play playthrough [--hours N] [--seed N]
           a newcomer plays the whole game from its beginning: what he earns, and when
       play check-content
           names every mistake in the content, with its file and line
       play --help | --version
)";
}

CommandLine CommandLine::Parse(const std::vector<std::string>& words) {
  CommandLine line;
  size_t next = 0;
  if (!words.empty() && !words[0].starts_with("--")) {
    line.command = words[next++];
    if (std::ranges::count(kCommands, line.command) == 0) throw UsageError("There is no command " + line.command + ".");
  }
  while (next < words.size()) {
    const std::string& word = words[next++];
    if (!word.starts_with("--")) {
      if (line.command != "script" || !line.file.empty()) throw UsageError("The word " + word + " is one too many.");
      line.file = word;
      continue;
    }
    const Option& option = FindOption(line.command, word);
    std::string& value = line.options[option.name];
    if (!option.expected) continue;
    if (next == words.size() || words[next].starts_with("--") || !option.check(words[next]))
      throw UsageError(word + " needs " + option.expected + ".");
    value = words[next++];
  }
  if (line.command == "script" && line.file.empty() && !line.Has("help")) throw UsageError("script needs a file.");
  return line;
}

std::string CommandLine::Text(const std::string& option, const std::string& fallback) const {
  return Has(option) ? options.at(option) : fallback;
}

int CommandLine::Number(const std::string& option, int fallback) const {
  if (Has(option)) engine::ParseNumber(options.at(option), fallback);
  return fallback;
}

double CommandLine::Real(const std::string& option, double fallback) const {
  if (Has(option)) engine::ParseNumber(options.at(option), fallback);
  return fallback;
}

}  // namespace game
