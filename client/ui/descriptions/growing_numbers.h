// What a description's growing number comes to in the next spin. It is known by the words after it, which every
// language has among its texts:
//
//   +2 for each stage reached per fish    +6 per fish
//   1 to 3, plus 1 for each stage reached 4 to 6
//   +1 for each spin made                 +14, then +15, +16 and so on
//   10% of the toll                       10% of the toll (now 28)
//   10% of the toll, up to 500            10% of the toll, up to 500 (now 28), and 500 once the tenth comes to more
//
// Outside a run, "+2 for each stage reached" is +2, and more each stage. In a run, that nearly everything grows so is
// told on sheets only: on a card it raised the question how often.
//
// What a symbol gathers for good grows as its own coins do, which no words say, and some relics add to it:
//
//   Each Berry adds +2 for good           Each Berry adds +7 for good
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {
class GameContextProvider;
class SymbolEntityMetadata;
}  // namespace engine

namespace client {

class GrowingNumbers {
 public:
  explicit GrowingNumbers(const engine::GameContextProvider& contexts) : _contexts(contexts) {}

  std::string WorkOut(const std::string& description) const;
  // What grows with each stage, in the next. Absent where nothing does, or no stage follows.
  std::optional<std::string> WorkOutInNextStage(const std::string& description) const;
  // What is for good, and the description's other sentences.
  static bool TellsOfGrowth(std::string_view description);
  static std::string WithoutGrowth(std::string_view description);
  // Absent where it isn't this symbol that gathers, or nothing is for good. A relic has counted itself already.
  enum class Speaker : std::uint8_t { Symbol, Relic };
  std::optional<std::string> WorkOutForGood(const std::string& description, Speaker speaker,
                                            const engine::SymbolEntityMetadata& gatherer, bool isUpgraded) const;
  // Of whoever just pays more with each stage: how much in the next, and in the last. Absent for all others.
  std::optional<std::string> WorkOutOwn(std::string description, const engine::SymbolEntityMetadata& symbol,
                                        bool isUpgraded) const;

 private:
  bool IsRunUnderWay() const;

  const engine::GameContextProvider& _contexts;
};

}  // namespace client
