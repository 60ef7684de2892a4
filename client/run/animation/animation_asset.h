// The animations of items are authored in files: assets/animations/README.md. An asset is a list of parts. A part plays
// leaves, each of which is one effect, on the acting item or on its targets. Assets never change, so one may play many
// times at once. A part or leaf that fails is reported, and the spin goes on.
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
  // Does nothing if the part is muted or its condition is false.
  platform::Task<> Play(Cast cast) const;
  // Whether an asset that begins with this part has anything to show for the event.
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
  // Does nothing if the leaf is muted or the item is gone.
  virtual platform::Task<> Play(LeafCast cast) const;

  static void Describe(platform::Description<ILeafAnimation>& type);

 protected:
  virtual platform::Task<> PlayInternal(LeafCast cast) const = 0;

 private:
  bool _muted = false;
};

// Plays leaves one after the other or together. A collection in a file of its own can be shared by several assets.
class AnimationLeafCollection : public ILeafAnimation {
 public:
  static void Describe(platform::Description<AnimationLeafCollection>& type);

 protected:
  platform::Task<> PlayInternal(LeafCast cast) const override;

 private:
  bool _parallel = false;
  float _parallelDelay = 0;  // seconds between two starts
  std::vector<platform::Ref<const ILeafAnimation>> _animations;
};

class AnimationAsset final : public IAnimationPlayer {
 public:
  // Takes the path in assets/animations/.
  static platform::Ref<const AnimationAsset> Load(std::string_view name);

  // False if the asset has nothing to show for the event. Then the board-wide animations around it aren't played
  // either.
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
