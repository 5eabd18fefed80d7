#pragma once
// What the program was asked to do: the words behind ./play, checked.
#include <map>
#include <stdexcept>
#include <string>
#include <vector>

namespace game {

// A word that the program doesn't know, or a value that doesn't fit. Its text is one line for whoever typed it.
struct UsageError : std::invalid_argument {
  using std::invalid_argument::invalid_argument;
};

struct CommandLine {
  static CommandLine Parse(const std::vector<std::string>& words);  // throws UsageError
  static const char* Usage();

  bool Has(const std::string& option) const { return options.contains(option); }
  std::string Text(const std::string& option, const std::string& fallback = {}) const;
  int Number(const std::string& option, int fallback) const;
  double Real(const std::string& option, double fallback) const;

  std::string command;                         // empty for the game itself
  std::string file;                            // of a script
  std::map<std::string, std::string> options;  // by their names without the dashes; a switch has no value
};

}  // namespace game
