/*
 * Walks through the records inside an object and moves each Past member that is later than a limit
 * back to it.
 */
#include "engine/foundations/past.h"

#include "platform/core/description.h"
#include "platform/core/visit_records.h"

namespace engine {

namespace {

template <class Moment>
void Correct(const platform::Type& type, void* value, Moment startOfFuture) {
  Past<Moment>* past = nullptr;
  // Types are compared by the address of their description, so a plain DateTime member matches
  // neither check and keeps its value.
  if (&type == &platform::TypeOf<Past<Moment>>()) past = static_cast<Past<Moment>*>(value);
  if (&type == &platform::TypeOf<std::optional<Past<Moment>>>()) {
    auto& optional = *static_cast<std::optional<Past<Moment>>*>(value);
    // An empty optional stays empty.
    past = optional ? &*optional : nullptr;
  }
  if (past && *past > startOfFuture) *past = startOfFuture;
}

}  // namespace

void EndFutureOfPast(platform::Object& root, platform::DateTime startOfFuture) {
  platform::VisitRecords(root, [startOfFuture](std::span<const platform::ObjectView> path) {
    // The const_cast is allowed, because `root` is not constant.
    auto* const record = static_cast<std::byte*>(const_cast<void*>(path.back().Address));
    for (const platform::RecordType::Member& member : path.back().Record->Members()) {
      // A member's type fits at most one Moment, so at most one of these two calls changes it.
      Correct(member.Type(), record + member.Offset, startOfFuture);
      Correct(member.Type(), record + member.Offset, platform::DateTimeOffset(startOfFuture, {}));
    }
  });
}

}  // namespace engine
