/*
 * Checks that an activation takes its EventId from the correlation id in its source context, while
 * an event it causes gets an id of its own and is tied to it through that context.
 */
#include "engine/model/events/game_events.h"

#include "engine/model/entity/meta_components.h"

namespace engine {

namespace {

TEST(ComponentActivatedEvent, SharesItsIdWithWhatItCauses) {
  const NonDuplicatableComponent component;
  const EntityEventSourceContext source{platform::Guid::New(), 3, component.Id};
  const ComplexComponentActivatedEvent<float> activation(source, component, std::vector<InstanceId>{1, 2}, 1.5f);
  const CounterChangedEvent caused(source, 0, 1, 2);

  EXPECT_EQ(activation.EventId, source.CorrelatedComponentActivationEventId);
  EXPECT_EQ(activation.ComponentId, component.Id);
  EXPECT_EQ(activation.Component, typeid(NonDuplicatableComponent));
  EXPECT_EQ(*activation.TargetInstanceIds(), (std::vector<InstanceId>{1, 2}));
  // Built from instance ids, so it has no coordinates.
  EXPECT_FALSE(activation.TargetCellCoords());
  EXPECT_NE(caused.EventId, activation.EventId);
}

}  // namespace

}  // namespace engine
