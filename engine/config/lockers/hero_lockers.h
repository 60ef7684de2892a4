// Lockers that measure how far the heroes have come.
#pragma once

#include <optional>

#include "engine/model/enumerations/run_types.h"
#include "engine/model/lockers/content_locker.h"

namespace engine {

class AllHeroAboveStageNumberCompletedContentLocker final : public NumericContentLocker {
 public:
  std::int64_t GetCurrentProgress(const Player& player, const IGameMetadataController&) const override;
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<AllHeroAboveStageNumberCompletedContentLocker>& type);
};

class AnyHeroAboveStageNumberCompletedContentLocker final : public NumericContentLocker {
 public:
  std::int64_t GetCurrentProgress(const Player& player, const IGameMetadataController&) const override;
  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}
  static void Describe(platform::Description<AnyHeroAboveStageNumberCompletedContentLocker>& type);
};

// Opens at a place on one hero's way: the world with the target's number, from 1, and there perhaps a stage and a spin.
class WorldNumberCompletedContentLocker final : public NumericContentLocker {
 public:
  engine::HeroType HeroType = engine::HeroType::StartingHero;
  std::optional<std::int32_t> StagesCompletedTargetNumber;
  std::optional<std::int32_t> SpinCompletedTargetNumber;

  bool IsReachedBy(const Player& player) const;

  std::int64_t GetCurrentProgress(const Player& player, const IGameMetadataController&) const override;
  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<WorldNumberCompletedContentLocker>& type);
};

}  // namespace engine
