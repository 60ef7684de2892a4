/*
 * Makes the interface's component types known to the platform and puts its shared services into
 * the global scope. Both happen through constants of type Module, whose fields hold functions:
 * RegisterTypes takes no argument and lists types, while InstallGlobal receives the scope to fill.
 * UiModule has both functions, and UiItemsModule only installs services. Initialising the
 * constants registers nothing by itself; the work is done when the functions are called.
 */
#include "client/utils/module.h"

#include "client/state/unlocks/library_context.h"
#include "client/ui/relics/relic_tile.h"
#include "client/ui/spare/slot_item_display.h"
#include "client/ui/tiles/library_button.h"
#include "client/ui/tiles/tile_list.h"
#include "client/ui/tiles/worth.h"
#include "client/ui/windows/rolling_popup.h"

#include "client/contracts/meta_engine_bridge.h"
#include "client/contracts/screens/entity_info.h"
#include "client/infra/content/resource_provider.h"
#include "client/integration/mirrors/game_data.h"
#include "client/integration/mirrors/notifications.h"
#include "client/integration/mirrors/owned_equipment.h"
#include "client/integration/mirrors/player_data.h"
#include "client/state/adverts/ads_manager.h"
#include "client/state/heroes/heroes_data.h"
#include "client/state/heroes/heroes_visual_context.h"
#include "client/state/quests/daily_bonus.h"
#include "client/state/quests/quests_content.h"
#include "client/state/quests/season_pass_context.h"
#include "client/state/shop/shop_context.h"
#include "client/ui/buttons/advert_button.h"
#include "client/ui/buttons/rewarded_video_button.h"
#include "client/ui/dailies/tabs.h"
#include "client/ui/descriptions/description_markup.h"
#include "client/ui/descriptions/description_parser.h"
#include "client/ui/descriptions/description_text.h"
#include "client/ui/descriptions/special_icons.h"
#include "client/ui/fader/game_event_system.h"
#include "client/ui/fader/ui_fader.h"
#include "client/ui/heroes/hero_tabs.h"
#include "client/ui/heroes/hero_xp_bar.h"
#include "client/ui/heroes/present_hero.h"
#include "client/ui/history/slot_history.h"
#include "client/ui/information/booster_tile.h"
#include "client/ui/information/entity_information.h"
#include "client/ui/information/fact_list.h"
#include "client/ui/information/symbol_count_warning.h"
#include "client/ui/layout/grows_upwards.h"
#include "client/ui/layout/height_of_content.h"
#include "client/ui/motion/animator_game_time_scaler.h"
#include "client/ui/numbers/counter_container.h"
#include "client/ui/numbers/numeric_text_ticker.h"
#include "client/ui/numbers/player_balance.h"
#include "client/ui/ordering/canvas_order.h"
#include "client/ui/ordering/highlighter.h"
#include "client/ui/overlays/blur.h"
#include "client/ui/overlays/tutorial_bubble.h"
#include "client/ui/progress/progress_bar.h"
#include "client/ui/relic_slots/info_banner.h"
#include "client/ui/reward_icons/reward_icon_provider.h"
#include "client/ui/scenes/loading_screen.h"
#include "client/ui/scenes/passing_scene.h"
#include "client/ui/scenes/scene_controller.h"
#include "client/ui/scroll/pooled_scroll.h"
#include "client/ui/scroll/scroll_rect_extended.h"
#include "client/ui/scroll/snap_scroll.h"
#include "client/ui/spare/color_shift.h"
#include "client/ui/spare/crops.h"
#include "client/ui/spare/followers.h"
#include "client/ui/spare/other_forms.h"
#include "client/ui/spare/scroll_components.h"
#include "client/ui/spare/text_effects.h"
#include "client/ui/spare/toggles.h"
#include "client/ui/states/dynamic_view.h"
#include "client/ui/states/locked_state.h"
#include "client/ui/states/state_animator.h"
#include "client/ui/text/effects.h"
#include "client/ui/text/text.h"
#include "client/ui/tiles/entity_tile.h"
#include "client/ui/tiles/information_model.h"
#include "client/ui/toasts/progress_toasts.h"
#include "client/ui/toasts/toast_provider.h"
#include "client/ui/toasts/toast_scene.h"
#include "client/ui/tooltips/tooltip.h"
#include "client/ui/unlocks/unlock_display.h"
#include "client/ui/windows/common_windows.h"
#include "client/ui/windows/static_info.h"
#include "client/ui/windows/way_out.h"
#include "client/utils/audio/audio_link_manager.h"
#include "engine/model/context/context_providers.h"
#include "platform/scene/component_type.h"

namespace client {

using platform::RegisterComponents;

// A const object at namespace scope is visible only in its own source file by default. The extern
// keyword gives it external linkage, so that other files can refer to it; the same holds for
// UiItemsModule. The lists below are grouped by the directory of the components, and a new
// component belongs in the group of its directory. Types that are not registered as components,
// such as DescriptionSyntax and RewardIcons, go through platform::RegisterTypes instead.
extern const Module UiModule = {
    .RegisterTypes{[] {
      // buttons/
      RegisterComponents<AdvertButton, RewardedVideoButtonController, RewardedVideoButtonView>();

      // dailies/
      RegisterComponents<MetaDailyTab, MetaDailiesTabController>();

      // descriptions/
      platform::RegisterTypes<DescriptionSyntax, EntityRichTextSpecialIconsConfig>();
      // The components are registered here, but DescriptionParser and DescriptionTextContext are
      // installed by UiItemsModule. With UiModule alone, these types are known while those
      // services are absent from the scope.
      RegisterComponents<DescriptionText, VxTextDescriptionText>();

      // fader/
      RegisterComponents<GameEventSystemSingleton, UiFader, WhiteFader, PlayAudioOnUiFaderShow>();

      // heroes/
      RegisterComponents<HeroTabScrollerController, HeroTabScrollerItemView, HeroXPView, PresentHero>();

      // information/
      RegisterComponents<ShowEntityInformationController, ShowEntityInformationView, BoosterUiController, FactList,
                         SymbolCountWarningController>();

      // history/
      RegisterComponents<SlotHistoryContainer, SlotHistoryRow>();
      // layout/
      RegisterComponents<HeightOfContent, GrowsUpwards>();

      // motion/
      RegisterComponents<AnimatorGameTimeScaler>();
      // numbers/
      RegisterComponents<NumericTextTicker, PlayerBalance, BaseCounterContainerView>();
      // ordering/
      RegisterComponents<CanvasOrderSorter, InheritCanvasOrder, EditorCanvasSorterValidator, UIHighlighter,
                         RectTransformMoverInOverlayCanvas>();

      // overlays/
      RegisterComponents<BlurTextureGenerator, TutorialBubbleController, DelayObjectsSetActive>();

      // relics/
      RegisterComponents<EquipmentItemController, EquipmentItemView>();

      // reward_icons/
      platform::RegisterTypes<RewardIcons>();
      // progress/
      RegisterComponents<ProgressBarView, ProgressBarController>();

      // relic_slots/
      RegisterComponents<RelicSlotItemController, RelicSlotItemView, RelicSlotInfoBannerController,
                         RelicSlotInfoBannerView>();

      // scenes/
      RegisterComponents<SceneController, PassingScene, LoadingScreenController, LoadingScreenView>();

      // scroll/
      RegisterComponents<ScrollRectExtended, PooledScroll, SnapScrollController>();

      // spare/
      RegisterComponents<PercentageRectMask2D, PercentageRectMask2DShadow, NineSlicedFill, LayoutElementFitParent,
                         CanvasFollowWorldObject, EquipmentSlotItemDisplay, UIToggle, ColorShiftAnimation,
                         CompositeView, ScrollRectCuller, ScrollRectCullerItem, ScrollRectEnableResetter,
                         ClickableScrollRectItem, TextCounterAnimation, TextParticle, TextParticleSystem>();

      // states/
      RegisterComponents<GenericLockedUnlockedStateAnimator, LockedFeaturesStateAnimator, QuestRerollAnimatorState,
                         ImageColorChanger, ImageSpriteChanger>();

      // text/
      RegisterComponents<VxText, VxTextTemplate, AlreadyLocalizedVxText, VxTextFollowOther, TwoValuesSliderText,
                         ShowSubText>();

      // tiles/
      RegisterComponents<EntityUIOptionController, EntityUIOptionView, EntityTileList, LibraryButtonController>();

      // toasts/
      RegisterComponents<ToastSceneController, ToastsController, ToastsView, ToastUI, ToastUIWithText, WipeEffect>();
      // Calls add to each other, so a directory may use several of them. This one continues the
      // group of toasts.
      RegisterComponents<QuestCompletedToastUi, QuestProgressToastUi, AchievementCompletedToastUi, UnlockedToastUi>();

      // tooltips/
      RegisterComponents<ToolTipPlacement, GenericToolTipView, TapAwayNotice>();

      // unlocks/
      RegisterComponents<UnlockDisplayController, UnlockItemController>();

      // windows/
      RegisterComponents<TaskWindow, YesCancelTaskWindow, GenericConfirmWindow, GenericWindowsController,
                         DisplayStaticInfoController, DisplayStaticInfoView, RollingPopupView, WayOut, BesidePopup>();
    }},
    .InstallGlobal{[](platform::Scope& global) {
      // Services in this list must manage without the content and the player's data, because the
      // showcase has neither. A service that needs them belongs in UiItemsModule.
      global.Register<BlurTextureRequestController>();
      // The class is registered under an interface, so code that needs the loading screen asks for
      // ILoadingScreen and doesn't depend on the implementation. Another implementation can be put
      // in here without changing that code, as long as it fulfils the interface.
      global.RegisterAs<LoadingScreenContext, ILoadingScreen>();
      // This service is a different class from the component SceneController, which is registered
      // as a type above. The names differ by one letter.
      global.Register<ScenesController>();
      // As with the loading screen, the interface is what other code asks for. The components that
      // belong to toasts are registered separately above.
      global.RegisterAs<ToastProvider, IToastProvider>();
      // WayBack is a service in the scope, whereas WayOut is a component in the list for windows;
      // neither replaces the other.
      global.Register<WayBack>();
    }},
};

// These services need content and the player, which the showcase has not. So they have a module of their own.
extern const Module UiItemsModule = {
    .InstallGlobal{[](platform::Scope& global) {
      // This module has no RegisterTypes, so it doesn't stand alone: the components for
      // descriptions, tiles and entity information come from UiModule. An application that shows
      // them with real content needs both modules.
      global.Register<DescriptionParser>();
      global.Register<DescriptionTextContext>();
      // The two model factories are registered here, apart from the controllers and views of the
      // same name prefix, which are components in UiModule.
      global.Register<EntityUIOptionModelFactory>();
      global.Register<ShowEntityInformationModelFactory>();
      // The type RewardIcons is registered in UiModule, so it is known even where this provider
      // isn't installed.
      global.Register<RewardIconResourceProvider>();
    }},
};

}  // namespace client
