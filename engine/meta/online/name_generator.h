// The words that public names are made of. Nobody types a name, so no leaderboard shows anything rude. Words count
// exactly as they are written. Drawing is for the main loop only.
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

  // Never the previous one. Whoever has chance of its own brings a number, whichever it is.
  static std::string GetRandomNoun(std::string_view previousNoun = {}, std::uint32_t chance = AnyNumber());
  static std::string GetRandomTitle(std::string_view previousTitle = {}, std::uint32_t chance = AnyNumber());

  // A name that is taken is drawn again, but only once.
  static std::string GetRandomConcatenatedName(std::string_view currentName);
  static std::string GetRandomConcatenatedName(const std::set<std::string>& selectedNames);

  static bool IsNounValid(std::string_view noun);
  static bool IsTitleValid(std::string_view title);

  // What a label has to have room for.
  static std::string_view GetMaxLengthNoun();
  static std::string_view GetMaxLengthTitle();

 private:
  static std::uint32_t AnyNumber();
};

}  // namespace engine
