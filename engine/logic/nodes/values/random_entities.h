// Symbols and relics that are drawn by chance, from among those that the player has unlocked. Drawing from none throws.
#pragma once

#include "engine/logic/nodes/values/entities.h"
#include "engine/model/entity/entity_group.h"
#include "engine/model/run/entity_pick.h"

namespace engine {

// How one of a group is drawn.
struct BaseRandomEntityPicker : platform::Object, IGameIntegrityTestable {
  virtual platform::Guid Pick(const IGameContext& context, const EntityGroup& options) const = 0;
  // Whether it suits the options that it will be given.
  virtual void AssertPickValidity(IAssertTool& assert, IGameContainer& container, const EntityGroup& options,
                                  platform::Ptr<const platform::Object> source) const = 0;
};

// Each is as likely as any other; one draw.
struct FullRandomEntityPicker final : BaseRandomEntityPicker {
  platform::Guid Pick(const IGameContext& context, const EntityGroup& options) const override;

  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}
  void AssertPickValidity(IAssertTool& assert, IGameContainer& container, const EntityGroup& options,
                          platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<FullRandomEntityPicker>& type);
};

// One draw for a rarity, and one among the options that have it. Where none has, the next lower rarity stands in.
struct WeightedRandomByRarityEntityPicker final : BaseRandomEntityPicker {
  WeightedRarities RarityWeights;

  platform::Guid Pick(const IGameContext& context, const EntityGroup& options) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  void AssertPickValidity(IAssertTool& assert, IGameContainer& container, const EntityGroup& options,
                          platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<WeightedRandomByRarityEntityPicker>& type);
};

// Wildcards on the board are not among the options, unless a part of a joined group lets them in.
struct RandomEntityProvider final : IEntityProvider {
  platform::Ref<const IEntityGroupProvider> Options;
  platform::Ref<const BaseRandomEntityPicker> RandomProvider;

  platform::Guid Get(const IGameContext& context) const override;
  // The locked ones too.
  platform::ScratchList<platform::Guid> GetAllPossibleEntities(const IGameContext& context) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RandomEntityProvider>& type);
};

// Any symbol of a rarity, of whichever hero, and also one that no picker offers.
struct RandomRarityEntityProvider final : IEntityProvider {
  platform::Ref<const IValueProvider<RarityType>> Rarity;

  platform::Guid Get(const IGameContext& context) const override;
  platform::ScratchList<platform::Guid> GetAllPossibleEntities(const IGameContext& context) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RandomRarityEntityProvider>& type);
};

}  // namespace engine
