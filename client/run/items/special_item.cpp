#include "client/run/items/special_item.h"

#include "client/contracts/run/board_surroundings.h"
#include "client/contracts/screens/symbol_selection.h"
#include "client/infra/content/assets/equipment_asset.h"
#include "client/integration/mirrors/player_data.h"
#include "client/integration/mirrors/spin_context.h"
#include "client/run/machine/game_state_handler.h"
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

void SpecialItem::Inject(SpinContext& spinContext, PlayerDataController& playerData,
                         const IMainGameStateController& loop) {
  _spinContext = spinContext;
  _playerData = playerData;
  _loop = loop;
}

const EquipmentAsset& SpecialItem::Asset() const { return As<const EquipmentInstance>(BaseEntityInstance())->Asset; }

void SpecialItem::SetData(Ref<const EquipmentInstance> instance) {
  Reset();
  UpdateBaseInstance(instance);
  GetNode().SetName("SpecialItem: " + Asset().NonLocalizedName());
  _view->SetState(Asset().IsGenericItem() ? GameItemAnimationType::GenericPermaItem : GameItemAnimationType::PermaItem);
  _onChangeDisposable = _spinContext->Equipments().ObserveReplace().Subscribe([this](const auto& replacement) {
    if (replacement.Key == InstanceId()) Sync();
  });
  _symbols = _spinContext->Symbols().ObserveAnyChange().Subscribe([this] { SyncUse(); });
  _turns = _loop->IsWaitingForSpinClick().Skip(1).Subscribe([this](bool) { SyncUse(); });
  _florins = _playerData->SoftCurrency().Data().Skip(1).Subscribe([this](std::int64_t) { SyncUpgrade(); });
  Sync();
}

Ref<const EquipmentInstance> SpecialItem::Relic() const {
  const Ref<const EquipmentInstance> relic = _spinContext->GetEquipment(InstanceId());
  return relic ? relic : BaseEntityInstance().As<const EquipmentInstance>();
}

void SpecialItem::Sync() {
  const Ref<const EquipmentInstance> relic = Relic();
  _rim->SetPicture("relic_medal." + Lowered(platform::ToString(relic->RarityType())));
  _disabledIndicator->SetActive(!relic->IsInEffect());
  SetCounter(relic->Counter);
  SyncUse();
  SyncUpgrade();
}

void SpecialItem::SyncUse() const {
  _useIndicator->SetActive(_loop->IsWaitingForSpinClick().Value() && AwaitsUse(*Relic(), *_spinContext));
}

void SpecialItem::SyncUpgrade() const {
  const std::int64_t florins = _playerData->SoftCurrency().Data().Value();
  _upgradeIdicator->SetActive(Relic()->GetUpgradeAbleAmount(florins) > 0);
}

void SpecialItem::StopFollowing() {
  _onChangeDisposable.Dispose();
  _symbols.Dispose();
  _turns.Dispose();
  _florins.Dispose();
}

void SpecialItem::PlayShowAnimation() const { Animator().SetTrigger("Show"); }

void SpecialItem::OnDespawned() {
  StopFollowing();
  BaseItem::OnDespawned();
}

Task<> SpecialItem::ShowInformation(IBoardInformation& information) { return information.ShowRelic(InstanceId()); }

std::int32_t SpecialItem::NumberShownFor(std::int32_t counter) const { return Relic()->NumberShownFor(counter); }

void SpecialItem::Describe(Description<SpecialItem>& type) {
  type.Base<BaseItem>()
      .Members<&SpecialItem::_rim, &SpecialItem::_view, &SpecialItem::_upgradeIdicator,
               &SpecialItem::_disabledIndicator, &SpecialItem::_useIndicator>();
}

SpecialItem& SpecialItem::EquipmentPool::Spawn(Ref<const EquipmentInstance> instance, Node& parent) {
  SpecialItem& item = _copies.Spawn(parent);
  item.SetData(std::move(instance));
  return item;
}

void SpecialItem::EquipmentPool::Despawn(SpecialItem& item) {
  if (!item.IsDestroyed()) item.OnDespawned();
  _copies.Despawn(item);
}

}  // namespace client
