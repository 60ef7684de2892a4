// What a run that is out of spins is offered, and at which price.
#pragma once

#include "engine/config/run/escalating_param.h"
#include "engine/model/run/revive.h"

namespace engine {

class ReviveConfigEntry final : public platform::Object, public IGameIntegrityTestable {
 public:
  std::int32_t GemPrice = 50;
  bool IsAdReviveAvailable = false;  // an advert pays for it too

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<ReviveConfigEntry>& type);
};

// One entry for each revive of a run.
class EscalatingReviveConfig final : public EscalatingParam<ReviveConfigEntry> {
 public:
  static void Describe(platform::Description<EscalatingReviveConfig>& type);
};

class ReviveConfig final : public platform::Object, public IGameIntegrityTestable {
 public:
  ReviveConfig();

  platform::Ref<const EscalatingReviveConfig> ReviveEntries;
  engine::ReviveRewardData ReviveRewardData;
  engine::ReviveRewardData ReviveRewardDataFromAd;

  // For a run that was revived so often before; empty when it has had all of its revives.
  std::optional<ReviveData> GetOffer(std::int32_t reviveCount) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<ReviveConfig>& type);
};

}  // namespace engine
