// Celebrates what is large beside the stage's target: a gain by a burst where it is shown, and a spin in the middle of
// the board after its last gain. So is a spin that pays far more than any before in the run, or in all runs of that
// world: a table tells what is said of it. Its sum is what villains have left, and so what the balance has risen by.
// The player can switch all of it off.
#pragma once

#include <cstdint>
#include <vector>

#include "client/contracts/run/board_surroundings.h"
#include "platform/core/enumeration.h"
#include "platform/scene/scenes.h"
#include "platform/scene/template.h"

namespace platform {
class Animator;
class Image;
class Label;
}  // namespace platform

namespace client {

class NumericTextTicker;
class VxTextTemplate;

enum class JackpotType : std::int32_t { Jackpot = 1, BigWin, MegaWin };
constexpr auto ValuesOf(JackpotType) {
  return platform::Enumeration<JackpotType::Jackpot, JackpotType::BigWin, JackpotType::MegaWin>;
}

struct JackpotPrefabInfo {
  client::JackpotType JackpotType = client::JackpotType::Jackpot;
  std::int32_t StageTargetPrecentage = 0;  // for a single gain's burst
  std::int32_t LeastGain = 0;              // since a large share of a tiny target is no great moment
  std::int32_t SpinPercentage = 0;         // for the banner
  platform::Template<> Prefab;

  static void Describe(platform::Description<JackpotPrefabInfo>& type);
};

struct PaidSpin;
struct SpinNote;

// What is celebrated, and whose work it was.
class Podium final : public platform::Component {
 public:
  void Seat(const std::vector<SpinPayer>& payers, std::int64_t ofAll) const;
  void CountUp(std::int64_t coins) const;

  static void Describe(platform::Description<Podium>& type);

 private:
  platform::Weak<NumericTextTicker> _total;
  std::vector<platform::Weak<platform::Image>> _pictures;
  std::vector<platform::Weak<platform::Label>> _sums;
  platform::Weak<platform::Label> _others;  // what all the rest have paid
  platform::Weak<VxTextTemplate> _otherPayers;
};

// Binds itself in the run's scope.
class JackpotController final : public platform::Installer, public IJackpotController {
 public:
  void InstallBindings(platform::Scope& scope) override { scope.RegisterInstance<IJackpotController>(*this); }

  bool IsGreatSpin() const override;
  bool IsClimax() const override;
  platform::Task<> TryShowJackpotEffect(platform::Vector2 position, std::int32_t amount) override;
  platform::Task<> TryPlayJackpotEffectOnMachineScreen() override;
  platform::Task<> UntilCelebrated() const override { return _celebration; }

  static void Describe(platform::Description<JackpotController>& type);

 private:
  struct Occasion;
  struct Moment;
  static const Moment Moments[];

  bool IsEnabled() const;
  std::int64_t Missing() const;  // to the toll, as far as the coins have been counted
  Occasion OccasionOf(const SpinNote& spin) const;
  platform::Ptr<const Moment> MomentOf(const Occasion& occasion) const;  // absent for what is ordinary
  platform::Task<> Celebrate(Occasion occasion, PaidSpin spin);
  // All of a kind together, and who has paid most comes first.
  std::vector<SpinPayer> PayersOf(const PaidSpin& spin) const;
  // The spin's sum is counted with held breath, and then it has that name. A tap ends it at once.
  platform::Task<> Feast(Moment moment, std::int64_t coins) const;
  // The highest that `amount` reaches by the given share.
  platform::Ptr<const JackpotPrefabInfo> GradeOf(std::int64_t amount, std::int32_t JackpotPrefabInfo::* share) const;

  std::vector<JackpotPrefabInfo> _jackpotPrefabInfos;  // the smallest share first
  platform::Weak<platform::Node> _bursts;
  float _durationTillDestroyed = 2;
  platform::Weak<platform::Animator> _jackpotSlotMachineAnimator;  // has a trigger named like each type
  std::int32_t _leastRecord = 40;
  std::int32_t _recordPercentage = 150;   // of the best spin before
  std::int32_t _decisivePercentage = 70;  // of what a stage's last spin has to bring
  platform::Weak<Podium> _podium;

  platform::Task<> _celebration = platform::Task<>::CompletedTask();
};

}  // namespace client
