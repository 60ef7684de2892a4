// Content and configuration records check themselves: AssertSetupValidity reports the first thing that is wrong through
// the assertion tool, which throws an AssertException. `source` is the top-level record being checked; it is passed
// down unchanged, so that a failure names what an author can look up.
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

  // Lets the record check itself. An absent one fails unless `allowNulls`.
  virtual void AssertIntegrity(platform::Ptr<const IGameIntegrityTestable> toAssert, Context context,
                               bool allowNulls) = 0;

  // Every record of a list, held by reference or by value.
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

  // `toAssert` is any reference, pointer or optional value.
  template <class T>
  void IsNull(const T& toAssert, std::string_view message, Context context) {
    IsTrue(!toAssert, message, context);
  }
  template <class T>
  void IsNotNull(const T& toAssert, std::string_view message, Context context) {
    IsTrue(static_cast<bool>(toAssert), message, context);
  }

  // Empty collections count as absent ones.
  template <class T>
  void IsNullOrEmpty(const T& collection, std::string_view message, Context context) {
    IsTrue(collection.begin() == collection.end(), message, context);
  }
  template <class T>
  void IsNotNullOrEmpty(const T& collection, std::string_view message, Context context) {
    if (collection.begin() == collection.end()) ThrowIntegrityError(message, context);
  }

  // A symbol needs the component both as it is and upgraded. Derived components count.
  template <class T>
  void HasComponent(platform::Ptr<const IEntityMetadata> metadata, Context context) {
    HasComponent(typeid(T), metadata, context);
  }

  virtual void ValidateEntityId(const platform::Guid& id, std::string_view message, Context context) = 0;

  // Puts the context in front of the message: "(context): message".
  virtual void ThrowIntegrityError(std::string_view message, Context context) = 0;

 protected:
  // A failed check with its message as it stands.
  virtual void Fail(std::string_view message, Context context) = 0;
  virtual void HasComponent(const std::type_info& component, platform::Ptr<const IEntityMetadata> metadata,
                            Context context) = 0;
};

// One broken rule of a validated record.
struct ValidationFailure {
  std::string PropertyName;
  std::string ErrorMessage;
};

// For records whose rules are checked all together: reports every broken one in a single failure of `propertyName`.
void ValidateAndThrowAsAssertionException(std::span<const ValidationFailure> failures, IAssertTool& assertTool,
                                          std::string_view propertyName);

}  // namespace engine
