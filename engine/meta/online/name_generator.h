// The words that make up public names. Players cannot type names, so leaderboards never show rude ones. Words must
// match exactly, including upper and lower case. The functions that draw may only be used on the main loop.
#pragma once

#include <cstdint>
#include <set>
#include <span>
#include <string>
#include <string_view>

namespace engine {

struct NameGenerator {
  static std::span<const std::string_view> Nouns();
  static std::span<const std::string_view> Titles();

  // Never returns the previous word. Callers that need their own randomness pass any number as `chance`.
  static std::string GetRandomNoun(std::string_view previousNoun = {}, std::uint32_t chance = AnyNumber());
  static std::string GetRandomTitle(std::string_view previousTitle = {}, std::uint32_t chance = AnyNumber());

  // If the name is taken, another one is drawn, but only once.
  static std::string GetRandomConcatenatedName(std::string_view currentName);
  static std::string GetRandomConcatenatedName(const std::set<std::string>& selectedNames);

  static bool IsNounValid(std::string_view noun);
  static bool IsTitleValid(std::string_view title);

  // Labels must have room for these.
  static std::string_view GetMaxLengthNoun();
  static std::string_view GetMaxLengthTitle();

 private:
  static std::uint32_t AnyNumber();
};

}  // namespace engine
