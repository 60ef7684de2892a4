// A game for which a test makes its own symbols, relics and boosters. The player has finished the tutorial. Until the
// test changes it, there is no luck, no upgrade and no booster by chance, and pickers draw only common symbols.
#pragma once

#include "engine/config/entities/booster_metadata.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/pickers/luck.h"
#include "engine/config/pickers/relic_picker.h"
#include "engine/config/pickers/symbol_picker.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/logic/pickers/pick_builders.h"
#include "engine/logic/pickers/picker_factory.h"
#include "tests/support/game_bench.h"

namespace engine {

using Ids = std::vector<platform::Guid>;

// The weights of the rarities, beginning with the common one.
inline WeightedRarities Weights(std::initializer_list<float> weights) {
  WeightedRarities rarities;
  for (const float weight : weights) {
    // The rarity is the number of entries so far, so the position in the list decides it.
    // Weights({1, 3}) gives weight 1 to rarity 0 and weight 3 to rarity 1.
    rarities.push_back(platform::Make<WeightedChance<RarityType>>(weight, static_cast<RarityType>(rarities.size())));
  }
  return rarities;
}

inline RelicSlotUnlockConfig Slot(std::int32_t stageIndex, std::int32_t relicsNeeded, bool isHeroSpecific = false) {
  RelicSlotUnlockConfig slot;
  slot.StageIndex = stageIndex;
  slot.AmountOfRelicsUnlocked = relicsNeeded;
  slot.IsHeroSpecific = isHeroSpecific;
  return slot;
}

// Keeps the order of the options, and keeps duplicates, so a test can compare the exact offer.
inline Ids IdsOf(const PickerOptions& options) {
  Ids ids;
  for (const auto& option : options) ids.push_back(option->EntityId());
  return ids;
}

// The references at the end of the struct are initialised after GameBench and before the
// constructor's body. The body can therefore write its values through them into sections that have
// just been reset.
struct PickerBench : GameBench {
  PickerBench() {
    Content.Symbols.clear();
    Content.Relics.clear();
    Content.EntityBoosters.clear();
    Load();

    // One tutorial game and one game played put the player just past the tutorial.
    Configure(&GameConfigMetadata::TutorialConfig).TutorialGames.resize(1);
    Player.Progress.StatisticsTracker.GamesPlayed = 1;
    Configure(&GameConfigMetadata::UpgradedSymbolInPickerConfig).MaxUpgradedSymbolChance = 0;
    BeginnersLuck.LuckModifier = 0;
    Picks.SetBaseRarityChances(Weights({1}));
    // The price is optional and absent after the reset, so it has to be created before its list
    // can be set.
    Picks.SymbolRerollPrice.emplace().Prices = {2, 3};
    Boosters.BoosterSpawnChance = 0;
    Boosters.BoosterRarityChances = Weights({1});
    Relics.AmountOfRelicsInGenericPicker = Relics.AmountOfRelicsInHeroPicker = 1;
    Relics.RerollPrice.Prices = {10, 20};
    Relics.RelicPickerLuckConfig.Levels.emplace_back().RarityChances = Weights({1});
  }

  // The returned reference stays valid when more symbols are added, because the list holds
  // pointers to the symbols. The content is loaded again once the id, the rarity and the component
  // are set.
  SymbolEntityMetadata& AddSymbol(RarityType rarity = RarityType::Common,
                                  platform::Ref<const IGameComponent> component = nullptr) {
    SymbolEntityMetadata& symbol = *Content.Symbols.emplace_back(platform::Make<SymbolEntityMetadata>());
    symbol.Id = platform::Guid::New();
    symbol.Rarity = rarity;
    if (component) symbol.Components->Add(component);
    Load();
    return symbol;
  }

  // Adds a relic to content, and gives it to the player.
  RelicEntityMetadata& AddRelic(std::optional<HeroType> hero = {}, RarityType rarity = RarityType::Common) {
    RelicEntityMetadata& relic = *Content.Relics.emplace_back(platform::Make<RelicEntityMetadata>());
    relic.Id = platform::Guid::New();
    relic.HeroType = hero;
    relic.Rarity = rarity;
    // Creates the player's entry for this relic. Apart from the type, it keeps its default values.
    Player.RelicData.Relics[relic.Id].TypeId = relic.Id;
    Load();
    return relic;
  }

  EntityBoosterMetadata& AddBooster(RarityType rarity) {
    const auto booster = platform::Make<EntityBoosterMetadata>();
    booster->Id = platform::Guid::New();
    booster->Rarity = rarity;
    Content.EntityBoosters.push_back(booster);
    Load();
    return *booster;
  }

  // Adds the relic to the run's inventory only. The content must already contain it, as after
  // AddRelic, because the run's relic refers to it by id.
  void PutIntoRun(const RelicEntityMetadata& relic) {
    Game->Inventory.Relics().push_back(platform::Make<Relic>(RelicMetadataReferences(relic.Id)));
  }

  // Takes any builder whose Build accepts a context. Each call creates a new input state, so two
  // calls with the same builder may offer different things.
  platform::Ref<EntityPickInputState> Open(const auto& builder) {
    return Get<EntityPickInputStateFactory>().Create(Context(), builder.Build(Context()));
  }
  // Opens a new picker for each call, so it also uses up random numbers.
  Ids Offered(const auto& builder) { return IdsOf(Open(builder)->EntityMetadataReferencesList); }

  // How many random numbers `deed` draws.
  std::int32_t DrawsOf(platform::FunctionRef<void()> deed) {
    // Relies on Random moving its seed by one for each number: a seed that goes from 5 to 8 means
    // three draws. The deed must not set the seed itself, or the difference means nothing.
    const std::int32_t before = Random.GetSeed();
    deed();
    return Random.GetSeed() - before;
  }

  // Overwrites the section with a default one, so that values from the game's content can't
  // influence a test. The result refers to the section in the configuration, not to a copy, so
  // later changes through it count.
  template <class Section>
  Section& Reset(platform::Ref<const Section> GameConfigMetadata::* section) {
    return Configure(section) = Section();
  }

  // These must stay below Reset's base class state but may be used in the constructor's body,
  // since members are initialised first.
  EntityPickConfig& Picks = Reset(&GameConfigMetadata::EntityPick);
  EntityLuckModifiersConfig& Luck = Reset(&GameConfigMetadata::EntityLuckModifiersConfig);
  NewPlayerLuckConfig& BeginnersLuck = Reset(&GameConfigMetadata::NewPlayerLuckConfig);
  PickerEntityBoosterConfig& Boosters = Reset(&GameConfigMetadata::PickerEntityBoosterConfig);
  BoosterInPickerLuckConfig& BoosterPity = Reset(&GameConfigMetadata::BoosterInPickerLuckConfig);
  RelicPickerConfig& Relics = Reset(&GameConfigMetadata::RelicPickerConfig);
};

inline SymbolPickEventMetadataBuilder SymbolPicker(std::int32_t amount) {
  return SymbolPickEventMetadataBuilder(amount);
}
inline RelicPickEventMetadataBuilder RelicPicker(std::int32_t amount, bool ofHero = false) { return {amount, ofHero}; }

}  // namespace engine
