#pragma once

#include "Core/Data/VSLEnabledBase.h"
#include "Engine/Data/Preferences.h"

namespace Vostrel {

// Fields by name, for numbered ones such as "p3".
namespace ReflectionExtensions {

template <class V, class T>
V& Member(T& record, std::string_view name) {
  void* start = &record;
  const auto* field = TypeOf<T>().FindField(name, start);
  if (!field) throw std::invalid_argument("memberName");
  if (field->type->type != typeid(V)) throw std::bad_cast();
  return *static_cast<V*>(field->In(start));
}

template <class V, class T>
const V& GetMemberValue(const T& record, std::string_view name) {
  return Member<V>(const_cast<T&>(record), name);
}
// Sets a field and returns its previous value.
template <class V, class T>
V SetMemberValue(T& record, std::string_view name, V value) {
  return std::exchange(Member<V>(record, name), std::move(value));
}

}  // namespace ReflectionExtensions

namespace VSLGeneralUtils {

// Switches a feature off for which the server answered that it is disabled; the caller then ignores the answer.
bool TryToggleFeature(const VSLEnabledBase& data, const std::string& featureToggleType);

// Whether the first offer of a set of the store's cashiers gives anything.
template <class CashierSet>
bool CashierSetContainsCurrency(const CashierSet& set) {
  return !set.cashiers.empty() && !set.cashiers[0].offers.empty() && !set.cashiers[0].offers[0].currencies.empty();
}

}  // namespace VSLGeneralUtils

namespace SocketHealper {

// What the event of a socket packet has as "response", as JSON; a list comes in an object with that member.
std::string GetResponseJsonString(std::string_view packet);

}  // namespace SocketHealper

namespace PrefsStoreExt {

inline bool GetBool(std::string_view key, bool missing) { return Preferences::GetInt(key, missing) != 0; }
inline void SetBool(std::string_view key, bool value) { Preferences::SetInt(key, value); }

}  // namespace PrefsStoreExt

}  // namespace Vostrel
