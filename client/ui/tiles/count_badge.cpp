/*
 * Turns a tile's model into one number, and from that decides whether the badge is visible, which
 * picture it has and what it says. NumberOn gives 0 for every reason to show nothing, so
 * ShowCountBadge needs only one test.
 */
#include "client/ui/tiles/count_badge.h"

#include "client/infra/content/assets/entity_assets.h"
#include "client/ui/tiles/tile_model.h"
#include "client/utils/extensions/entity_extensions.h"
#include "engine/logic/systems/time/every_spins.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

namespace client {

namespace {

std::int32_t NumberOn(const EntityUIOptionModel& model) {
  // Has to come first, because the next line dereferences the instance.
  if (!model.HasInstance() || model.Asset().VisualData().ForceHideCounter) return 0;
  return model.Entity->EntityInstance()->Counter;
}

}  // namespace

bool CountsDown(const EntityUIOptionModel& model) {
  const engine::IEntityMetadata& metadata = model.Asset().EntityMetadata();
  return static_cast<bool>(GetComponents<engine::BaseEverySpinAmountComponent>(metadata, /*isUpgraded=*/false));
}

void ShowCountBadge(const platform::Weak<platform::Label>& label, const EntityUIOptionModel& model) {
  if (!label) return;
  const std::int32_t number = NumberOn(model);
  const platform::Ptr<platform::Node> seal = label->GetNode().Parent();
  seal->SetActive(number > 0);
  // A hidden badge keeps its last picture and number. Both are set again whenever the number is
  // positive.
  if (number <= 0) return;
  seal->Get<platform::Image>()->SetPicture(CountsDown(model) ? "seal.teal" : "seal.deep");
  label->SetText(std::to_string(number));
}

}  // namespace client
