// The one source of values that differ between groups of players. They are fetched once; until then, and whenever the
// service fails, the answers are our own defaults.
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

// The names are the keys on the server.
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
  void Inject(platform::IRemoteConfig& remoteConfig, platform::IGameAnalytics& gameAnalytics);

  // Until the fetch has ended, well or badly.
  platform::Task<> AwaitReady() { return _readySource.Wait(); }

  // A key without a default is reported and gives an empty value.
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

  platform::Ptr<platform::IRemoteConfig> _remoteConfig;
  platform::Ptr<platform::IGameAnalytics> _gameAnalytics;
  platform::Answer<> _readySource;
  bool _isInit = false;
};

}  // namespace client
