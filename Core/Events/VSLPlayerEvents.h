/*
 * Events about the player's session, profile, level and balances, which only carry data to the
 * listeners.
 */
#pragma once

#include <memory>
#include <vector>

#include "Core/Events/IVSLEventsService.h"

namespace Vostrel {

struct FeatureToggleData;
struct VSLProfileData;
// The fixed underlying type lets the event below hold the currency by value without its
// enumerators; it must match the full definition.
enum class VSLCurrency : std::int32_t;

struct VSLOnUserLoggedInEvent : IVSLEvent {
  using Toggles = std::vector<std::shared_ptr<FeatureToggleData>>;

  VSLOnUserLoggedInEvent(std::string userCid, Toggles features) : UserCID(std::move(userCid)), Features(std::move(features)) {}
  std::string UserCID;
  // The toggles are shared and not const, so a change made by one listener is seen by all holders.
  Toggles Features;
};

struct VSLOnUserLogOutEvent : IVSLEvent {};

struct VSLOnGotProfileEvent : IVSLEvent {
  explicit VSLOnGotProfileEvent(std::shared_ptr<VSLProfileData> profileData) : ProfileData(std::move(profileData)) {}
  std::shared_ptr<VSLProfileData> ProfileData;
};

struct VSLOnLevelUpEvent : IVSLEvent {
  explicit VSLOnLevelUpEvent(std::int64_t newLevel) : NewLevel(newLevel) {}
  std::int64_t NewLevel;
};

struct VSLOnCurrencyChangeEvent : IVSLEvent {
  VSLOnCurrencyChangeEvent(VSLCurrency currencyType, std::int64_t amount) : CurrencyType(currencyType), Amount(amount) {}
  VSLCurrency CurrencyType;
  std::int64_t Amount;  // the new balance
};

}  // namespace Vostrel
