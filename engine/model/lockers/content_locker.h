// The basic kinds of locker. They contain no data of the player; ContentLockerHandler checks whether they are open.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/contracts/lockers.h"
#include "platform/core/described.h"

namespace engine {

class IGameMetadataController;
class Player;

class UnlockedContentLocker final : public IContentLocker {
 public:
  // Always open. This is the default for everything in content that can be locked.
  static platform::Ref<const IContentLocker> Instance();

  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}
  static void Describe(platform::Description<UnlockedContentLocker>& type);
};

class CompoundContentLocker : public IContentLocker {
 public:
  std::vector<platform::Ref<const IContentLocker>> ContentLockers;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
};

class AndContentLocker final : public CompoundContentLocker {
 public:
  static void Describe(platform::Description<AndContentLocker>& type);
};

class OrContentLocker final : public CompoundContentLocker {
 public:
  static void Describe(platform::Description<OrContentLocker>& type);
};

// Opens when a number of the player has reached the target.
class NumericContentLocker : public IContentLocker {
 public:
  std::int64_t Target = 0;

  virtual std::int64_t GetCurrentProgress(const Player& player,
                                          const IGameMetadataController& metadataController) const = 0;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<NumericContentLocker>& type);
};

// Uses the level as the player sees it, starting at 1.
class PlayerLevelContentLocker final : public NumericContentLocker {
 public:
  std::int64_t GetCurrentProgress(const Player& player, const IGameMetadataController&) const override;
  static void Describe(platform::Description<PlayerLevelContentLocker>& type);
};

// The target is a number of days. Lockers have no clock, so the progress is the time at which the player was created.
class DaysSinceInstallContentLocker final : public NumericContentLocker {
 public:
  std::int64_t GetCurrentProgress(const Player& player, const IGameMetadataController&) const override;
  static void Describe(platform::Description<DaysSinceInstallContentLocker>& type);
};

}  // namespace engine
