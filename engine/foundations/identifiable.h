#pragma once

#include "platform/core/guid.h"

namespace engine {

// Something that content, runs and saves name by id. Two of them are the same thing when their ids are equal.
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
