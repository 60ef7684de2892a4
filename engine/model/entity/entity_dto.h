// Entities as the client sees them.
#pragma once

#include <optional>
#include <string>

#include "engine/model/entity/instance_id.h"
#include "platform/core/guid.h"
#include "platform/core/ref.h"

namespace engine {

class BaseEntity;

struct EntityMetadataReferencesDTO {
  platform::Guid EntityId;
  std::optional<platform::Guid> EntityBoosterId;
  bool IsUpgraded = false;
};

struct InGameEntityDTO : platform::Object {
  engine::InstanceId InstanceId;
  EntityMetadataReferencesDTO MetadataReferences;
  std::int32_t Counter = 0;
  bool IsInEffect = false;

  // Returns nothing if there is no entity.
  static platform::Ref<InGameEntityDTO> Create(platform::Ptr<const BaseEntity> toMap);

  std::string ToString() const override;

 protected:
  void Fill(const BaseEntity& toMap);
};

}  // namespace engine
