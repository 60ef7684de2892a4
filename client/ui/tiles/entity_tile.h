// A symbol or a relic in a frame, for lists and rewards: templates/tiles/entity_tile.yaml. A tap opens its information,
// unless its model says otherwise.
//
//   EntityUIOptionController::Pool::Register(scope, _tileTemplate);
//   co_await pool.Spawn(EntityUIOptionModel{OptionalEntityInstance(asset)}, *_list).Activate();
#pragma once

#include "client/ui/controllers/poolable.h"
#include "client/ui/tiles/tile_model.h"
#include "platform/drawing/color.h"
#include "platform/reactive/subject.h"

namespace platform {
class Button;
class Image;
class Label;
}  // namespace platform

namespace client {

class ScenesController;
class ShowEntityInformationModelFactory;

// All parts except the icon are optional.
class EntityUIOptionView final : public View<EntityUIOptionModel> {
 public:
  struct Needs {
    const VarnholdResourceProvider& Resources;
    const engine::GameContextProvider& Contexts;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  platform::Event<>& OnClicked() const;

  static void Describe(platform::Description<EntityUIOptionView>& type);

 private:
  platform::Task<> SetDataInternal() override;
  void ShowIcon(const EntityUIOptionModel& model);
  void ShowNumbers(const EntityUIOptionModel& model);

  platform::Late<Needs> _needs;

  platform::Weak<platform::Button> _button;
  platform::Weak<platform::Image> _icon;
  platform::Weak<platform::Image> _frame;
  platform::Weak<platform::Image> _booster;
  platform::Weak<platform::Label> _nameText;
  platform::Weak<platform::Node> _optionalBackgroundForGenericPool;
  platform::Weak<platform::Node> _optionalSelectIcon;
  platform::Weak<platform::Node> _symbolUpgradedView;
  platform::Weak<platform::Node> _removeMark;
  // Each of these four is shown and hidden together with its parent, which is its badge.
  platform::Weak<platform::Label> _baseWorth;
  platform::Weak<platform::Label> _counterText;
  platform::Weak<platform::Label> _countText;
  platform::Weak<platform::Label> _lockReason;
};

class EntityUIOptionController final
    : public PoolableMonoController<EntityUIOptionModel, EntityUIOptionView, EntityUIOptionController> {
 public:
  struct Needs {
    ShowEntityInformationModelFactory& Information;
    ScenesController& Scenes;
  };
  void Inject(const Needs& needs) { _needs = needs; }

  const EntityUIOptionModel& GetData() const { return Data(); }
  // All subscriptions end when the tile is spawned again.
  const platform::Observable<platform::Ptr<EntityUIOptionController>>& OnClick() const { return *_onClick; }

  static void Describe(platform::Description<EntityUIOptionController>& type);

 private:
  void Awake() override;
  void Reinitialize() override { _onClick.emplace(); }
  platform::Task<> ShowInformation();

  platform::Late<Needs> _needs;
  std::optional<platform::Subject<platform::Ptr<EntityUIOptionController>>> _onClick{std::in_place};
};

using EntityTiles = std::vector<platform::Weak<EntityUIOptionController>>;

// Shows newly unlocked items one after the other, and adds their tiles to `itemsList`, which must exist until the task
// has ended. The token is checked between two tiles.
platform::Task<> ShowUnlockedEntities(std::vector<platform::Ptr<const IBaseEntityAsset>> unlocked,
                                      EntityUIOptionController::Pool& pool, platform::Weak<platform::Node> container,
                                      EntityTiles& itemsList, float delayBetweenSpawn, float delayBeforeSpawn,
                                      platform::CancellationToken token);

}  // namespace client
