// Celebrates what is large beside the stage's target: a gain by a burst where it is shown, and a spin in the middle of
// the board after its last gain. So is a spin that pays far more than any before in the run, or in all runs of that
// world. Of a spin that pays the toll only one thing is said, and how it came about goes before its size, unless
// that is far more than was asked for. A wager that is won goes before both, and so does the boss who gives way. A toll
// that is missed has its moment in the same place. The player can switch all of it off.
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
class Reckoning;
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
  platform::Task<> TryPlayJackpotEffectOnMachineScreen(std::vector<SpinPayer> payers) override;
  platform::Task<> TryCelebrateToll(platform::Ptr<const SymbolAsset> boss,
                                    platform::Ptr<const RelicChestAsset> prize) override;
  void TryMournToll() const override;
  platform::Task<> UntilCelebrated() const override { return _celebration; }

  static void Describe(platform::Description<JackpotController>& type);

 private:
  bool IsEnabled() const;
  std::int64_t Missing() const;  // to the toll, as far as the coins have been counted
  bool IsRecord(const SpinNote& spin) const;
  // For the first time in this run.
  bool IsRecordOfWorld(const SpinNote& spin) const;
  // Whether one payment would have been a record, had a villain not taken most of it. It is told once, since he comes
  // again.
  bool NoteRobbedRecord(const SpinNote& spin);
  // A tap ends either of them at once.
  platform::Task<> Show(std::string trigger, float seconds = 1.3f) const;
  // Before a spin that has saved or crowned the run is celebrated, it tells how its greatest payment came about.
  platform::Task<> Explain() const;
  // The spin's sum is counted with held breath, and then it has that name.
  platform::Task<> Feast(std::string name) const;
  // These two give the name of a trigger; an empty one for what is ordinary.
  std::string CelebrationOfToll() const;
  std::string CelebrationOf(const SpinNote& spin) const;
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
  platform::Weak<Reckoning> _reckoning;
  std::int32_t _leastPercentageExplained = 25;  // of the spin, that its greatest payment is
  std::int32_t _leastGrowthExplained = 3;       // times what the payer was worth
  platform::Weak<VxTextTemplate> _spinsToSpare;
  platform::Weak<VxTextTemplate> _surplus;
  platform::Weak<platform::Image> _boss;
  platform::Weak<VxTextTemplate> _bossGivesWay;  // takes its name
  platform::Weak<platform::Image> _prize;
  platform::Weak<platform::Node> _shore;  // the nearer, the less a missed toll lacks
  platform::Weak<VxTextTemplate> _missing;

  bool _hasNotedARobbery = false;
  platform::Task<> _celebration = platform::Task<>::CompletedTask();
};

}  // namespace client
