// Which of the satchel's symbols are to go, and what the player should know of the latest: a part of
// templates/inventory/panel.yaml. Until one is chosen, its place has some advice.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/model/entity/instance_id.h"
#include "platform/scene/component.h"

namespace platform {
class Button;
class Label;
}  // namespace platform

namespace client {

class DescriptionParser;
class RemoveTokenController;
class SpinContext;
class VxTextTemplate;
struct SymbolStack;

class RemovalChoice final : public platform::Component {
 public:
  void Inject(const SpinContext& run, const RemoveTokenController& removeTokens, DescriptionParser& descriptions);

  // Each tap takes one more of the stack, and after the last the stack stays whole. Once there are as many as tokens,
  // another takes the last one's place. What has to stay says so.
  void Choose(const SymbolStack& stack);
  void Clear();
  // After tokens have been spent, or symbols have left the run.
  void Refresh();
  // In the place of the advice, until there is something else to say.
  void Say(const std::string& words);

  const std::vector<engine::InstanceId>& Symbols() const { return _symbols; }
  // Empty for what has to stay.
  std::optional<std::int32_t> CountOf(const SymbolStack& stack) const;

  static void Describe(platform::Description<RemovalChoice>& type);

 private:
  std::string PicturesOfChosen() const;
  void Show();

  platform::Weak<platform::Node> _advice;
  platform::Weak<platform::Label> _latestChoice;
  platform::Weak<platform::Button> _removeChosen;
  platform::Weak<VxTextTemplate> _whatGoes;

  platform::Ptr<const SpinContext> _run;
  platform::Ptr<const RemoveTokenController> _removeTokens;
  platform::Ptr<DescriptionParser> _descriptions;

  std::vector<engine::InstanceId> _symbols;
};

}  // namespace client
