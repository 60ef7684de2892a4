/*
 * Changes one relic picker step by step and compares the failed setup checks after each change.
 * The content is registered first because predetermined ids are looked up in it.
 */
#include "engine/model/run/entity_pick.h"

#include "tests/support/empty_content.h"
#include "tests/support/recorded_checks.h"

namespace engine {

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(EntityPickEventMetadata, ChecksWhatItOffers) {
  DefaultGameContainer services;
  EmptyContent content;
  services.Container().RegisterInstance<IGameMetadataController>(content);

  RelicPickEventMetadata picker;
  picker.IsRerollable = true;
  EXPECT_THAT(ChecksFailedBy(picker, services), ElementsAre("TotalPickAmount > 0"));
  picker.TotalPickAmount = 3;
  EXPECT_THAT(ChecksFailedBy(picker, services), IsEmpty());
  // The zero id matches no relic in the empty content, and fixed picks contradict the IsRerollable
  // set above, so two checks fail at once.
  picker.PredeterminedEntityIds = {platform::Guid()};
  EXPECT_THAT(ChecksFailedBy(picker, services),
              ElementsAre("entity with id: 00000000-0000-0000-0000-000000000000 in RelicPicker is not of type: Relic",
                          "Predetermined Entity pickers can't be re-rolled,please set IsRerollable to false"));
}

}  // namespace

}  // namespace engine
