// The command line of the game's programs.
#pragma once

#include <charconv>
#include <iostream>
#include <map>
#include <optional>
#include <set>
#include <span>
#include <string>

#include "platform/core/exception.h"

namespace app {

struct WrongUsage {};
struct HasFailed {};  // the reason has been printed already

class Arguments {
 public:
  // Throws if a word is neither a flag nor an option, or if an option lacks its value.
  Arguments(std::span<char*> words, const std::set<std::string>& flags, const std::set<std::string>& options) {
    for (auto word = words.begin(); word != words.end(); ++word) {
      const std::string name = *word;
      const bool hasValue = options.contains(name) && word + 1 != words.end();
      if (!hasValue && !flags.contains(name)) throw WrongUsage();
      _values[name] = hasValue ? *++word : "";
    }
  }

  bool Has(const std::string& name) const { return _values.contains(name); }
  std::optional<std::string> Text(const std::string& name) const {
    return Has(name) ? std::optional(_values.at(name)) : std::nullopt;
  }
  // Throws unless the option's value is a whole number from 0 on.
  std::optional<int> Number(const std::string& name) const {
    if (!Has(name)) return std::nullopt;
    const std::string_view text = _values.at(name);
    int number = -1;
    if (std::from_chars(text.begin(), text.end(), number).ptr == text.end() && number >= 0) return number;
    throw WrongUsage();
  }

 private:
  std::map<std::string, std::string> _values;
};

// The `main` of a program. Returns 2 if the command line is wrong. Returns 1 and prints the reason if `work` throws
// anything else.
inline int Run(std::string_view usage, std::span<char*> words, const std::set<std::string>& flags,
               const std::set<std::string>& options, void (*work)(const Arguments&)) {
  try {
    work(Arguments(words, flags, options));
    return 0;
  } catch (const WrongUsage&) {
    std::cerr << usage;
    return 2;
  } catch (const HasFailed&) {
    return 1;
  } catch (const platform::Exception& error) {
    std::cerr << error.Message() << '\n';
  } catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
  }
  return 1;
}

}  // namespace app
