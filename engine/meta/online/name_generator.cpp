/*
 * Draws public names from two fixed lists, one of nouns and one of titles, and checks words
 * against those lists. A full name is made by DrawName, which asks for one noun and one title and
 * leaves joining them to NameFormat. Both draws end in DrawWord, which turns a number into a list
 * entry; unless the caller passes its own number, that number comes from one generator shared by
 * all draws. The lists never change at run time, so that generator is the only state here.
 */
#include "engine/meta/online/name_generator.h"

#include <algorithm>
#include <random>
#include <vector>

#include "engine/model/player/name_format.h"

namespace engine {

namespace {

using Words = std::span<const std::string_view>;

// A word removed or respelled here is no longer valid for IsNounValid, even in names that were
// drawn earlier.
constexpr std::string_view NameNouns[] = {
    "Tractor",    "Spaceship", "Doughnut",  "Platypus",   "Robot",      "Cowboy",         "Wizard",
    "Chef",       "Pirate",    "Ninja",     "Dragon",     "Comet",      "Pixel",          "Tofu",
    "Cactus",     "Kangaroo",  "UFO",       "Sombrero",   "Llama",      "Cupcake",        "Serenade",
    "Whirlwind",  "Espresso",  "Disco",     "Muffin",     "Sphinx",     "Yeti",           "Pickle",
    "Quokka",     "Saxophone", "Avocado",   "Meteor",     "Pancake",    "Gladiator",      "Banjo",
    "Chimera",    "Peacock",   "Harmonica", "Puddle",     "Zucchini",   "Woolly Mammoth", "Marshmallow",
    "Jellybean",  "Keyboard",  "Bonsai",    "Carousel",   "Telescope",  "Hurricane",      "Sundial",
    "Bamboo",     "Barnacle",  "Caboose",   "Lighthouse", "Monolith",   "Nebula",         "Ocarina",
    "Pogo Stick", "Quasar",    "Ravioli",   "Scarecrow",  "Tumbleweed", "Ukulele",        "Vortex",
    "Waffle",     "Xylophone", "Yacht",     "Zephyr",     "Accordion",  "Bagel",          "Chandelier",
    "Dandelion",  "Easel",     "Flamingo",  "Gargoyle",   "Hologram",   "Igloo",          "Zelvar",
    "Jamboree",   "Kite",      "Labyrinth", "Macaroon",   "Nacho",      "Observatory",    "Popcorn",
    "Quiche",     "Raccoon",   "Sundae",    "Teacup",     "Unicycle",   "Vinyl",          "Wagon",
    "X-Ray",      "Yo-Yo",     "Zeppelin",  "Asteroid",   "Broccoli",   "Crayon",         "Doodle",
    "Eggplant",   "Fedora",    "Geyser"};

constexpr std::string_view NameTitles[] = {"at the disco",
                                           "on the dance floor",
                                           "with a twist",
                                           "over the Rainbow",
                                           "with extra cheese",
                                           "around the world",
                                           "or is it?",
                                           "the cat lady",
                                           "still spinning",
                                           "on the shelf",
                                           "vibing",
                                           "VaZediVadova",
                                           "in a pickle",
                                           "playing it cool",
                                           "on cloud Nine",
                                           "off the grid",
                                           "the Lord of Luck",
                                           "the King of Chaos",
                                           "the deck crafter",
                                           "on a journey",
                                           "Power"};

// Leaves out `except` before choosing, so one draw is enough and no retry is needed. An `except`
// that isn't in the list removes nothing. For example, chance 25 on the 21 titles gives 25 % 21 =
// 4, "with extra cheese". If "at the disco" is excluded, 20 remain and 25 % 20 = 5 gives "or is
// it?".
std::string DrawWord(Words words, std::string_view except, std::uint32_t chance) {
  std::vector<std::string_view> candidates;
  std::ranges::remove_copy(words, std::back_inserter(candidates), except);
  // The remainder needs at least one candidate, so a list must keep two different words or more.
  return std::string(candidates[chance % candidates.size()]);
}

// Noun and title are drawn with separate numbers, so 101 nouns and 21 titles give 2121 pairs.
std::string DrawName() {
  return NameFormat{NameGenerator::GetRandomNoun(), NameGenerator::GetRandomTitle()}.CombinedName();
}

}  // namespace

// The span refers to the constant array itself, so it stays valid as long as the program runs.
Words NameGenerator::Nouns() { return NameNouns; }
Words NameGenerator::Titles() { return NameTitles; }

std::string NameGenerator::GetRandomNoun(std::string_view previousNoun, std::uint32_t chance) {
  return DrawWord(NameNouns, previousNoun, chance);
}

std::string NameGenerator::GetRandomTitle(std::string_view previousTitle, std::uint32_t chance) {
  return DrawWord(NameTitles, previousTitle, chance);
}

// Doesn't use the engine's random provider, because drawing names must not change what a run draws.
std::uint32_t NameGenerator::AnyNumber() {
  // Seeded once, at the first draw, and then kept. Each call advances it without a lock.
  static std::mt19937 random(std::random_device{}());
  return random();
}

// Compares the whole name, so the new one may still share its noun or its title with the current
// one.
std::string NameGenerator::GetRandomConcatenatedName(std::string_view currentName) {
  const std::string name = DrawName();
  return name == currentName ? DrawName() : name;
}

std::string NameGenerator::GetRandomConcatenatedName(const std::set<std::string>& selectedNames) {
  const std::string name = DrawName();
  return selectedNames.contains(name) ? DrawName() : name;
}

// Nouns and titles are checked separately: a title passed here is not valid.
bool NameGenerator::IsNounValid(std::string_view noun) { return std::ranges::count(NameNouns, noun) > 0; }
bool NameGenerator::IsTitleValid(std::string_view title) { return std::ranges::count(NameTitles, title) > 0; }

// Counts characters, not drawn width. Among words of equal length the first in the list wins.
std::string_view NameGenerator::GetMaxLengthNoun() { return std::ranges::max(NameNouns, {}, &std::string_view::size); }
std::string_view NameGenerator::GetMaxLengthTitle() {
  return std::ranges::max(NameTitles, {}, &std::string_view::size);
}

}  // namespace engine
