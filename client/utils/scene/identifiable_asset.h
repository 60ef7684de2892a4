// An asset that saves refer to by an id, which must be its own.
#pragma once

#include "client/utils/extensions/assert_extensions.h"
#include "platform/core/described.h"
#include "platform/core/guid.h"
#include "platform/core/object.h"

namespace platform {
class Problems;
}

namespace client {

class IdentifiableAsset : public platform::Object, public IIntegrityTestable {
 public:
  platform::Guid Id() const { return _id; }

  // Throws if another loaded asset has the same id.
  void AssertSetupValidity() const override;

  // For the validation of all files: names each asset without an id of its own, and offers it a new one.
  static void CheckAll(platform::Problems& problems);
  static void Describe(platform::Description<IdentifiableAsset>& type);

 private:
  platform::Guid _id;
};

}  // namespace client
