/*
 * Binds lists of numbers to a pooled scroll and checks which rows exist. The view names its node
 * after its model, so the names that Shown collects are the models on display, in order. A bind
 * takes effect over the following frames, which is why Shown runs some before it looks.
 */
#include "client/ui/scroll/scroll_pool_proxy.h"

#include "client/ui/controllers/poolable.h"
#include "platform/scene/component_type.h"
#include "platform/ui/input/scroll_view.h"
#include "tests/support/toolkit_scene.h"

namespace client {

namespace {

using namespace platform;
using testing::ElementsAre;

class NumberRowView final : public View<int> {
  void HandleDataInternal() override { GetNode().SetName(std::to_string(GetModel())); }
};

class NumberRow final : public PoolableMonoController<int, NumberRowView, NumberRow> {
  void Reinitialize() override {}
};

class NumberList final : public ScrollPoolProxy<NumberRow::Pool, int, NumberRow> {
 public:
  // Must be set before the first Bind, since ModelToPool dereferences it.
  Ptr<NumberRow::Pool> Rows;

 private:
  NumberRow::Pool& ModelToPool(const int&) override { return *Rows; }
  // The first row is 200 high; for the others nullopt leaves the height to itemHeight, which is
  // 100.
  std::optional<float> GetOverrideSize(int index) const override {
    return index == 0 ? std::optional(200.f) : std::nullopt;
  }
};

struct LongList : ToolkitScene {
  LongList() {
    // The template and the scene name these types, so they are registered before either is read.
    RegisterComponents<NumberRowView, NumberRow, NumberList>();
    TheAssets().Add("templates/number_row.yaml", "root: {NumberRow: {view: self}, NumberRowView: }");
    Load(R"(
  size: [400, 350]
  ScrollView: {content: rows}
  PooledScroll: {itemHeight: 100, scrollRect: self, itemsHolder: rows}
  NumberList: {pooledScroll: self}
  children: [{name: rows, anchor: top-edge, height: 0, Column: , Fit: height, children: [{name: sample}]}])");
    List().Rows =
        First<NumberList>().GetScope().Own<NumberRow::Pool>(Template<NumberRow>("number_row"), PoolSettings{});
  }

  NumberList& List() const { return First<NumberList>(); }
  std::vector<std::string> Shown() {
    RunFrames(3);
    std::vector<std::string> names;
    for (const Ptr<NumberRow> row : At("rows").GetAllInChildren<NumberRow>()) names.push_back(row->GetNode().Name());
    return names;
  }
};

TEST_F(LongList, HasOnlyTheRowsInSightAndKeepsTheModelsOfTheOthers) {
  List().Bind({0, 1, 2, 3, 4, 5, 6, 7, 8, 9});
  // The window ends at 350 and row 2 spans 300 to 400, so three rows are enough. The height still
  // counts the absent ones: 200 + 9 * 100 is 1100.
  EXPECT_THAT(Shown(), ElementsAre("0", "1", "2"));
  EXPECT_EQ(At("rows").Size().Y, 1100);

  // Row 9 has no view yet, so its new model can only show once the list is scrolled down.
  List().ChangeItemData(9, 90).Result();
  List().ChangeItemData([](int number) { return number == 1; }, 10).Result();
  EXPECT_THAT(Shown(), ElementsAre("0", "10", "2"));
  First<ScrollView>().SetNormalizedPosition({0, 0});
  // The window now spans 750 to 1100, and row 6, from 700 to 800, is the first to reach into it.
  EXPECT_THAT(Shown(), ElementsAre("6", "7", "8", "90"));
  EXPECT_THROW(List().ChangeItemData(10, 0).Result(), Exception);
}

TEST_F(LongList, AScrollBetweenABindAndItsRebuildAsksForNoOldRow) {
  List().Bind({0, 1, 2, 3, 4, 5, 6, 7, 8, 9});
  Shown();
  List().Bind({1, 2, 3});
  List().Bind({7});
  // No frame has run since the two binds, so this scroll arrives while the rows of the first list
  // still stand. The last bind has to win.
  First<ScrollView>().ValueChanged.Invoke({});
  EXPECT_THAT(Shown(), ElementsAre("7"));
}

}  // namespace

}  // namespace client
