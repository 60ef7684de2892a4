#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <shared_mutex>
#include <string>
#include <vector>

#include "engine/api/forecast.h"
#include "engine/api/next_spin.h"
#include "platform/async/task.h"
#include "platform/container/container.h"
#include "platform/core/guid.h"

namespace engine {
class GameContextProvider;
class IGameModifier;
}  // namespace engine

namespace platform {
class Component;
}

namespace client {

class IBaseEntityAsset;

// An item's base worth, and nothing where only a spin can tell it, or only a run.
std::optional<std::int32_t> WorthBeforeSpin(const engine::GameContextProvider& context, const IBaseEntityAsset& asset,
                                            bool isUpgraded);

// Two digits are enough to plan with.
std::int64_t RoundedDown(std::int64_t coins);

// Rounding only widens it.
std::string TellRange(const engine::NextSpin::Range& gains);

// Ends a sentence in a word, as nobody wants to be told numbers of what chance decides, and says nothing where it
// decides nothing.
std::string TellChance(double chance);
// The same where the player has a choice between risks, one of which may be none.
std::string TellRisk(double chance);
// The same while a pick lies ahead, which may still bring what it takes.
std::string TellChanceBeforePick(double chance);
// The same while it depends on the card that the player takes.
std::string TellChanceOfPick(const engine::NextSpin::Chances& chances);

// What things are worth to the whole board in the run's next spin. That is reckoned beside the game, so an answer comes
// some frames later, and only to whoever still waits for it: who asks again, or is destroyed, has their wait cancelled.
class Appraiser final : public platform::Scoped, public platform::IDisposable {
 public:
  explicit Appraiser(const engine::GameContextProvider& contexts) : _contexts(contexts) {}

  // Not after a run's end, nor in the scripted ones, which speak only of what is certain.
  bool KnowsNextSpin() const;
  // The next stage, if it asks for one or another of these.
  platform::Task<std::map<engine::Toll, double>> ChancesToPay(std::vector<engine::Toll> tolls);
  platform::Task<engine::NextSpin::Range> UsualGains(const platform::Component& asker, std::int32_t stake = 1);
  platform::Task<engine::NextSpin::Chances> ChancesOfPick(const platform::Component& asker);
  platform::Task<double> ChanceToPay(const platform::Component& asker, std::int32_t stake = 1);
  // By the next level of a relic that the run has.
  bool KnowsGainByLevelling(const IBaseEntityAsset& relic) const;
  platform::Task<std::int64_t> GainByLevelling(const platform::Component& asker, const IBaseEntityAsset& relic);

  // They no longer want to know.
  void Forget(const platform::Component& asker) { _latestQuestions.erase(&asker); }

  // Waits for those who are reckoning still.
  void Dispose() override;

 private:
  // Whoever works there has the engine to themselves until they are done.
  struct Desk {
    std::shared_mutex Guard;
    std::atomic<bool> IsClosed = false;
  };

  template <class Answer>
  platform::Task<Answer> Reckon(std::function<Answer()> question);
  template <class Answer>
  platform::Task<Answer> Ask(const platform::Component& asker,
                             std::function<Answer(const engine::NextSpin& spin)> question);
  std::shared_ptr<const engine::NextSpin> ThisFramesSpin();

  const engine::GameContextProvider& _contexts;
  std::shared_ptr<const engine::NextSpin> _spin;
  std::int64_t _frame = 0;
  std::int64_t _questions = 0;
  std::map<const platform::Component*, std::int64_t> _latestQuestions;  // their numbers
  std::shared_ptr<Desk> _desk = std::make_shared<Desk>();
};

}  // namespace client
