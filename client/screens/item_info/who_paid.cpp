#include "client/screens/item_info/who_paid.h"

#include "client/contracts/run/board_surroundings.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/integration/mirrors/spin_context.h"
#include "engine/dto/board_gain.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

namespace {

std::string TextOf(const Payment::Part& part) {
  const std::string picture = part.By ? part.By->BaseAsset.Sprite() : "scroll";
  const std::string sign = part.Multiplies ? "×" : part.Value < 0 ? "" : "+";
  return "  " + sign + FormatNumber(part.Value, "0.##") + "\u00a0<sprite name=" + picture + ">";
}

}  // namespace

Task<> ShowWhoPaid(ScenesController& scenes, const SpinContext& run) {
  const Ptr<const engine::BoardDTO> board = run.PostSpinBoard();
  if (board) co_await ShowChoicePopup<WhoPaidPopup>(scenes, "WhoPaid", engine::GainOf(*board), PaymentsOf(run));
}

Task<> WhoPaidPopup::Converse(std::int64_t total, std::vector<Payment> payments) {
  _total->SetText(FormatNumber(total, "N0"));
  for (const Payment& payment : payments) Add(payment);
  co_await NextChoice();
}

void WhoPaidPopup::Add(const Payment& payment) const {
  const Node& row = _row.Instantiate(*_list);
  if (payment.Payer) {
    row.Find("picture")->Get<Image>()->SetPicture(payment.Payer->BaseAsset.Sprite());
    row.Find("name")->Get<Label>()->SetText(payment.Payer->BaseAsset.Name());
  }
  std::string parts = FormatNumber(payment.Own, "N0");
  for (const Payment::Part& part : payment.Parts) parts += TextOf(part);
  row.Find("parts")->SetActive(!payment.Parts.empty());
  row.Find("parts")->Get<Label>()->SetText(parts);
  row.Find("coins")->Get<Label>()->SetText(FormatNumber(payment.Coins, "N0"));
}

void WhoPaidPopup::Describe(Description<WhoPaidPopup>& type) {
  type.Base<ChoicePopup>().Members<&WhoPaidPopup::_total, &WhoPaidPopup::_list, &WhoPaidPopup::_row>();
}

void WhoPaidButton::Start() {
  const auto show = [this] {
    if (_information) _information->ShowWhoPaid().Forget();
  };
  GetNode().Get<Button>()->Clicked.Add(show).AddTo(UntilDestroyed());
}

}  // namespace client
