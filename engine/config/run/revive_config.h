// The offers and prices for continuing a run that has no spins left.
#pragma once

#include "engine/config/run/escalating_param.h"
#include "engine/model/run/revive.h"

namespace engine {

class ReviveConfigEntry final : public platform::Object, public IGameIntegrityTestable {
 public:
  std::int32_t GemPrice = 50;
  bool IsAdReviveAvailable = false;  // the player can also pay by watching an advert

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<ReviveConfigEntry>& type);
};

// One entry for each revive in a run.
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

  // `reviveCount` is the number of earlier revives. Returns nothing if no more are allowed.
  std::optional<ReviveData> GetOffer(std::int32_t reviveCount) const;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;

  static void Describe(platform::Description<ReviveConfig>& type);
};

}  // namespace engine
