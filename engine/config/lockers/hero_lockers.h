// Lockers that depend on the heroes' progress.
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

// Opens when a hero has reached a certain place: the world with the target's number, starting at 1, and optionally a
// stage and a spin in it.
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
