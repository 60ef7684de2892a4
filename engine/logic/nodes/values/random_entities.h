// Symbols and relics that are drawn at random from those that the player has unlocked. Throws when there are none.
#pragma once

#include "engine/logic/nodes/values/entities.h"
#include "engine/model/entity/entity_group.h"
#include "engine/model/run/entity_pick.h"

namespace engine {

// Draws one entity from a group.
struct BaseRandomEntityPicker : platform::Object, IGameIntegrityTestable {
  virtual platform::Guid Pick(const IGameContext& context, const EntityGroup& options) const = 0;
  // Checks that the picker suits the options that it will be given.
  virtual void AssertPickValidity(IAssertTool& assert, IGameContainer& container, const EntityGroup& options,
                                  platform::Ptr<const platform::Object> source) const = 0;
};

// All options are equally likely. Takes one draw.
struct FullRandomEntityPicker final : BaseRandomEntityPicker {
  platform::Guid Pick(const IGameContext& context, const EntityGroup& options) const override;

  void AssertSetupValidity(IAssertTool&, IGameContainer&, platform::Ptr<const platform::Object>) const override {}
  void AssertPickValidity(IAssertTool& assert, IGameContainer& container, const EntityGroup& options,
                          platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<FullRandomEntityPicker>& type);
};

// Takes one draw for a rarity, and one for an option of that rarity. If there is no such option, the next lower rarity
// is used.
struct WeightedRandomByRarityEntityPicker final : BaseRandomEntityPicker {
  WeightedRarities RarityWeights;

  platform::Guid Pick(const IGameContext& context, const EntityGroup& options) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  void AssertPickValidity(IAssertTool& assert, IGameContainer& container, const EntityGroup& options,
                          platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<WeightedRandomByRarityEntityPicker>& type);
};

// Wildcards on the board are not among the options, unless the options are a joined group and a part of it includes
// them.
struct RandomEntityProvider final : IEntityProvider {
  platform::Ref<const IEntityGroupProvider> Options;
  platform::Ref<const BaseRandomEntityPicker> RandomProvider;

  platform::Guid Get(const IGameContext& context) const override;
  // Includes locked entities.
  platform::ScratchList<platform::Guid> GetAllPossibleEntities(const IGameContext& context) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RandomEntityProvider>& type);
};

// Any unlocked symbol of a rarity, of any hero, even if no picker offers it.
struct RandomRarityEntityProvider final : IEntityProvider {
  platform::Ref<const IValueProvider<RarityType>> Rarity;

  platform::Guid Get(const IGameContext& context) const override;
  platform::ScratchList<platform::Guid> GetAllPossibleEntities(const IGameContext& context) const override;

  void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                           platform::Ptr<const platform::Object> source) const override;
  static void Describe(platform::Description<RandomRarityEntityProvider>& type);
};

}  // namespace engine
