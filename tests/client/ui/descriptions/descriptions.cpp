#include <filesystem>
#include <regex>
#include <set>

#include "client/infra/content/assets/asset_localization.h"
#include "client/ui/descriptions/description_markup.h"
#include "client/ui/descriptions/special_icons.h"
#include "engine/config/entities/booster_metadata.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/config/entities/symbol_metadata.h"
#include "engine/config/loading/content_folder.h"
#include "engine/model/entity/entity_group.h"
#include "engine/model/primitives/constant_providers.h"
#include "engine/module.h"
#include "platform/core/files.h"
#include "platform/text/characters.h"
#include "platform/text/localization.h"
#include "platform/ui/label.h"
#include "platform/ui/theme.h"
#include "tests/support/toolkit_scene.h"

namespace client {
namespace {

using platform::Guid;
using platform::TheLocalization;
using testing::HasSubstr;

using Descriptions = ToolkitScene;

TEST_F(Descriptions, NamesGroupsShorthandAndIconsBecomeMarkup) {
  const auto syntax = platform::Make<DescriptionSyntax>();
  syntax->Replacements.Set("~", "<%l><#pike>");
  EntityRichTextSpecialIconsConfig icons;
  icons.Icons = {{"Luck", "l", 80, 0.25f}, {"Pike", "_"}};
  icons.Tags = {{"b", "<b>"}};
  DescriptionMarkup markup(syntax, icons);
  const Guid egg = Guid::New(), pike = Guid::New(), supper = Guid::New();
  markup.AddEntity(egg, "Duck Egg");
  markup.AddEntity(pike, "Pike");
  markup.AddGroup("Supper", engine::EntityGroup(supper, {pike, egg}));
  markup.SetUnlocked({egg});

  const std::string shown = "<size=150%><sprite name=duck egg></size>";
  const std::string locked = "<size=150%><color=#0D1A32><sprite tint=1 name=pike></color></size>";
  const std::pair<std::string, std::string> cases[] = {
      {"a <#DUCK egg>.", "a " + shown + "."},
      {"@supper@", locked + " " + shown},
      {"<#" + pike.ToString() + "><%b>", locked + "<b>"},
      {"<#" + supper.ToString() + ">", locked + " " + shown},
      {"<#luck>", "<size=150%><sprite name=luck></size>"},
      {"~", "<voffset=0.25em><size=80%><sprite name=luck></size></voffset><#pike>"}};
  for (const auto& [text, parsed] : cases) EXPECT_EQ(markup.ParseWithGuidEntitiesToName(text), parsed);
  for (const char* const plain : {"", "@lunch@ @", "<%1> <%z> <%_> <%", "<color=#FF0000><#"}) {
    EXPECT_EQ(markup.ParseDescription(plain), plain);
  }
  EXPECT_THAT(TakeErrors(), testing::IsEmpty());
  markup.ParseDescription("<#cod>");
  EXPECT_THAT(TakeErrors(), testing::Contains(HasSubstr("Unable to find sprite asset for symbol: cod")));
}

TEST_F(Descriptions, NoCharacterStandsForTwoThings) {
  EntityRichTextSpecialIconsConfig config;
  config.Icons = {{"", "a"}, {"", "b"}, {"", "_"}, {"", "_"}};
  EXPECT_EQ(config.Validate(), std::nullopt);
  config.Tags = {{"b", ""}, {"a", ""}};
  EXPECT_EQ(config.Validate(), "Icon tag and style tag must be unique. Has: b, a");
  config.Tags.push_back({"a", ""});
  EXPECT_EQ(config.Validate(), "Style tag contains duplicates");
  config.Icons.push_back({"", "a"});
  EXPECT_EQ(config.Validate(), "Icon tag contains duplicates");
}

// The game's real items and their texts.
struct ItemWords : ToolkitScene {
  ItemWords() {
    engine::RegisterTypes();
    Content = engine::ContentFolder::Read(platform::SourcePath("content"));
    platform::OrderedSet<Guid> all;
    const auto add = [&](const auto& item, std::vector<std::string> parameters) {
      Markup.AddEntity(item.Id, item.Name);
      all.Add(item.Id);
      Items.push_back({item.Name, AssetLocalization::GetEntityTermBase(item), std::move(parameters)});
    };
    for (const auto& symbol : Content.Data.Symbols) add(*symbol, {});
    for (const auto& relic : Content.Data.Relics) {
      std::vector<std::string> parameters;
      for (const auto& parameter : relic->RelicParameters) parameters.push_back(parameter->Id);
      add(*relic, parameters);
    }
    for (const auto& booster : Content.Data.EntityBoosters) {
      std::string name = std::filesystem::path(Content.FileOfRecord.At(booster.Get())).stem().string();
      std::ranges::replace(name, '_', ' ');
      Markup.AddIcon(name);
    }
    for (const auto& group : Content.Data.EntityGroups) {
      Markup.AddGroup(std::filesystem::path(Content.FileOfRecord.At(group.Get())).stem().string(), *group);
    }
    Markup.SetUnlocked(all);
  }

  struct Item {
    std::string Name;
    std::string BaseTerm;
    std::vector<std::string> Parameters;

    std::optional<std::string> Find(std::string_view key, std::string_view language) const {
      return TheLocalization().Find(AssetLocalization::GetEntityTermForKey(BaseTerm, key), language);
    }
    // Returns the text with a number in place of each parameter.
    std::string Describe(std::string_view key, std::string_view language) const {
      static const std::regex word(R"(\{\w+:\w+\|(\w+)\})");
      std::string text = std::regex_replace(Find(key, language).value_or(""), word, "$1");
      for (const std::string& parameter : Parameters) {
        for (std::size_t at; (at = text.find("{" + parameter + "}")) != std::string::npos;) {
          text.replace(at, parameter.size() + 2, "2.5");
        }
      }
      return text;
    }
  };

  engine::ContentFolder Content;
  DescriptionMarkup Markup{DescriptionSyntax::Instance(), *EntityRichTextSpecialIconsConfig::Instance()};
  std::vector<Item> Items;
};

// Returns the parts of a description that must be the same in all languages: markup, parameters and numbers.
std::multiset<std::string> FactsOf(const std::optional<std::string>& description) {
  static const std::regex fact(R"(<[#%][^>]*>|@\w+@|\{\w+\}|[0-9.]*[0-9])");
  static const std::regex decimalComma("([0-9]),([0-9])");
  if (!description) return {"absent"};
  const std::string text = std::regex_replace(*description, decimalComma, "$1.$2");
  return {std::sregex_token_iterator(text.begin(), text.end(), fact), {}};
}

TEST_F(ItemWords, EveryItemIsNamedAndToldAlikeInEveryLanguage) {
  for (const Item& item : Items) {
    for (const platform::Language& language : TheLocalization().Languages()) {
      SCOPED_TRACE(item.Name + " in " + language.Name);
      for (const char* const key : {"Name", "Info"}) EXPECT_TRUE(item.Find(key, language.Name)) << key;
      for (const std::string& key : item.Parameters) EXPECT_TRUE(item.Find(key, language.Name)) << key;
      for (const char* const key : {"Info", "UpgradedInfo"}) {
        EXPECT_EQ(FactsOf(item.Find(key, language.Name)), FactsOf(item.Find(key, "English")));
      }
    }
  }
}

TEST_F(ItemWords, EveryDescriptionCanBeDrawnOnACard) {
  auto& label = *Load("  {size: [660, 220], use: sentence, Label: {smallestScale: 0.8}}").Get<platform::Label>();
  for (const Item& item : Items) {
    EXPECT_TRUE(platform::TheTheme().Pictures.Find(item.Name));
    for (const platform::Language& language : TheLocalization().Languages()) {
      for (const char* const key : {"Info", "UpgradedInfo"}) {
        SCOPED_TRACE(item.Name + " in " + language.Name);
        label.SetText(Markup.ParseDescription(item.Describe(key, language.Name)));
        for (const auto& span : platform::ParseMarkup(label.Text(), {}, platform::TheTheme().TextStyles).Spans) {
          if (span.Picture) EXPECT_TRUE(platform::TheTheme().Pictures.Find(*span.Picture));
        }
        EXPECT_EQ(label.Words().find_first_of("<>[]{}@^"), std::string::npos) << label.Words();
        EXPECT_TRUE(label.Fits()) << label.Words();
      }
    }
  }
}

std::set<double> NumbersIn(const std::string& text, const std::regex& number) {
  std::set<double> numbers;
  for (std::sregex_iterator it(text.begin(), text.end(), number), end; it != end; ++it) {
    const double found = std::stod((*it)[1]);
    numbers.insert((*it)[2].length() > 0 ? found / 100 : found);
  }
  return numbers;
}

// If a symbol's numbers change, its card has to change too.
TEST_F(ItemWords, ACardsNumbersAreThoseOfItsContent) {
  // The numbers on these cards come from a formula or from other items. The cards' test checks most of them by playing.
  const std::set<std::string> reckoned{"Bog Imp",    "Crust",     "Duck",   "Fine Print",  "Gilder",
                                       "Last Ferry", "Lodestone", "Minnow", "Moneylender", "Moon",
                                       "Moth",       "Otter",     "Tinker"};
  static const std::regex told(R"(\[\^?[+×]*([0-9.]+)(%?)\])"), set(R"([:,\[]\s*-?([0-9.]+)(%?)\b)");
  for (const auto& symbol : Content.Data.Symbols) {
    if (reckoned.contains(symbol->Name)) continue;
    std::set<double> known =
        NumbersIn(platform::ReadFile(platform::SourcePath("content/" + Content.FileOfRecord.At(symbol.Get()))), set);
    known.insert(1);  // a card may say 1 although the content doesn't
    const Item& item = *std::ranges::find(Items, symbol->Name, &Item::Name);
    for (const char* const key : {"Info", "UpgradedInfo"}) {
      for (const double number : NumbersIn(item.Describe(key, "English"), told)) {
        const auto isTold = [number](double it) {
          return std::abs(it - number) < 0.005 || std::abs(1 - it - number) < 0.005;  // ×0.6 pays 40% less
        };
        EXPECT_TRUE(std::ranges::any_of(known, isTold)) << symbol->Name << " knows nothing of " << number;
      }
    }
  }
}

TEST_F(ItemWords, AnUpgradeThatDoesMoreIsToldSo) {
  for (const auto& symbol : Content.Data.Symbols) {
    const Item& item = *std::ranges::find(Items, symbol->Name, &Item::Name);
    if (!symbol->Upgrades.empty()) EXPECT_TRUE(item.Find("UpgradedInfo", "English")) << symbol->Name;
  }
}

// Players pick these symbols to save their last spin, so they must appear on the board in it.
TEST_F(ItemWords, WhoeverActsInTheNextSpinIsSureToShow) {
  for (const auto& symbol : Content.Data.Symbols) {
    const std::string card = std::ranges::find(Items, symbol->Name, &Item::Name)->Describe("Info", "English");
    if (!card.starts_with("Next spin") && card.find("next spin:") == std::string::npos) continue;
    const std::string file = "content/" + Content.FileOfRecord.At(symbol.Get());
    EXPECT_THAT(platform::ReadFile(platform::SourcePath(file)), HasSubstr("AlwaysOnBoardComponent")) << file;
  }
}

// A newcomer unlocks rerolls and removals after the first picks. Tokens for them would be useless until then.
TEST_F(ItemWords, WhoeverGivesTokensIsOfferedOnceTheyAreOfUse) {
  for (const auto& symbol : Content.Data.Symbols) {
    if (!symbol->AppearsInPicker) continue;
    const std::string record =
        platform::ReadFile(platform::SourcePath("content/" + Content.FileOfRecord.At(symbol.Get())));
    for (const auto& [gift, use] : {std::pair("AddRerollTokens", "Reroll"), {"AddRemoveTokens", "Remove"}}) {
      if (record.find(gift) == record.npos) continue;
      EXPECT_THAT(record, HasSubstr(std::string("\"FeatureType\": \"") + use)) << symbol->Name;
    }
  }
}

// Otherwise players wouldn't know why one Sapling has a star.
TEST_F(ItemWords, ARelicsCardSaysWhetherWhatItBringsIsUpgraded) {
  static const std::regex brings("CreateEntityAction"), bringsUpgraded(R"("IsUpdated": \{[^}]*"Value": true)");
  for (const auto& relic : Content.Data.Relics) {
    const std::string record =
        platform::ReadFile(platform::SourcePath("content/" + Content.FileOfRecord.At(relic.Get())));
    if (!std::regex_search(record, brings)) continue;
    const Item& item = *std::ranges::find(Items, relic->Name, &Item::Name);
    for (const platform::Language& language : TheLocalization().Languages()) {
      const std::regex upgraded(TheLocalization().Find("Items/Upgraded", language.Name).value() + R"(|>\+)");
      EXPECT_EQ(std::regex_search(item.Describe("Info", language.Name), upgraded),
                std::regex_search(record, bringsUpgraded))
          << relic->Name << " in " << language.Name;
    }
  }
}

// This text is all that players read about a relic that they have just found.
TEST_F(ItemWords, NoTwoRelicsAreSummedUpAlike) {
  for (const platform::Language& language : TheLocalization().Languages()) {
    std::map<std::string, std::string> relicOf;
    for (const Item& item : Items) {
      const auto gist = item.Find("Gist", language.Name);
      if (!gist) continue;
      const auto [other, isNew] = relicOf.emplace(*gist, item.Name);
      EXPECT_TRUE(isNew) << item.Name << " and " << other->second << ": " << *gist;
    }
  }
}

// If both were offered in one pick, one of them would always be the worse choice.
TEST_F(ItemWords, NoTwoSymbolsOfARarityDifferOnlyInTheirNumbers) {
  static const std::regex number(R"(\[[^\]]*\])");
  std::map<std::pair<engine::RarityType, std::string>, std::string> symbolOf;
  for (const auto& symbol : Content.Data.Symbols) {
    if (!symbol->AppearsInPicker) continue;
    const Item& item = *std::ranges::find(Items, symbol->Name, &Item::Name);
    const std::string card = std::regex_replace(item.Describe("Info", "English"), number, "");
    const auto [other, isNew] = symbolOf.emplace(std::pair(symbol->Rarity, card), symbol->Name);
    EXPECT_TRUE(isNew) << symbol->Name << " and " << other->second << ": " << card;
  }
}

// Three cards lie side by side, so players would notice different text sizes. A text may be a tenth smaller to fit a
// picture into three lines, because nobody notices that.
TEST_F(ItemWords, EveryItemIsToldInAboutTheSameSize) {
  auto& label = *Load("  {size: [625, 149], use: sentence, Label: {lineHeight: 1.16, smallestScale: 0.9}}")
                     .Get<platform::Label>();
  for (const Item& item : Items) {
    for (const platform::Language& language : TheLocalization().Languages()) {
      for (const char* const key : {"Info", "UpgradedInfo"}) {
        label.SetText(Markup.ParseDescription(item.Describe(key, language.Name)));
        EXPECT_TRUE(label.Fits()) << item.Name << ": " << label.Words();
      }
    }
  }
}

}  // namespace
}  // namespace client
