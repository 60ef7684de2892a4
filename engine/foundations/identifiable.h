#pragma once

#include "platform/core/guid.h"

namespace engine {

// Something that content, runs and saves refer to by id. Two objects with the same id are the same thing.
class IUniqueIdentifiable {
 public:
  platform::Guid Id;

  friend bool operator==(const IUniqueIdentifiable& left, const IUniqueIdentifiable& right) {
    return left.Id == right.Id;
  }

 protected:
  ~IUniqueIdentifiable() = default;
};

}  // namespace engine
