// An asset with a unique id, which saves contain.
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

  // For the validation of all files: reports each asset without a unique id, and suggests a new one.
  static void CheckAll(platform::Problems& problems);
  static void Describe(platform::Description<IdentifiableAsset>& type);

 private:
  platform::Guid _id;
};

}  // namespace client
