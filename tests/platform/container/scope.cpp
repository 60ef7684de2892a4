/*
 * Checks how a Scope starts and closes its services, and which binding answers a request when
 * scopes are nested. In the first test two services that need each other write to one Journal, so
 * the order of their start, end and release can be read as a list. In the second test each Price
 * binding has its own number of coins, so the number received tells which binding was chosen.
 */
#include "platform/container/scope.h"

#include "platform/async/answer.h"
#include "platform/async/application.h"

namespace platform {
namespace scopes {

using namespace std::chrono_literals;
using Journal = std::vector<std::string>;

struct Reels;
struct Lever final : IInitializable, IDisposable {
  explicit Lever(Journal& journal) : Notes(journal) {}
  // Reels takes Lever in its constructor, so Lever can only get Reels after construction. This
  // breaks the circle.
  void Inject(scopes::Reels& reels) { Reels = reels; }
  void Initialize() override { Notes.push_back(Reels ? "lever" : "lever without reels"); }
  void Dispose() override { Notes.push_back("lever gone"); }

  Journal& Notes;
  Ptr<scopes::Reels> Reels;
};

struct Reels final : IInitializable, IDisposable {
  explicit Reels(Lever& lever) : Notes(lever.Notes) {}
  ~Reels() override { Notes.push_back("reels freed"); }
  void Initialize() override { Notes.push_back("reels"); }
  void Dispose() override { Notes.push_back("reels gone"); }

  Task<> Spin() {
    co_await Application::Loop().Delay(1s);
    Notes.push_back("spun");
    // The test doesn't answer Stop, so "stopped" must not show up in the journal.
    co_await Stop.Wait();
    Notes.push_back("stopped");
  }

  Journal& Notes;
  Answer<> Stop;
};

TEST(Scope, ServicesThatNeedEachOtherStartInBindingOrderAndOutliveClosingWhileTheyWork) {
  const Application application;
  Journal journal;
  Ref<Scope> parent = Make<Scope>();
  parent->RegisterInstance(journal);
  parent->Start();
  // Gives away the test's own reference to the parent, leaving the variable null.
  Ref<Scope> scope = Make<Scope>(std::exchange(parent, nullptr));
  scope->Register<Reels>();
  scope->RegisterAs<Lever, IInitializable>();
  scope->Start();
  // Reels was registered first and so starts first. "lever" without the suffix shows that Inject
  // ran before Initialize. The exchange empties the journal for the next check.
  EXPECT_THAT(std::exchange(journal, {}), testing::ElementsAre("reels", "lever"));

  const Weak<Reels> reels = scope->Get<Reels>();
  reels->Spin().Forget();
  std::exchange(scope, nullptr)->Close();
  // The weak reference is already false after Close, though the object itself lives on until Spin
  // lets go of it.
  EXPECT_FALSE(reels);
  EXPECT_THAT(std::exchange(journal, {}), testing::ElementsAre("lever gone", "reels gone"));
  // One second completes the delay. Spin notes "spun" on the closed service, and only then is
  // Reels freed.
  Application::Loop().RunFrame(1s);
  EXPECT_THAT(journal, testing::ElementsAre("spun", "reels freed"));
}

struct Price {
  int Coins;
};
struct Stall {
  Stall(Price& price, WithId<Price, "sale"> sale, Ptr<Reels> reels)
      : Usual(price.Coins), Sale(sale->Coins), HasReels(reels) {}
  int Usual;
  int Sale;
  bool HasReels;
};
struct Bargain : Scoped {
  Bargain(int count, const Price& price) : Total(count * price.Coins) {}
  int Total;
};

TEST(Scope, TheNearestAndNarrowestBindingAnswers) {
  const Ref<Scope> parent = Make<Scope>();
  parent->RegisterValue(Price{1});
  parent->RegisterValue(Price{2}, Only::WithId("sale"));
  parent->AppendInstance(parent->Own<Price>(Price{6}));
  parent->Start();
  Scope& child = parent->AddChild([](Scope& scope) {
    scope.Register<Stall>();
    scope.RegisterValue(Price{3}, Only::Into<Stall>());
    scope.RegisterValue(Price{4});
    scope.RegisterValue(Price{5});
    scope.AppendInstance(scope.Own<Price>(Price{7}));
  });
  // 3 is bound for Stall alone, 2 comes from the parent because the child has no "sale", and the
  // unregistered Reels stays null.
  EXPECT_THAT(child.Get<Stall>(), testing::FieldsAre(3, 2, false));
  // The later of the child's two plain prices counts: 10 * 5 = 50.
  EXPECT_EQ(child.Create<Bargain>(10)->Total, 50);
  EXPECT_EQ(parent->Get<Price>().Coins, 1);
  // Only appended prices are listed, the child's own before the parent's.
  EXPECT_THAT(child.GetAll<Price>(),
              testing::ElementsAre(testing::Field(&Price::Coins, 7), testing::Field(&Price::Coins, 6)));
  EXPECT_THROW(child.Get<Price>("rent"), Exception);
  // Removes both of the child's plain prices, so 4 doesn't come back and the parent's 1 answers.
  child.Unbind<Price>();
  EXPECT_EQ(child.Get<Price>().Coins, 1);
  parent->Close();
}

}  // namespace scopes
}  // namespace platform
