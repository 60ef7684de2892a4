// An effect that is a small scene of its own. The leaf makes a copy of its template beside the item and waits for the
// copy's play; the copy decides when it goes.
#pragma once

#include <string>

#include "client/run/animation/animation_asset.h"
#include "platform/core/ordered_map.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace client {

class TemplateAnimationInstanceBase : public platform::Component {
 public:
  // Items are at 0.
  int SortingOrder() const { return _sortingOrder; }
  // Gives it the item's scale, and its animators and particles the game's speed.
  void Initialize(const AnimatedEntity& from) const;
  virtual platform::Task<> Play(LeafCast cast) = 0;

  static void Describe(platform::Description<TemplateAnimationInstanceBase>& type);

 private:
  bool _scaleToSymbolScale = true;
  int _sortingOrder = 10;
};

class TemplateAnimation : public ILeafAnimation {
 public:
  static void Describe(platform::Description<TemplateAnimation>& type);

 protected:
  platform::Task<> PlayInternal(LeafCast cast) const override { return CreateInstance(cast).Play(cast); }
  TemplateAnimationInstanceBase& CreateInstance(const LeafCast& cast) const;

 private:
  using Original = platform::Template<TemplateAnimationInstanceBase>;

  Original _template;
  platform::OrderedMap<std::string, Original> _perSymbolOverrideTemplate;  // by the name of the symbol's file
  bool _stretchToParentRectTransform = false;
  bool _createInItemContainer = false;  // on the relics' panel
};

}  // namespace client
