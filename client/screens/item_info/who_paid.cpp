/*
 * Shows how a spin's sum is made up, one row for each distinct payment. WhoPaidPopup merges equal
 * payments, sorts them by their weight and writes the payer, the working and the coins of each.
 * WhoPaidButton opens the popup through the board's information and can be pressed only once a
 * spin has left a board to explain.
 */
#include "client/screens/item_info/who_paid.h"

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <utility>

#include "client/contracts/run/board_surroundings.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/stage/earners.h"
#include "client/ui/text/terms/term.h"
#include "client/utils/scene/node_extensions.h"
#include "platform/scene/component_type.h"
#include "platform/text/format.h"
#include "platform/ui/image.h"
#include "platform/ui/input/button.h"
#include "platform/ui/label.h"

namespace client {

using namespace platform;

// These texts take different arguments: a picture, two names, an amount and nothing, in this
// order.
constexpr Term CarriedOver{"Items/Carried Over"};
constexpr Term OneAfterAnother{"Items/One After Another"};
constexpr Term Each{"Items/Each"};
constexpr Term GivenBack{"Items/Given Back"};

Task<> ShowWhoPaid(ScenesController& scenes, std::int64_t sum, std::vector<engine::Payment> payments) {
  return ShowChoicePopup<WhoPaidPopup>(scenes, "WhoPaid", sum, std::move(payments));
}

Task<> WhoPaidPopup::Converse(std::int64_t total, std::vector<engine::Payment> payments) {
  _total->SetText(FormatNumber(total, "N0"));
  // A Ghost Ship is paid for every empty cell alike.
  std::vector<std::pair<engine::Payment, std::int64_t>> rows;
  // Payments are merged only if they are equal as a whole. Three equal ones of 5 coins become one
  // row with a count of 3.
  for (engine::Payment& payment : payments) {
    const auto alike = std::ranges::find(rows, payment, [](const auto& row) { return row.first; });
    alike == rows.end() ? void(rows.emplace_back(std::move(payment), 1)) : void(++alike->second);
  }
  // Orders by the size of the row's total, whatever its sign: 3 times 5 comes before a single loss
  // of 12, and that before a single gain of 10.
  std::ranges::sort(rows, std::greater(), [](const auto& row) { return std::abs(row.first.Coins) * row.second; });
  for (const auto& [payment, times] : rows) Add(payment, times);
  co_await NextChoice();
}

std::string WhoPaidPopup::PictureOf(const Guid& helper) const {
  const std::string picture = _resources->PictureOf(helper);
  // The result goes into a sprite tag or a text, so a helper without a picture gets the one for
  // rules.
  return picture.empty() ? SpinPayer::OfARule : picture;
}

void WhoPaidPopup::Add(const engine::Payment& payment, std::int64_t times) const {
  const Node& row = _row.Instantiate(*_list);
  if (const Ptr<const IBaseEntityAsset> payer = _resources->GetEntity(payment.Payer)) {
    row.Find("picture")->Get<Image>()->SetPicture(payer->Sprite());
    // The first part that names a predecessor decides the title. Both names are shown only if that
    // predecessor is known and isn't the payer itself.
    const auto inherited = std::ranges::find_if(payment.Parts, [](const auto& part) { return part.Before != Guid(); });
    const auto former = inherited == payment.Parts.end() ? nullptr : _resources->GetEntity(inherited->Before);
    const bool isAnother = former && former != payer;
    const std::string name = isAnother ? OneAfterAnother(former->Name(), payer->Name()) : payer->Name();
    row.Find("name")->Get<Label>()->SetText(times > 1 ? Format("{0} ×{1}", name, times) : name);
  } else {
    // A payer that isn't an entity is a rule, which has a name but no sprite of its own.
    row.Find("picture")->Get<Image>()->SetPicture(SpinPayer::OfARule);
    row.Find("name")->Get<Label>()->SetText(NameOfRule(payment.Payer, *_resources));
  }
  // The working starts with the payer's own value and adds the parts in their order. An own value
  // of 10, a doubling, a bonus of 5 and a stake of 3 read as 10 ×2 +5 ×3, with pictures between.
  std::string parts = FormatNumber(payment.Own, "N0");
  Guid before;
  for (const engine::Payment::Part& part : payment.Parts) {
    // Starts a new line when the predecessor differs from that of the last multiplying part.
    // Predecessors A, A, B give two such lines, before the first and the third part. Parts that
    // add don't count.
    if (part.Multiplies && std::exchange(before, part.Before) != part.Before)
      parts += "\n" + CarriedOver(PictureOf(part.Before));
    // A negative number brings its own minus, so only the others get a plus.
    const std::string value = part.Multiplies ? "×" + FormatNumber(part.Value, "0.##")
                                              : (part.Value < 0 ? "" : "+") + FormatNumber(part.Value, "N0");
    parts += Format("  {0}\u00a0<sprite name={1}>", value, PictureOf(part.By));
  }
  if (payment.Stake > 1) parts += Format("  ×{0}\u00a0<sprite name=spin>", payment.Stake);
  const auto villain = As<const SymbolAsset>(_resources->GetEntity(payment.Payer));
  // A curse that brings coins gets a fixed text in place of its working.
  const bool isGivenBack = villain && villain->IsCurse() && payment.Coins > 0;
  if (isGivenBack) parts = GivenBack();
  // Decided before the next line extends the text. A bare own value would only repeat the coins,
  // so it isn't shown as a working.
  const bool hasParts = !payment.Parts.empty() || payment.Stake > 1 || isGivenBack;
  // The coins column has the total of the row, so a merged row also tells the single amount. For 3
  // times 5, this says 5 each beside a total of 15.
  if (times > 1) parts = (hasParts ? parts + "  =\u00a0" : "") + Each(payment.Coins);
  row.Find("parts")->SetActive(hasParts || times > 1);
  row.Find("parts")->Get<Label>()->SetText(parts);
  const char* const coins = payment.Coins < 0 ? "<style=loss>{0:N0}</style>" : "{0:N0}";
  row.Find("coins")->Get<Label>()->SetText(Format(coins, payment.Coins * times));
}

void WhoPaidPopup::Describe(Description<WhoPaidPopup>& type) {
  type.Base<ChoicePopup>().Members<&WhoPaidPopup::_total, &WhoPaidPopup::_list, &WhoPaidPopup::_row>();
}

void WhoPaidButton::Start() {
  const auto show = [this] {
    // Without board information, a tap does nothing.
    if (_information) _information->ShowWhoPaid().Forget();
  };
  GetNode().Get<Button>()->Clicked.Add(show).AddTo(UntilDestroyed());
}

// Asks anew on each update, because a run can begin or end while the button is on screen.
void WhoPaidButton::Update() {
  const Ptr<SpinContext> run = SpinContext::Current();
  const bool hasPaid = run && run->PostSpinBoard();
  GetNode().Get<Button>()->SetInteractable(hasPaid);
  ShowPart(_arrow, hasPaid);
}

void WhoPaidButton::Describe(Description<WhoPaidButton>& type) {
  // The arrow may be left out in a scene.
  type.Members<&WhoPaidButton::_arrow>().Tagged(Optional{"_arrow"});
}

}  // namespace client
