/*
 * Makes the pictures in a description open information about what they show, while other taps go
 * to the button around the text. The press decides who gets the tap, and _button keeps this choice
 * for the release and the click. Links are found by the name of the picture under a point and run
 * only on the click. The second class parses its label's text whenever that text changes.
 */
#include "client/ui/descriptions/description_text.h"

#include "client/contracts/screens/entity_info.h"
#include "client/infra/content/assets/entity_assets.h"
#include "client/infra/content/resource_provider.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/tiles/information_model.h"
#include "engine/model/entity/entity_dto.h"
#include "platform/scene/component_type.h"
#include "platform/text/characters.h"
#include "platform/ui/input/widget.h"
#include "platform/ui/label.h"

namespace client {

using platform::Task;

void DescriptionText::Awake() { GetNode().Get<platform::Label>()->SetTakesTaps(true); }

void DescriptionText::OnPointerDown(const platform::PointerEvent& event) {
  const auto button = GetNode().Parent()->GetInParent<platform::Widget>();
  // Needs a direct hit, so a press just beside a picture goes to the button if there is one. The
  // wider search in OnPointerClick matters only when _button is null.
  _button = LinkAt(event.Position) ? nullptr : button;
  if (_button) static_cast<platform::IPointerHandler&>(*_button).OnPointerDown(event);
}

void DescriptionText::OnPointerUp(const platform::PointerEvent& event) {
  if (_button) static_cast<platform::IPointerHandler&>(*_button).OnPointerUp(event);
}

void DescriptionText::OnPointerClick(const platform::PointerEvent& event) {
  if (_button) return static_cast<platform::IPointerHandler&>(*_button).OnPointerClick(event);
  if (const Link open = LinkNearestTo(event.PressPosition)) open().Forget();
}

auto DescriptionText::LinkNearestTo(platform::Vector2 point) -> Link {
  constexpr float Reach = 40;
  constexpr float Step = 10;  // smaller than the smallest picture
  Link nearest = LinkAt(point);
  // A picture without a link ends the search, so that a tap on it doesn't open its neighbour.
  if (nearest || GetNode().Get<platform::Label>()->PictureAt(point)) return nearest;
  float least = Reach;
  for (float y = -Reach; y <= Reach; y += Step) {
    for (float x = -Reach; x <= Reach; x += Step) {
      const platform::Vector2 aside{x, y};
      const float distance = aside.Length();
      // Tries a grid of points and keeps the closest hit. The corners are left out: (30, 20) is
      // about 36 away and is tried, (30, 30) is about 42 away and isn't. Each hit lowers the
      // limit, and at equal distance the first one stays.
      if (distance >= least) continue;
      Link link = LinkAt(point + aside);
      if (!link) continue;
      nearest = std::move(link);
      least = distance;
    }
  }
  return nearest;
}

auto DescriptionText::LinkAt(platform::Vector2 point) -> Link {
  const auto picture = GetNode().Get<platform::Label>()->PictureAt(point);
  if (!picture || _needs->Texts.IsDescriptionParserClickDisabled()) return {};
  // Both names are lowered, because the markup writes picture names in lower case.
  const auto isShown = [name = platform::Lowered(picture->Name)](const IEngineAssetWithGuid& asset) {
    return platform::Lowered(asset.NonLocalizedName()) == name;
  };
  for (const auto& booster : _needs->Resources.GetAllBoosters()) {
    // Without tooltips, boosters are passed over and the search goes on with the entities.
    if (!isShown(*booster) || !_needs->BoosterToolTips) continue;
    return [this, booster, point] { return _needs->BoosterToolTips->Show(*booster, point); };
  }
  for (const auto& entity : _needs->Resources.GetAllEntities()) {
    if (isShown(*entity)) return [this, entity] { return ShowEntityInfo(entity->Id()); };
  }
  if (!isShown(_needs->Resources.EmptySymbol())) return {};
  return [this] {
    const EntityUIOptionModel emptyCell{OptionalEntityInstance(_needs->Resources.EmptySymbol())};
    return ShowEntityInfoPopup(_needs->Scenes, _needs->Information.Create(emptyCell));
  };
}

// The id is taken by value, because the coroutine still needs it after the caller's expression has
// ended.
Task<> DescriptionText::ShowEntityInfo(platform::Guid id) {
  engine::EntityMetadataReferencesDTO references;
  references.EntityId = id;
  co_await ShowEntityInfoPopup(_needs->Scenes,
                               co_await _needs->Information.CreateFromAsset(references, _showAsUnlockedAlways));
}

void DescriptionText::Check(platform::Problems& problems) const {
  // Awake and LinkAt use the label without testing for null.
  if (!GetNode().Get<platform::Label>()) problems.Add("DescriptionText needs a Label beside it");
}

void DescriptionText::Describe(platform::Description<DescriptionText>& type) {
  type.Members<&DescriptionText::_showAsUnlockedAlways>();
}

void VxTextDescriptionText::Start() {
  const auto parse = [this](const std::string& text) {
    // Setting the text below may report a change again. The flag makes that inner call return at
    // once, so the result isn't parsed a second time. The Hold is created after this test, so only
    // the outer call resets the flag.
    if (std::exchange(_isSetting, true)) return;
    const platform::Hold setting([this] { _isSetting = false; });
    VxText().SetTextWithoutModifiers(_needs->Descriptions.ParseDescription(text));
  };
  ReactiveText().Subscribe(parse).AddTo(UntilDestroyed());
}

}  // namespace client
