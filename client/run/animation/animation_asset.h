// What items do on screen is authored: assets/animations/README.md. An asset is a list of parts, a part plays leaves on
// the item that acts or on its targets, and a leaf is one effect. All of it is constant, so it may play many times at
// once. A part or leaf that fails is reported, and never fails the spin.
#pragma once

#include <optional>
#include <span>
#include <vector>

#include "client/run/animation/animation_context.h"
#include "platform/async/task.h"
#include "platform/core/described.h"

namespace client {

// The item that acts, and its targets.
struct Cast {
  AnimatedEntity Root;
  std::vector<AnimatedEntity> Others;
  platform::Ref<AnimationContext> Context;
};

// The item that a leaf acts on, and the one that it turns to.
struct LeafCast {
  AnimatedEntity From;
  std::optional<AnimatedEntity> To;
  platform::Ref<AnimationContext> Context;
};

class IAnimationCondition : public platform::Object {
 public:
  virtual bool ShouldPlay(const Cast& cast) const = 0;
};

class IAnimationPlayer : public platform::Object {
 public:
  // Nothing, if it is muted or its condition says so.
  platform::Task<> Play(Cast cast) const;
  // Whether, as an asset's first part, it has anything to show for the event.
  virtual bool ShowsEvent(const AnimationContext&) const { return true; }

  static void Describe(platform::Description<IAnimationPlayer>& type);

 protected:
  virtual platform::Task<> PlayInternal(Cast cast) const = 0;

  platform::Ref<const IAnimationCondition> _condition;

 private:
  bool _muted = false;
};

class ILeafAnimation : public platform::Object {
 public:
  // Nothing, if it is muted or the item is gone.
  virtual platform::Task<> Play(LeafCast cast) const;

  static void Describe(platform::Description<ILeafAnimation>& type);

 protected:
  virtual platform::Task<> PlayInternal(LeafCast cast) const = 0;

 private:
  bool _muted = false;
};

// Leaves, one after the other or together. Several assets may share one that has a file of its own.
class AnimationLeafCollection : public ILeafAnimation {
 public:
  static void Describe(platform::Description<AnimationLeafCollection>& type);

 protected:
  platform::Task<> PlayInternal(LeafCast cast) const override;

 private:
  bool _parallel = false;
  float _parallelDelay = 0;  // after each start
  std::vector<platform::Ref<const ILeafAnimation>> _animations;
};

class AnimationAsset final : public IAnimationPlayer {
 public:
  // By its path in assets/animations/.
  static platform::Ref<const AnimationAsset> Load(std::string_view name);

  // Whether it is worth beginning, with all that surrounds it.
  bool ShouldPlayFor(const AnimationContext& context, std::span<const engine::InstanceId> targetInstanceIds) const;
  bool DisableGlobalAnimations() const { return _disableGlobalAnimations; }

  static void Describe(platform::Description<AnimationAsset>& type);

 private:
  platform::Task<> PlayInternal(Cast cast) const override;

  std::vector<platform::Ref<const IAnimationPlayer>> _parts;
  bool _disableGlobalAnimations = false;
};

void RegisterAnimationParts();

}  // namespace client
