#include "client/run/items/special_item.h"

#include "client/contracts/run/board_surroundings.h"
#include "client/contracts/screens/symbol_selection.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/ui/relics/relic_tile.h"
#include "client/utils/extensions/entity_extensions.h"
#include "engine/config/entities/relic_metadata.h"
#include "engine/logic/systems/root/lifecycle_action.h"
#include "engine/logic/systems/unique/boost_from_inventory.h"
#include "platform/motion/animator.h"
#include "platform/scene/component_type.h"
#include "platform/text/characters.h"
#include "platform/ui/image.h"

namespace client {

using namespace platform;

bool AwaitsUse(const EquipmentInstance& relic, const SpinContext& run) {
  const engine::RelicEntityMetadata& metadata = relic.Asset.Data();
  if (relic.Counter > 0 || !engine::CanBeManuallyActivated(metadata)) return false;
  return !GetComponents<engine::BoostSymbolFromInventoryComponent>(metadata, false) ||
         !GetBoostableSymbols(run).empty();
}

const EquipmentAsset& SpecialItem::Asset() const { return As<const EquipmentInstance>(BaseEntityInstance())->Asset; }

void SpecialItem::SetData(Ref<const EquipmentInstance> instance) {
  Reset();
  UpdateBaseInstance(instance);
  GetNode().SetName("SpecialItem: " + Asset().NonLocalizedName());
  _view->SetState(Asset().IsGenericItem() ? GameItemAnimationType::GenericPermaItem : GameItemAnimationType::PermaItem);
  _onChangeDisposable = _needs->Spin.Equipments().ObserveReplace().Subscribe([this](const auto& replacement) {
    if (replacement.Key == InstanceId()) Sync();
  });
  Sync();
}

void SpecialItem::Sync() {
  Ref<const EquipmentInstance> relic = _needs->Spin.GetEquipment(InstanceId());
  if (!relic) relic = BaseEntityInstance().As<const EquipmentInstance>();
  _rim->SetPicture("relic_medal." + Lowered(platform::ToString(relic->RarityType())));
  _disabledIndicator->SetActive(!relic->IsInEffect());
  SetCounter(relic->Counter);
  _upgradeIdicator->SetActive(IsUpgradable(*relic));
}

void SpecialItem::PlayShowAnimation() const { Animator().SetTrigger("Show"); }

void SpecialItem::OnDespawned() {
  _onChangeDisposable.Dispose();
  BaseItem::OnDespawned();
}

Task<> SpecialItem::ShowInformation(IBoardInformation& information) { return information.ShowRelic(InstanceId()); }

void SpecialItem::Describe(Description<SpecialItem>& type) {
  type.Base<BaseItem>()
      .Members<&SpecialItem::_rim, &SpecialItem::_view, &SpecialItem::_upgradeIdicator,
               &SpecialItem::_disabledIndicator>();
}

SpecialItem& SpecialItem::EquipmentPool::Spawn(Ref<const EquipmentInstance> instance, Node& parent) {
  SpecialItem& item = _needs.Copies.Spawn(parent);
  item.SetData(std::move(instance));
  return item;
}

void SpecialItem::EquipmentPool::Despawn(SpecialItem& item) {
  if (!item.IsDestroyed()) item.OnDespawned();
  _needs.Copies.Despawn(item);
}

}  // namespace client
