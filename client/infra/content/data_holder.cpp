/*
 * Builds the game's assets by joining each engine record with its YAML entry, and checks what the
 * assets lack. Read loads the records, stops if their files have problems, and then lets
 * JoinAssets attach the configs and run one AssetJoiner over each kind of record. Problems are
 * collected along the way and thrown together. Check is a separate step that callers choose,
 * because missing pictures and terms don't keep assets from being built.
 */
#include "client/infra/content/data_holder.h"

#include <fmt/format.h>

#include <filesystem>

#include "client/infra/content/assets/equipment_asset.h"
#include "client/infra/content/assets/progress_assets.h"
#include "client/infra/content/assets/question_mark_asset.h"
#include "client/infra/content/assets/shop_assets.h"
#include "client/infra/content/assets/world_assets.h"
#include "engine/config/entities/booster_metadata.h"
#include "engine/config/entities/booster_pack.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/game_config.h"
#include "engine/config/progress/achievements.h"
#include "engine/config/progress/daily_quests.h"
#include "engine/config/progress/season_pass.h"
#include "engine/config/run/question_mark.h"
#include "engine/config/shop/bundles.h"
#include "engine/config/shop/relic_chest.h"
#include "engine/config/tutorial/tutorial_config.h"
#include "engine/config/worlds/hero_metadata.h"
#include "engine/config/worlds/world.h"
#include "engine/model/run/modifiers.h"
#include "platform/core/files.h"
#include "platform/core/json.h"
#include "platform/drawing/pictures.h"
#include "platform/scene/assets.h"
#include "platform/scene/yaml_reader.h"
#include "platform/text/localization.h"

namespace client {

namespace {

using platform::Ref;

std::string EntriesFileOf(std::string_view kind) { return fmt::format("content/{}.yaml", kind); }

template <class T>
platform::Ptr<const T> FindByFile(const AssetList<T>& assets, std::string_view stem) {
  // The stem of a record's file is also the key of its YAML entry, so this finds an asset by
  // either. The result is null if there is none.
  const auto found = std::ranges::find(assets, stem, [](const Ref<const T>& asset) { return asset->FileStem(); });
  return found == assets.end() ? nullptr : found->Get();
}

// Creates the assets for all records. A record needs an entry in assets/content/ only for what differs from the
// defaults.
class AssetJoiner {
 public:
  // Holds references only, so the holder and the problems must outlive the joiner.
  AssetJoiner(VarnholdDataHolder& holder, platform::Problems& problems) : _holder(holder), _problems(problems) {}

  // Works in both directions: first it makes one asset for each record, in the records' order, and
  // then it looks for entries that have no record.
  template <class Asset, class Record>
  void JoinAll(std::string_view kind, const std::vector<Ref<Record>>& records, AssetList<Asset>& assets) {
    for (const Ref<Record>& record : records) {
      // The stem ties the record to its entry: the file relics/lucky_coin.json belongs to the key
      // lucky_coin in content/relics.yaml.
      const std::filesystem::path file = _holder.Content.FileOfRecord.At(record.Get());
      assets.push_back(Join<Asset>(kind, record, file.stem()));
      _holder.All.push_back(assets.back());
    }
    // A kind may have no file of entries, and then there are none to check.
    if (!platform::TheAssets().Exists(EntriesFileOf(kind))) return;
    for (const platform::Yaml& entry : platform::TheAssets().Document(EntriesFileOf(kind)).Items) {
      // An entry is in order if an asset has its name or if JoinOwn can read a record for it, as
      // for empty_cell. Any other key, such as a misspelt one, would have no effect, so it is
      // reported.
      if (FindByFile(assets, entry.Key) || platform::TheAssets().Exists(OwnRecordFileOf(entry.Key))) continue;
      _problems.AddAt(entry.Place(), fmt::format("there is no content/{}/{}.json", kind, entry.Key));
    }
  }

  // For records that only the client has.
  template <class Asset, class Record>
  Ref<const Asset> JoinOwn(std::string_view kind, const std::string& stem) {
    // The record comes from a JSON file in assets/content/ instead of the engine's content. The
    // asset goes neither into its kind's list nor into All, so the caller has to keep it.
    Ref<Record> record;
    const std::string file = OwnRecordFileOf(stem);
    // Members that the record's type doesn't know are reported too, so that a misspelt one doesn't
    // go unnoticed.
    for (const auto& [path, message] :
         platform::ReadJson(platform::TheAssets().Text(file), platform::TypeOf<Ref<Record>>(), &record,
                            platform::UnknownMembers::Report)) {
      _problems.AddAt("assets/" + file, path + ": " + message);
    }
    return Join<Asset>(kind, record, stem);
  }

 private:
  static std::string OwnRecordFileOf(std::string_view stem) { return fmt::format("content/{}.json", stem); }

  template <class Asset, class Record>
  Ref<const Asset> Join(std::string_view kind, const Ref<Record>& record, const std::string& stem) {
    const Ref<Asset> asset = platform::Make<Asset>();
    asset->Attach(record, stem);
    // An asset type that describes no members has nothing to read, so its entry isn't looked up.
    if constexpr (platform::Described<Asset>) {
      if (const platform::Yaml* const entry = platform::TheAssets().Document(EntriesFileOf(kind)).Find(stem)) {
        platform::YamlReader(_problems).Read(*entry, *asset);
        // Must follow Read, which fills the names that ResolveSynergies goes through.
        if constexpr (std::is_same_v<Asset, EquipmentAsset>) ResolveSynergies(*asset, *entry);
      }
    }
    return asset;
  }

  // Reads the synergies that the entry lists by the names of symbols' and groups' files.
  void ResolveSynergies(EquipmentAsset& relic, const platform::Yaml& entry) {
    // A symbol goes before a group of the same name. A group stands for its members: one with
    // three symbols adds three synergies. A name that is neither is reported, and the other names
    // are still resolved.
    for (const std::string& name : relic.AuthoredSynergies()) {
      const auto isNamed = [&](const auto& symbol) {
        return std::filesystem::path(_holder.Content.FileOfRecord.At(symbol.Get())).stem() == name;
      };
      const auto& symbols = _holder.Content.Data.Symbols;  // some symbols may have no assets yet
      if (const auto symbol = std::ranges::find_if(symbols, isNamed); symbol != symbols.end()) {
        relic.AddSynergy((*symbol)->Id);
      } else if (const auto group = FindByFile(_holder.EntityGroupAssets, name)) {
        for (const platform::Guid& member : group->Data().GetAllEntityIds()) relic.AddSynergy(member);
      } else {
        _problems.AddAt(entry.Place(), "failed to get synergies with " + name + ", which is no symbol or group");
      }
    }
  }

  VarnholdDataHolder& _holder;
  platform::Problems& _problems;
};

void JoinAssets(VarnholdDataHolder& holder, platform::Problems& problems) {
  const engine::GameMetadataInitData& data = holder.Content.Data;
  // The configs have records of their own instead of lists, so they are attached here and not by
  // the joiner.
  holder.GameConfig.Attach(data.GameConfig);
  holder.SeasonPassConfig.Attach(data.SeasonPassConfig);
  holder.TournamentConfig.Attach(data.TournamentConfig);
  holder.TutorialWorldId = data.GameConfig->TutorialConfig->TutorialWorldId;
  // Fills the members that the holder's own Describe names. The configs of the season pass and the
  // tournament aren't among them.
  platform::YamlReader(problems).Read(platform::TheAssets().Document(EntriesFileOf("config")), holder);

  AssetJoiner joiner(holder, problems);
  // Groups must come before relics, because ResolveSynergies searches EntityGroupAssets, which is
  // empty until then. The order of these calls is also that of holder.All.
  joiner.JoinAll("groups", data.EntityGroups, holder.EntityGroupAssets);
  joiner.JoinAll("symbols", data.Symbols, holder.SymbolAssets);   // they refer to groups
  joiner.JoinAll("relics", data.Relics, holder.EquipmentAssets);  // they refer to symbols and groups
  joiner.JoinAll("boosters", data.EntityBoosters, holder.EntityBoosterAssets);
  joiner.JoinAll("booster_packs", data.BoosterPacks, holder.BoosterPackAssets);
  joiner.JoinAll("worlds", data.Worlds, holder.WorldAssets);
  joiner.JoinAll("heroes", data.Heroes, holder.HeroAssets);
  joiner.JoinAll("modifiers", data.Modifiers, holder.ModifierAssets);
  joiner.JoinAll("question_marks", data.QuestionMarkEvents, holder.QuestionMarkEventAssets);
  joiner.JoinAll("quests", data.Quests, holder.DailyQuestAssets);
  joiner.JoinAll("achievements", data.AchievementMetadata, holder.AchievementAssets);
  joiner.JoinAll("season_passes", data.SeasonPasses, holder.SeasonPassAssets);
  joiner.JoinAll("chests", data.RelicChests, holder.RelicChestAssets);
  joiner.JoinAll("shop_bundles", data.ShopBundles, holder.PremiumBundleAssets);

  holder.EmptySymbol = joiner.JoinOwn<SymbolAsset, engine::SymbolEntityMetadata>("symbols", "empty_cell");
  holder.StageEndSymbolUpgradeReplaceFakeQuestionMarkAsset =
      joiner.JoinOwn<QuestionMarkAsset, engine::QuestionMarkMetadata>("question_marks", "stage_end_upgrade");
  // JoinOwn leaves All alone, so the question mark is added by hand. The empty symbol isn't added,
  // which is why Check names it separately.
  holder.All.push_back(holder.StageEndSymbolUpgradeReplaceFakeQuestionMarkAsset);
}

// Reports a missing picture once, but a missing term once for each language: an asset without its
// Name in three languages gives three problems.
void CheckNeeds(const IEngineAssetWithGuid& asset, const platform::Pictures& pictures, platform::Problems& problems) {
  const IEngineAssetWithGuid::Needs needs = asset.GetNeeds();
  for (const std::string& picture : needs.Pictures) {
    // The search relies on the names being sorted.
    if (std::ranges::binary_search(pictures.Names(), picture)) continue;
    problems.AddAt("assets/pictures", fmt::format("{} lacks its picture {}", asset.NonLocalizedName(), picture));
  }
  for (const platform::Language& language : platform::TheLocalization().Languages()) {
    for (const std::string& key : needs.TermKeys) {
      if (platform::TheLocalization().Find(asset.GetTerm(key), language.Name)) continue;
      problems.AddAt("assets/texts/" + language.Code,
                     fmt::format("{} lacks the term {}", asset.NonLocalizedName(), asset.GetTerm(key)));
    }
  }
}

}  // namespace

// Gives a complete holder or throws; callers never get one that is partly filled.
std::unique_ptr<VarnholdDataHolder> VarnholdDataHolder::Read(const engine::ContentFiles& files) {
  auto holder = std::make_unique<VarnholdDataHolder>();
  holder->Content = engine::ContentFolder::Read(files);
  platform::Problems problems;
  for (const engine::ContentFileReport& report : holder->Content.Reports) {
    for (const std::string& problem : report.Problems) problems.AddAt("content/" + report.File, problem);
  }
  // Stops here if there are problems, because a missing file would cause more errors for its entries.
  problems.ThrowIfAny();
  problems.Place = "content";
  problems.Guard([&] { JoinAssets(*holder, problems); });
  problems.ThrowIfAny();
  return holder;
}

void VarnholdDataHolder::Check(platform::Problems& problems) const {
  // Pictures are looked up here for downloaded content as well, so a bundle that needs a picture
  // missing from this folder fails the check.
  const platform::Pictures pictures(platform::SourcePath("assets/pictures"));
  CheckNeeds(*EmptySymbol, pictures, problems);
  for (const auto& asset : All) CheckNeeds(*asset, pictures, problems);

  // A validation that finds nothing wrong gives an empty optional, which adds no problem.
  const auto report = [&](const IEngineAssetWithGuid& asset, const std::optional<std::string>& problem) {
    if (problem) problems.Add(asset.NonLocalizedName() + ": " + *problem);
  };
  for (const auto& relic : EquipmentAssets) report(*relic, relic->ValidateVisualData());
  for (const auto& bundle : PremiumBundleAssets) report(*bundle, bundle->ValidateClientConfig());
}

void VarnholdDataHolder::Describe(platform::Description<VarnholdDataHolder>& type) {
  // These are the keys of content/config.yaml, so renaming one here means renaming it there.
  type.Member<&VarnholdDataHolder::GameConfig>("_gameConfig")
      .Member<&VarnholdDataHolder::ClientFeatureConfig>("_clientFeatureConfig")
      .Member<&VarnholdDataHolder::QuestsClientConfig>("_questsClientConfig")
      .Member<&VarnholdDataHolder::PromotionsConfig>("_promotionsConfig");
}

}  // namespace client
