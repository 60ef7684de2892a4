/*
 * Checks how scenes are read from YAML, wired, started, unloaded and reported when broken. Small
 * components, services and rules note their injection, initialisation and waking in one journal,
 * whose order the tests compare. The fixture registers the types, supplies files from memory and
 * offers the journal to every scene through the global scope. Scene names match file names, as
 * BackRoom does back_room.yaml.
 */
#include "platform/scene/scenes.h"

#include "platform/async/application.h"
#include "platform/core/log.h"
#include "platform/reactive/signal_bus.h"
#include "platform/scene/assets.h"
#include "platform/scene/component_type.h"
#include "platform/scene/pool.h"
#include "platform/scene/validation.h"
#include "tests/support/frames.h"
#include "tests/support/no_assets.h"

namespace platform {
namespace scenes {

using Journal = std::vector<std::string>;

enum class Metal : std::int32_t { Copper, Gold };
// Lists the values that files may name. The message about a wrong metal quotes them as "Copper,
// Gold".
constexpr auto ValuesOf(Metal) { return Enumeration<Metal::Copper, Metal::Gold>; }

struct Coin : Component {
  static void Describe(Description<Coin>& type) {
    // The shorthand lets "Coin: blank" stand for a coin whose face is blank. Files write members
    // without the underscore.
    type.Member<&Coin::Face>("_face").Member<&Coin::Kind>("_metal").Tagged(Shorthand{"_face"});
  }
  void Inject(Journal& journal) { Notes = journal; }
  void Awake() override {
    // Relies on injection having come first, since Notes is empty until then.
    Notes->push_back("coin " + Face);
    if (Face == "forged") Log::Write({LogType::Error, "a forged coin", {}, {}});
    // Nobody awaits the task, so its exception surfaces a frame later as an unobserved one.
    if (Face == "bent") Roll().Forget();
  }
  Task<> Roll() {
    co_await Application::Loop().NextFrame();
    throw Exception("a bent coin doesn't roll");
  }
  // Called by validation, which finds the forged coin without waking it. Loading doesn't refuse
  // such a coin.
  void Check(Problems& problems) const override {
    if (Face == "forged") problems.Add("a forged coin");
  }

  std::string Face;
  Metal Kind = Metal::Copper;
  Ptr<Journal> Notes;
};

struct Rule : Object, Injectable {
  static void Describe(Description<Rule>& type) { type.Member<&Rule::Limit>("Limit"); }
  int Limit = 0;
};
struct HouseRule : Rule {
  // Brings in the limit that the base describes, so "HouseRule: {limit: 3}" can be read.
  static void Describe(Description<HouseRule>& type) { type.Base<Rule>(); }
  void Inject(Journal& journal) { journal.push_back("rule " + std::to_string(Limit)); }
};

struct Mint : IInitializable {
  Mint(Journal& journal, Pool<Coin>& coins) : Notes(journal), Coins(coins) {}
  void Initialize() override { Notes.push_back("mint"); }
  Journal& Notes;
  Pool<Coin>& Coins;
};

struct MintInstaller : Installer {
  static void Describe(Description<MintInstaller>& type) { type.Member<&MintInstaller::Blank>("_blank"); }
  void InstallBindings(Scope& scope) override {
    scope.Register<Mint>();
    // One coin is made in advance, which is why "coin blank" is noted before anything has been
    // spawned.
    RegisterPool(scope, Blank, {.InitialSize = 1});
  }
  Template<Coin> Blank;
};

struct Furniture : Component {
  static void Describe(Description<Furniture>&) {}
  // Sets Notes for the derived class too, whose own injection already uses it.
  void Inject(Journal& journal) { (Notes = journal)->push_back("furniture"); }
  Ptr<Journal> Notes;
};
struct Table : Furniture {
  static void Describe(Description<Table>& type) {
    type.Base<Furniture>().Member<&Table::Stake>("_stake").Member<&Table::Rules>("_rules").Member<&Table::Book>(
        "_book");
  }
  // Hides the base's Inject in C++, yet both are called, the base's first.
  void Inject(Mint&) { Notes->push_back("table"); }
  void Awake() override { Notes->push_back("awake"); }
  Weak<Coin> Stake;
  std::vector<Ref<Rule>> Rules;
  Ref<const Rule> Book;
};

struct SceneFiles : testing::Test {
  SceneFiles() {
    RegisterComponents<Coin, MintInstaller, Table>();
    RegisterTypes<Rule, HouseRule>();
    UseNoAssets();
    TheAssets().Add("data/book.yaml", "Rule: {limit: 9}");
    // A template with one required and one optional parameter. Without a charm, the child of that
    // name is left out. The slot is where the children given by the user of the template go.
    TheAssets().Add("templates/kit/purse.yaml", R"(with: {face: required, charm: ~}
root:
  size: [200, 100]
  Coin: {face: a $face, metal: gold}
  children:
    - {name: lining, slot: true, inset: 10}
    - {name: charm, if: $charm, Coin: $charm})");
    // Scenes find the journal through this scope, so it has to start before the first load.
    TheScenes().StartGlobal([this](Scope& scope) { scope.RegisterInstance(Notes); });
  }

  Scene& LoadCasino() {
    TheAssets().Add("scenes/casino.yaml", R"(number: 2
root:
  MintInstaller: {blank: {Coin: blank}}
  Table: {rules: [HouseRule: {limit: 3}, {limit: 4}], book: book}
  children: [{name: stake, active: false, Coin: asleep}])");
    // Looks the name up by the number in the file, so this covers NameOf as well.
    return TheScenes().LoadNow(TheScenes().NameOf(2));
  }

  // Declared before Running so that it outlives the application, whose objects hold pointers to
  // it.
  Journal Notes;
  Application Running;
};

TEST_F(SceneFiles, AreInjectedThenInitialisedThenAwakened) {
  const Table& table = LoadCasino().Find<Table>();
  // The table is injected before its rules. Mint was needed for that, but is initialised only once
  // injection is over. The pool's coin wakes next and the scene last. The plain rule notes
  // nothing, nor does the coin on the inactive node.
  EXPECT_THAT(Notes, testing::ElementsAre("furniture", "table", "rule 3", "mint", "coin blank", "awake"));
  // The file names no stake, yet the coin on the child called stake is found, and it was injected
  // though it's inactive.
  EXPECT_TRUE(table.Stake->Notes);
  EXPECT_EQ(table.Rules.at(1)->Limit, 4);
  // The same object, not an equal one: an asset is shared by those who refer to it.
  EXPECT_EQ(table.Book, LoadAsset<Rule>("book"));
}

TEST_F(SceneFiles, TemplatesTakeParametersChildrenAndOverrides) {
  TheAssets().Add("scenes/shelf.yaml", R"(root:
  children:
    - {name: plain, use: purse, with: {face: king}, anchor: top-left, inset: 20, children: [{name: note}]}
    - {name: lucky, use: purse, face: toad, charm: clover, Coin: queen, override: {charm: {Coin: {metal: 1}}}})");
  const Ptr<Node> shelf = TheScenes().LoadNow("Shelf").TopNodes().at(0);
  // "Coin: queen" replaces the face that the template made from toad, but keeps the metal. Plain
  // has no charm, so only lucky adds a clover.
  EXPECT_THAT(Notes, testing::ElementsAre("coin a king", "coin queen", "coin clover"));
  // The purse lies 20 from the top left corner, at (20, 1800) with 200 by 100. The lining is 10
  // further in on each side, and the note fills it.
  EXPECT_EQ(shelf->Find("plain/lining/note")->WorldRect(), (Rect{30, 1810, 180, 80}));
  EXPECT_EQ(shelf->Find("lucky")->Get<Coin>()->Kind, Metal::Gold);
  // The override gives the metal by number, and 1 is Gold.
  EXPECT_EQ(shelf->Find("charm")->Get<Coin>()->Kind, Metal::Gold);
}

TEST_F(SceneFiles, UnloadingWaitsForTheFramesEndAndAChildKeepsItsParentsServices) {
  const Weak<Scene> casino = LoadCasino();
  TheAssets().Add("scenes/back_room.yaml", "parent: Casino\nroot: {Table: , Coin: }");
  const Task<Weak<Scene>> room = TheScenes().Load("BackRoom");
  EXPECT_FALSE(room.IsCompleted());
  RunFrames(1);
  // The back room installs nothing itself, so Mint comes from its parent.
  Mint& mint = room.Result()->Get<Mint>();
  Coin& coin = mint.Coins.Spawn(*room.Result()->TopNodes().at(0));
  mint.Coins.Despawn(coin);
  EXPECT_THROW(mint.Coins.Despawn(coin), Exception);
  // The despawned coin is reused rather than a new one made.
  EXPECT_EQ(&mint.Coins.Spawn(*room.Result()->TopNodes().at(0)), &coin);

  TheScenes().Unload("Casino").Forget();
  EXPECT_TRUE(casino);
  RunFrames(1);
  EXPECT_FALSE(casino);
  EXPECT_EQ(TheScenes().Active(), Ptr(*room.Result()));
  // Reads the mint after its scene has gone. The child must therefore keep the parent's services
  // alive.
  EXPECT_EQ(&mint.Notes, &Notes);
  TheScenes().Unload("BackRoom").Forget();
  RunFrames(1);
  EXPECT_THAT(Node::World().Children(), testing::IsEmpty());
  // With Casino unloaded, the parent that this scene needs is missing.
  EXPECT_THROW(TheScenes().LoadNow("BackRoom"), Exception);
}

TEST_F(SceneFiles, ThatAreBrokenGiveOneReportByFileAndLine) {
  TheAssets().Add("templates/loop.yaml", "root: {children: [loop]}");
  TheAssets().Add("scenes/torn.yaml", "root:\n  children: [\n  }");
  TheAssets().Add("scenes/forgery.yaml", "parent: Attic\nroot: {}");
  TheAssets().Add("scenes/fake.yaml", "root:\n  Coin: forged");
  // Has several mistakes, some on one line, to show that validation goes on after the first. The
  // lines in the report count from "root:" as 1.
  TheAssets().Add("scenes/wreck.yaml", R"(root:
  Chair:
  Table: {book: lost, rules: [Coin]}
  children:
    - {use: purse, colour: red}
    - {size: big, Coin: {metal: tin, edge: 1}}
    - {use: hat, Table: {stake: nobody}}
    - MintInstaller: {blank: {}})");
  const auto at = [](const std::string& place, const std::string& words) {
    return testing::AllOf(testing::StartsWith("assets/" + place + ": "), testing::HasSubstr(words));
  };
  EXPECT_THAT(
      ValidateAssets().Lines(),
      testing::IsSupersetOf({at("scenes/torn.yaml:3", "expected"), at("scenes/forgery.yaml:1", "no scene Attic"),
                             at("scenes/fake.yaml:2", "forged"), at("templates/loop.yaml:1", "contains itself"),
                             at("scenes/wreck.yaml:2", "no component"), at("scenes/wreck.yaml:3", "no asset"),
                             at("scenes/wreck.yaml:3", "needs \"_stake\""), at("scenes/wreck.yaml:5", "needs \"face\""),
                             at("scenes/wreck.yaml:5", "colour"), at("scenes/wreck.yaml:6", "big"),
                             at("scenes/wreck.yaml:6", "Copper, Gold"), at("scenes/wreck.yaml:6", "edge"),
                             at("scenes/wreck.yaml:7", "hat"), at("scenes/wreck.yaml:7", "nobody"),
                             at("scenes/wreck.yaml:8", "has no Coin")}));

  // Added after the validation, since it's loading that fails here: without a parent there is no
  // Mint for the table.
  TheAssets().Add("scenes/lonely.yaml", "root: {Table: , Coin: }");
  for (const char* const name : {"Wreck", "Torn", "Lonely", "Missing"}) {
    EXPECT_THROW(TheScenes().LoadNow(name), Exception) << name;
    const Task<Weak<Scene>> loading = TheScenes().Load(name);
    RunFrames(1);
    EXPECT_THROW(loading.Result(), Exception) << name;
  }
  // A failed load, immediate or not, must take back whatever it had already built.
  EXPECT_THAT(Node::World().Children(), testing::IsEmpty());
  EXPECT_THAT(TheScenes().Loaded(), testing::IsEmpty());
}

TEST_F(SceneFiles, AreNamedByWhatGoesWrongOnlyInUse) {
  std::string subject;
  const LogListener listener([&subject](const LogEntry& entry) { subject = entry.Context; });
  TheAssets().Add("scenes/fake.yaml", "root:\n  Coin: forged");
  TheScenes().LoadNow("Fake");
  // The coin logged without a context, so its name and place were filled in from the component
  // being awakened.
  EXPECT_EQ(subject, "Coin of Fake in assets/scenes/fake.yaml:2");
  TheAssets().Add("scenes/slope.yaml", "root:\n  Coin: bent");
  TheScenes().LoadNow("Slope");
  // Set before the frame in which the coin throws. The handler logs outside the coin's code, yet
  // the entry must still name the coin.
  const UnobservedTaskHandler before =
      SetUnobservedTaskHandler([](std::exception_ptr error) { Log::Exception(error); });
  RunFrames(1);
  SetUnobservedTaskHandler(before);
  EXPECT_EQ(subject, "Coin of Slope in assets/scenes/slope.yaml:2");

  const auto refusalOf = [](const std::string& scene) -> std::string {
    try {
      TheScenes().LoadNow(scene);
    } catch (const Exception& refusal) {
      return refusal.Message();
    }
    return "";
  };
  TheAssets().Add("scenes/annex.yaml", "root: {}\nparent: Casino");
  // The line is that of "parent", which comes second in this file.
  EXPECT_EQ(refusalOf("Annex"), "assets/scenes/annex.yaml:2: Annex cannot be loaded without Casino");
  TheAssets().Add("scenes/lonely.yaml", "root:\n  Coin:\n  Table:");
  EXPECT_THAT(refusalOf("Lonely"), testing::EndsWith(" (Table of Lonely in assets/scenes/lonely.yaml:3)"));
  TheAssets().Add("scenes/ruin.yaml", "root:");
  EXPECT_EQ(refusalOf("Ruin"), "assets/scenes/ruin.yaml:1: a scene needs a \"root\"");
  TheAssets().Add("scenes/vault.yaml", "number: nine\nroot: {}");
  // Finding a number means reading the numbers of the scenes, so a malformed one in any file is
  // reported here.
  EXPECT_THAT([] { TheScenes().NameOf(9); }, testing::ThrowsMessage<AssetError>(testing::HasSubstr("vault.yaml:1: ")));
}

TEST(SignalBus, DeliversByRealClassUnlessFiltered) {
  SignalBus bus;
  int sum = 0;
  const Subscription heard = bus.GetStream<HouseRule>().Subscribe([&](const HouseRule& rule) { sum += rule.Limit; });
  HouseRule signal;
  signal.Limit = 2;
  // What the filter answers true for is held back.
  Hold filter = bus.SetFilter([](const std::type_info& type) { return type == typeid(HouseRule); });
  bus.Fire(signal);
  filter.Dispose();
  bus.Fire<Rule>(signal);
  // The first signal was filtered out. The second is fired as a Rule but still reaches the stream
  // of its real class, adding 2.
  EXPECT_EQ(sum, 2);
}

}  // namespace scenes
}  // namespace platform
