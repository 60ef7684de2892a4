// Values that differ between groups of players. They are fetched from a service once. Until then, and if the service
// fails, our own defaults are used.
#pragma once

#include <cstdint>
#include <string>

#include "client/utils/scene/singleton.h"
#include "platform/core/enumeration.h"

namespace platform {
class IGameAnalytics;
class IRemoteConfig;
}  // namespace platform

namespace client {

// The server uses these names as keys.
enum class AbTestType : std::int32_t {
  IapPackageType,
  DailyQuestRefreshRateHours,
  AdSpinInterval,
  MaxEnergy,
  EnergyRechargeTimeInMinutes,
  EnergyRefillGemPrice,
  DataHolderUrlOverride,
  TestName,
  StartingAnimationSpeed,
};
constexpr auto ValuesOf(AbTestType) {
  using enum AbTestType;
  return platform::Enumeration<IapPackageType, DailyQuestRefreshRateHours, AdSpinInterval, MaxEnergy,
                               EnergyRechargeTimeInMinutes, EnergyRefillGemPrice, DataHolderUrlOverride, TestName,
                               StartingAnimationSpeed>;
}

class AbTestingController final : public VxSingleton<AbTestingController> {
 public:
  struct Needs {
    platform::IRemoteConfig& RemoteConfig;
    platform::IGameAnalytics& GameAnalytics;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  // Ends when the fetch has ended, even if it failed.
  platform::Task<> AwaitReady() { return _readySource.Wait(); }

  // If a key has no default, that is reported and the value is empty.
  std::string GetValueString(AbTestType key) const;
  std::int64_t GetValueLong(AbTestType key) const;
  bool GetValueBoolean(AbTestType key) const;
  double GetValueDouble(AbTestType key) const;

 private:
  void InternalInit() override { Load().Forget(); }
  platform::Task<> Load();
  void PostLoad();
  template <class T>
  T GetValue(AbTestType key) const;

  platform::Late<Needs> _needs;
  platform::Answer<> _readySource;
  bool _isInit = false;
};

}  // namespace client
