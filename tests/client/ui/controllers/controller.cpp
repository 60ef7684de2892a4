/*
 * Tests the lifetimes that controllers keep: what ends with new data or deactivation, how an
 * answer closes its screen, and when a pooled row may be used again. The fixture registers three
 * small components and loads one inactive fare node, on which the first two tests work; the third
 * builds its own pool.
 */
#include "client/ui/controllers/poolable.h"
#include "client/ui/controllers/response.h"
#include "platform/scene/component_type.h"
#include "tests/support/toolkit_scene.h"

namespace client {
namespace {

using namespace platform;

struct FareView final : View<int> {
  void HandleDataInternal() override { Drawn.push_back(GetModel()); }
  std::vector<int> Drawn;
};

struct FareController final : MonoControllerWithResponse<int, FareView, bool> {
  using MonoControllerWithResponse::Response;
};

struct FareRow final : PoolableMonoController<int, FareView, FareRow> {
  void Reinitialize() override {}
};

struct Controllers : ToolkitScene {
  Controllers() {
    RegisterComponents<FareView, FareController, FareRow>();
    Load("  children: [{name: fare, FareController: , FareView: }]");
  }
};

TEST_F(Controllers, SubscriptionsLastForTheirModelOrActivation) {
  FareController& fare = First<FareController>();
  EXPECT_FALSE(At("fare").IsActive());
  // Model 1 reaches an inactive screen and isn't drawn. Passing true with 2 activates it, and 3 is
  // drawn despite its false because the screen is active by then.
  fare.SetData(1, false).Result();
  fare.SetData(2, true).Result();
  std::string ended;
  fare.AddToDeactivateDisposables(Hold([&] { ended += "activation "; }));
  fare.AddToHandleDataDisposables(Hold([&] { ended += "data "; }));
  const Subscription listening = fare.Deactivated.Add([&] { ended += "event"; });
  fare.SetData(3, false).Result();
  EXPECT_EQ(ended, "data ");
  EXPECT_EQ(First<FareView>().Drawn, (std::vector{2, 3}));
  At("fare").DestroyNow();
  EXPECT_EQ(ended, "data activation event");
}

TEST_F(Controllers, TheFirstAnswerClosesTheScreenAndUnloadingIsNone) {
  FareController& fare = First<FareController>();
  const Task<bool> answer = fare.ShowAndWaitForResult(5);
  EXPECT_TRUE(At("fare").IsActive());
  fare.Response.OnNext(false);
  EXPECT_FALSE(answer.Result() || fare.IsActive() || At("fare").IsActive());
  const Task<bool> unanswered = fare.ShowAndWaitForResult(6);
  // A screen that is unloaded while it waits has to end its task as closed and not with an answer
  // such as false.
  TheScenes().Unload("Small").Forget();
  RunFrames();
  EXPECT_TRUE(unanswered.IsEndedByClosing());
}

TEST_F(Controllers, ARowLeavesOnlyThroughItsPoolAndIsFreeAFrameLater) {
  TheAssets().Add("templates/fare_row.yaml", "root: {FareRow: , FareView: }");
  auto& pool = Scene::Of(*Root)->Own<FareRow::Pool>(Template<FareRow>("fare_row"), PoolSettings{});
  FareRow& row = pool.Spawn(1, *Root);
  row.Activate().Result();
  // A direct Deactivate is refused with one error, and the row stays active.
  row.Deactivate().Result();
  EXPECT_TRUE(row.IsActive() && TakeErrors().size() == 1);

  std::vector<Weak<FareRow>> rows{row};
  const Task<> cleared = DespawnAndClear(rows, pool);
  EXPECT_TRUE(rows.empty() && !row.GetNode().IsActive());
  EXPECT_THROW(pool.Despawn(row).Result(), Exception);
  // The despawned row is not handed out again at once; after RunFrames the next Spawn gets it
  // back.
  EXPECT_NE(&pool.Spawn(2, *Root), &row);
  RunFrames();
  cleared.Result();
  EXPECT_EQ(&pool.Spawn(3, *Root), &row);
}

}  // namespace
}  // namespace client
