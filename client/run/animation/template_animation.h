// An effect that is a small scene. The leaf puts a copy of its template beside the item, and waits until the copy's
// Play ends. The copy removes itself, possibly later.
#pragma once

#include <string>

#include "client/run/animation/animation_asset.h"
#include "platform/core/ordered_map.h"
#include "platform/scene/component.h"
#include "platform/scene/template.h"

namespace client {

class TemplateAnimationInstanceBase : public platform::Component {
 public:
  // Decides what is drawn above what. Items have 0.
  int SortingOrder() const { return _sortingOrder; }
  // Scales the copy like the item, and lets its animators and particles run at the game's speed.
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
  bool _createInItemContainer = false;  // puts the copy on the panel of relics
};

}  // namespace client
