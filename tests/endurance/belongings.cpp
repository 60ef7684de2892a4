/*
 * Flattens stored values into a sorted map from path to text, so that the state before a restart
 * can be compared with the state after it, even by way of a file. A recursive walk follows the
 * type descriptions through optionals, references, lists, maps and records, and adds an entry for
 * each plain value it reaches. Record members that aren't saved, or whose path is on the list of
 * exceptions, are passed over on the way. The same walk serves single values and the whole store,
 * to which the counts of owed orders and vouchers are added.
 */
#include "tests/endurance/belongings.h"

#include <fmt/format.h>

#include <fstream>

#include "client/integration/engine_host/engine_host.h"
#include "client/integration/store/player_prefs_game_access.h"
#include "client/state/store/order_book.h"
#include "engine/model/player/player.h"
#include "engine/model/run/game.h"
#include "platform/container/scope.h"
#include "platform/core/description.h"

namespace endurance {

namespace {

using namespace platform;

// A path is left out if it ends with PathEnd. "player.Id" therefore spares an Id deeper in the
// player, while "RunId" applies at any depth and also to longer names with that ending.
struct LeftOut {
  std::string_view PathEnd;
  std::string_view Reason;
};

constexpr LeftOut NobodysBelongings[] = {
    {"player.Id", "is another's if a newcomer's first start is killed before anything was saved"},
    {"player.CreationTime", "is when that one came"},
    {"_incrementalSaveNumber", "counts requests, and a start makes some"},
    {"IndividualEquipments", "are what the shop offers, by the chance of an unfinished first start"},
    {"RunId", "is drawn anew for a run that begins after the restart"},
    {"LastActiveGameId", "is one of those"},
    {"_timePlayedPerGameMode", "runs on while the game does"},
    {"ServedGrants", "are names, and those of payments are drawn anew"},
};

bool IsLeftOut(std::string_view path) {
  return std::ranges::any_of(NobodysBelongings, [&](const LeftOut& one) { return path.ends_with(one.PathEnd); });
}

// This is for all types but lists, maps and records.
std::string TextOf(const Type& type, const void* value) {
  switch (type.Kind) {
    case TypeKind::Boolean:
      return *static_cast<const bool*>(value) ? "true" : "false";
    case TypeKind::Enumeration:
      return fmt::to_string(*static_cast<const std::int32_t*>(value));
    case TypeKind::Integer: {
      // The copy fills only as many bytes as the type has, so the rest must be zero beforehand. On
      // a little-endian machine, a one-byte -1 becomes "255", the same on both sides of a
      // comparison.
      std::int64_t number = 0;
      std::memcpy(&number, value, type.Size);  // the sign doesn't matter to a comparison
      return fmt::to_string(number);
    }
    case TypeKind::Real:
      return type.Size == sizeof(float) ? fmt::to_string(*static_cast<const float*>(value))
                                        : fmt::to_string(*static_cast<const double*>(value));
    case TypeKind::Text:
      return *static_cast<const std::string*>(value);
    // All remaining kinds must be coded types, because the cast doesn't check it. They write their
    // text into the buffer and return its length.
    default: {
      std::array<char, CodedType::MaxLength> text;
      const std::string_view whole(text.data(), static_cast<const CodedType&>(type).Write(value, text.data()));
      // Dates are compared only to the hour, because after a restart everything happens some seconds later.
      const std::string_view hour = "2027-01-02T10";
      // A text counts as a date if its first T is at index 10: "2027-01-02T10:15:30" becomes
      // "2027-01-02T10". Others stay whole.
      return std::string(whole.find('T') == hour.find('T') ? whole.substr(0, hour.size()) : whole);
    }
  }
}

class Inventory {
 public:
  void List(const std::string& path, const Type& type, const void* value) {
    switch (type.Kind) {
      case TypeKind::Any:
        return ListAny(path, *static_cast<const Value*>(value));
      case TypeKind::Optional: {
        const auto& optional = static_cast<const OptionalType&>(type);
        // An empty optional leaves no entry. If it had a value before, Difference finds the path
        // missing and tells of "nothing".
        if (const void* const element = optional.Get(value)) List(path, optional.Element(), element);
        return;
      }
      case TypeKind::Reference: {
        const auto& reference = static_cast<const ReferenceType&>(type);
        if (!reference.IsAbsent(value)) ListObject(path, reference.View(value));
        return;
      }
      case TypeKind::List: {
        const auto& list = static_cast<const ListType&>(type);
        // Elements of a set are named by their own text instead of their position, so another
        // order gives the same paths. The comparison of addresses relies on TypeOf returning the
        // same object each time.
        const bool isSet = &type == &TypeOf<OrderedSet<Guid>>();  // a start may put it in another order
        int index = 0;
        return list.ForEach(value, [&](const void* element) {
          const std::string place = isSet ? TextOf(list.Element(), element) : fmt::to_string(index++);
          List(fmt::format("{}[{}]", path, place), list.Element(), element);
        });
      }
      case TypeKind::Map: {
        const auto& map = static_cast<const MapType&>(type);
        return map.ForEach(value, [&](const void* key, const void* element) {
          List(fmt::format("{}[{}]", path, TextOf(map.Key(), key)), map.Value(), element);
        });
      }
      case TypeKind::Record:
        return ListMembers(path, static_cast<const RecordType&>(type), value);
      default:
        // Only here does a plain value end the recursion.
        Found[path] = TextOf(type, value);
    }
  }

  Belongings Found;

 private:
  void ListAny(const std::string& path, const Value& value) {
    // The type held is known only at run time, so the visit finds its description and hands the
    // value back to List. An empty value leaves no entry.
    std::visit(
        [&]<class T>(const T& held) {
          if constexpr (!std::is_same_v<T, std::monostate>) List(path, TypeOf<T>(), &held);
        },
        value);
  }

  // The object's type is listed too, because two states in which a run waits may differ in nothing else.
  void ListObject(const std::string& path, const ObjectView& object) {
    Found[path] = object.Record->FullName();
    ListMembers(path, *object.Record, object.Address);
  }

  void ListMembers(const std::string& path, const RecordType& record, const void* address) {
    for (const RecordType::Member& member : record.Members()) {
      // A restart can't bring back what was never saved.
      if (!member.IsSaved) continue;
      const std::string its = fmt::format("{}.{}", path, member.Name);
      // The offset is valid only if the address is that of an object of exactly this record type.
      const void* const value = static_cast<const std::byte*>(address) + member.Offset;
      if (!IsLeftOut(its)) {
        List(its, member.Type(), value);
      } else if (member.Type().Kind == TypeKind::Optional) {
        // The content of such an optional may change, but whether there is one still counts.
        Found[its] = static_cast<const OptionalType&>(member.Type()).Get(value) ? "something" : "nothing";
      }
    }
  }
};

}  // namespace

Belongings ListAll(const Type& type, const void* value) {
  Inventory inventory;
  inventory.List("", type, value);
  // A member of a local variable isn't moved by a plain return, so the map would be copied.
  return std::move(inventory.Found);
}

Belongings BelongingsIn(Scope& services) {
  client::PlayerPrefsGameAccess& store = services.Get<client::EngineHost>().Store();
  Inventory inventory;
  inventory.List("player", TypeOf<engine::Player>(), store.GetPlayerState().Get());
  for (const auto& run : store.GetAllGames()) {
    // Runs are told apart by their hero and not by their position, so the store may return them in
    // any order.
    inventory.List("run of " + ToString(run->InGameHeroType), TypeOf<engine::Game>(), run.Get());
  }
  // Purchases and rewards that the player is still owed.
  auto& orders = services.Get<client::OrderBook>();
  inventory.Found["orders owed"] = fmt::to_string(orders.Owed().size());
  // Kinds without vouchers are listed with 0, so the entries are the same set each time.
  for (const auto& [kind, name] : NamedValues<client::Voucher::Kind>())
    inventory.Found[fmt::format("vouchers of {}", name)] = fmt::to_string(orders.Vouchers(kind).size());
  return std::move(inventory.Found);
}

std::string Difference(const Belongings& expected, const Belongings& found) {
  std::string lines;
  const auto tell = [&lines](const std::string& path, const std::string& before, const std::string& now) {
    lines += fmt::format("{}: {} instead of {}\n", path, now, before);
  };
  // The first loop finds what changed or vanished, the second only what is new, so no path is told
  // twice. From {a: 1, b: 2} to {a: 3, c: 4}, the lines are "a: 3 instead of 1", "b: nothing
  // instead of 2" and "c: 4 instead of nothing".
  for (const auto& [path, value] : expected) {
    const auto its = found.find(path);
    if (its == found.end() || its->second != value) tell(path, value, its == found.end() ? "nothing" : its->second);
  }
  for (const auto& [path, value] : found) {
    if (!expected.contains(path)) tell(path, "nothing", value);
  }
  return lines;
}

// A name must not contain a tab, nor a value a line break, because ReadBelongings splits there.
void Write(const Belongings& belongings, const std::string& path) {
  std::ofstream file(path);
  for (const auto& [name, value] : belongings) file << name << '\t' << value << '\n';
}

Belongings ReadBelongings(const std::string& path) {
  std::ifstream file(path);
  Belongings belongings;
  // The name ends at the first tab, so a value may contain more of them. A file that can't be
  // opened gives empty belongings.
  for (std::string name, value; std::getline(file, name, '\t') && std::getline(file, value);) belongings[name] = value;
  return belongings;
}

}  // namespace endurance
