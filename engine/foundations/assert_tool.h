// Records of content and configuration check themselves: AssertSetupValidity reports the first error through the
// assertion tool, which throws an AssertException. `source` is the top-level record that is being checked. It is passed
// on unchanged, so that a failure names something that an author can find.
#pragma once

#include <concepts>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>

#include "engine/foundations/game_container.h"
#include "platform/core/guid.h"
#include "platform/core/ref.h"

namespace engine {

class IAssertTool;
class IEntityMetadata;

class IGameIntegrityTestable {
 public:
  virtual ~IGameIntegrityTestable() = default;
  virtual void AssertSetupValidity(IAssertTool& assert, IGameContainer& container,
                                   platform::Ptr<const platform::Object> source) const = 0;
};

class IAssertTool {
 public:
  using Context = platform::Ptr<const platform::Object>;

  virtual ~IAssertTool() = default;

  // Runs the record's own checks. If the record is absent, the check fails unless `allowNulls` is set.
  virtual void AssertIntegrity(platform::Ptr<const IGameIntegrityTestable> toAssert, Context context,
                               bool allowNulls) = 0;

  // Checks every record of a list. The list may contain references or values.
  template <class List>
    requires(!std::derived_from<List, IGameIntegrityTestable> && requires(const List& list) { list.begin(); })
  void AssertIntegrity(const List& toAssert, Context context, bool allowNulls) {
    for (const auto& record : toAssert) {
      AssertIntegrity(platform::Ptr<const IGameIntegrityTestable>(record), context, allowNulls);
    }
  }

  void IsTrue(bool toAssert, std::string_view message, Context context) {
    if (!toAssert) Fail(message, context);
  }
  void IsFalse(bool toAssert, std::string_view message, Context context) { IsTrue(!toAssert, message, context); }

  // `toAssert` can be any reference, pointer or optional value.
  template <class T>
  void IsNull(const T& toAssert, std::string_view message, Context context) {
    IsTrue(!toAssert, message, context);
  }
  template <class T>
  void IsNotNull(const T& toAssert, std::string_view message, Context context) {
    IsTrue(static_cast<bool>(toAssert), message, context);
  }

  // An empty collection counts as null.
  template <class T>
  void IsNullOrEmpty(const T& collection, std::string_view message, Context context) {
    IsTrue(collection.begin() == collection.end(), message, context);
  }
  template <class T>
  void IsNotNullOrEmpty(const T& collection, std::string_view message, Context context) {
    if (collection.begin() == collection.end()) ThrowIntegrityError(message, context);
  }

  // A symbol must have the component both with and without its upgrade. Derived components count too.
  template <class T>
  void HasComponent(platform::Ptr<const IEntityMetadata> metadata, Context context) {
    HasComponent(typeid(T), metadata, context);
  }

  virtual void ValidateEntityId(const platform::Guid& id, std::string_view message, Context context) = 0;

  // Adds the context to the message: "(context): message".
  virtual void ThrowIntegrityError(std::string_view message, Context context) = 0;

 protected:
  // Reports a failed check, with the message unchanged.
  virtual void Fail(std::string_view message, Context context) = 0;
  virtual void HasComponent(const std::type_info& component, platform::Ptr<const IEntityMetadata> metadata,
                            Context context) = 0;
};

// One violated rule of a record.
struct ValidationFailure {
  std::string PropertyName;
  std::string ErrorMessage;
};

// For records whose rules are all checked together. Reports all violated rules in one failure of `propertyName`.
void ValidateAndThrowAsAssertionException(std::span<const ValidationFailure> failures, IAssertTool& assertTool,
                                          std::string_view propertyName);

}  // namespace engine
