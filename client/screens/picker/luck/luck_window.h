// Explains an offer's luck: the items that have increased it in the last spin, and skipped picks.
#pragma once

#include <vector>

#include "client/integration/mirrors/spin_context.h"
#include "client/ui/windows/task_window.h"
#include "platform/scene/template.h"

namespace engine {
struct PickerLuckData;
}

namespace client {

class GameDataController;
class ScenesController;
class ShowEntityInformationModelFactory;
class VxTextTemplate;

struct LuckModifierItemRowData {
  LuckIncreaseRecord Source;
  std::int32_t Copies = 0;
};

// Equal records share a row. Items come first, in the order in which they acted. If the records don't add up to the
// luck of the pick, there is a row without a name for all of them. That happens if the pick was drawn before all items
// had acted, or if the game was closed since and has lost the records.
std::vector<LuckModifierItemRowData> GetLuckRowData(const std::vector<LuckIncreaseRecord>& records,
                                                    const engine::PickerLuckData& luck);

class LuckModifierUI final : public TaskWindow {
 public:
  struct Needs {
    const GameDataController& GameData;
    const SpinContext& Spin;
    const VarnholdResourceProvider& Resources;
    ShowEntityInformationModelFactory& Information;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  void SetFromDataProvider(float luckModifier);

  static void Describe(platform::Description<LuckModifierUI>& type);

 private:
  void AddRow(const LuckModifierItemRowData& data);
  platform::Task<> ShowItem(platform::Guid id);

  platform::Late<Needs> _needs;

  platform::Template<> _row;  // a button with the nodes "image", "name", "copies" and "result"
  platform::Weak<platform::Node> _rowParent;
  platform::Weak<VxTextTemplate> _sum;
  platform::Weak<platform::Node> _noItemsView;
  platform::Weak<platform::Node> _hasItemsView;
};

}  // namespace client
