/*
 * Checks fields that keep a player's values in the preferences as text and hold the value they
 * last read. A field creates its default when nothing is stored, and it reads again only after its
 * cache is dropped. The tests compare the field with the stored text, above all where that text is
 * damaged, encrypted or about to be replaced.
 */
#include "client/utils/data/json_pref_fields.h"
#include "platform/async/application.h"
#include "platform/device/preferences.h"
#include "tests/support/recorded_log.h"

namespace client {
namespace {

using platform::Make;

struct Wallet : platform::Object {
  int Coins = 0;
  // Lets a test attach an object of another type, including one that cannot be written.
  platform::Ref<platform::Object> Extra;
  static void Describe(platform::Description<Wallet>& type) {
    type.Member<&Wallet::Coins>("Coins").Member<&Wallet::Extra>("Extra");
  }
};

struct PrefFields : testing::Test {
  platform::RecordedLog Logged;
  // The preferences belong to the running application, so this member has to come before Stored
  // and Field.
  platform::Application Running;
  platform::Preferences& Stored = platform::PerApplication<platform::Preferences>();
  ClassPlayerPrefField<Wallet> Field{OfPlayer("Wallet"), Make<Wallet>};
};

TEST_F(PrefFields, AFlagWritesNothingUntilSetAndKnowsWhenItWasForgotten) {
  BooleanPlayerPrefField flag(OfPlayer("Music"), [] { return true; });
  EXPECT_TRUE(flag.Value());
  EXPECT_FALSE(Stored.HasKey("Music"));
  flag.Set(false);
  // The fallback of -1 tells a stored false, which is 0, from a missing entry.
  EXPECT_EQ(Stored.GetInt("Music", -1), 0);
  Stored.ForgetPlayer();
  // Forgetting the player also drops the cached false, so the default applies again.
  EXPECT_TRUE(flag.Value());
  EXPECT_THROW(BooleanPlayerPrefField(OfPlayer("")), platform::Exception);
}

TEST_F(PrefFields, AValueStoresItsDefaultAndLeavesUnreadableTextAlone) {
  const auto noon = platform::DateTime::Utc(2030, 1, 2, 12);
  // Reading alone is enough to store the default, which the field without a default then finds.
  StructPlayerPrefField<platform::DateTime>(OfPlayer("Seen"), [&] { return noon; }).Value();
  EXPECT_EQ(Stored.GetString("Seen"), R"("2030-01-02T12:00:00Z")");
  EXPECT_EQ(StructPlayerPrefField<platform::DateTime>(OfPlayer("Seen")).Value(), noon);
  // The default of 5 is for a missing entry. Here text exists but is no number, so the result is 0
  // and the text stays.
  EXPECT_EQ(StructPlayerPrefField<int>(OfPlayer("Seen"), [] { return 5; }).Value(), 0);
  EXPECT_EQ(Logged.Errors.size(), 3);
  EXPECT_THAT(Stored.GetString("Seen"), testing::HasSubstr("2030"));
}

TEST_F(PrefFields, AWrittenObjectIsTheOneThatIsChangedAndSaved) {
  const auto wallet = Make<Wallet>();
  Field.Set(wallet);
  // The field keeps the object itself and not a copy, so this change is saved without another Set.
  wallet->Coins = 7;
  Field.SaveChanges();
  EXPECT_EQ(Stored.GetString("Wallet"), R"({"Coins":7,"Extra":null})");
  EXPECT_EQ(AssetPlayerPrefField<Wallet>(OfPlayer("Wallet")).Value()->Coins, 7);
  Field.Set(nullptr);
  // After a null the field makes a new wallet instead of returning null.
  EXPECT_EQ(Field.Value()->Coins, 0);
}

TEST_F(PrefFields, AValueIsReadOnceUntilItIsForgotten) {
  StructPlayerPrefField<int> coins(OfPlayer("Coins"), [] { return 5; });
  EXPECT_FALSE(coins.HasValue());
  EXPECT_EQ(coins.Value(), 5);
  EXPECT_TRUE(coins.HasValue());
  Stored.SetString(platform::OfPlayer("Coins"), "7");
  // The text was changed behind the field's back, so it still answers 5 until its cache is
  // dropped.
  EXPECT_EQ(coins.Value(), 5);
  coins.InvalidateCache();
  EXPECT_EQ(coins.Value(), 7);
}

TEST_F(PrefFields, UnreadableTextIsKeptBeforeWhatCouldBeReadTakesItsPlace) {
  int number = 0;
  const std::pair<std::string, int> cases[] = {
      {R"({"Coins": 7)", 0}, {"null", 0}, {"[7]", 0}, {R"({"Coins": 7, "Extra": 8})", 7}};
  for (const auto& [broken, coins] : cases) {
    Stored.SetString(platform::OfPlayer("Wallet"), broken);
    ClassPlayerPrefField<Wallet> field(OfPlayer("Wallet"), Make<Wallet>);
    EXPECT_EQ(field.Value()->Coins, coins);
    EXPECT_TRUE(field.IsLastLoadedValueCorrupted());
    EXPECT_EQ(Stored.GetString("Wallet"), fmt::format(R"({{"Coins":{},"Extra":null}})", coins));
    // Each broken text gets the next number, so an earlier copy is not overwritten.
    EXPECT_EQ(Stored.GetString("Wallet.unreadable-" + std::to_string(++number)), broken);
  }
}

TEST_F(PrefFields, NeitherAnUnwritableObjectNorBadRawTextReplacesGoodText) {
  struct Undescribed : platform::Object {};
  Field.LoadRawData(R"({"Coins":7})");
  // Text that cannot be read is refused, so the wallet with 7 coins stays in place.
  Field.LoadRawData("{");
  // This type has no description, so the whole wallet cannot be written and the save leaves the
  // old text.
  Field.Value()->Extra = Make<Undescribed>();
  Field.SaveChanges();
  EXPECT_EQ(Stored.GetString("Wallet"), R"({"Coins":7})");
}

TEST_F(PrefFields, AnEncryptedFieldReadsPlainTextAndItsOwnButNotAnothers) {
  const auto withKey = [](const char* key) {
    // Each call makes a new field with an empty cache, so its value has to come from the stored
    // text.
    return ClassPlayerPrefField<Wallet>(OfPlayer("Wallet"), Make<Wallet>, platform::JsonLayout::Wire, TextCipher(key));
  };
  Field.LoadRawData(R"({"Coins":7})");
  withKey("ours").SaveChanges();
  EXPECT_THAT(Stored.GetString("Wallet"), testing::Not(testing::HasSubstr("Coins")));
  EXPECT_EQ(withKey("ours").Value()->Coins, 7);
  // With another key the text cannot be read, which gives a new wallet and not the 7 coins.
  EXPECT_EQ(withKey("theirs").Value()->Coins, 0);
}

}  // namespace
}  // namespace client
