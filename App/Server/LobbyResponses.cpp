/*
 * Says field by field how the lobby and account replies of the header are read. The replies add
 * their fields to those of VSLBaseResponse, while the nested records, such as TableBundleData,
 * have no base and are described by themselves. A member that is missing from its list isn't part
 * of the description.
 */
#include "App/Server/LobbyResponses.h"

namespace Vostrel {

FIELDS(TablesDataResponse::TableBundleData, &T::bundle, &T::bundle_version)

FIELDS_OF(VSLBaseResponse, TablesDataResponse, &T::bundles)
FIELDS_OF(VSLBaseResponse, BalanceUpdatedResponse, &T::currencies)
FIELDS_OF(VSLBaseResponse, ChangeNameResponse, &T::success, &T::displayName)
FIELDS(ChangeCountryResponse::ChangeCountry, &T::country)
FIELDS_OF(VSLBaseResponse, ChangeCountryResponse, &T::change_country)
FIELDS_OF(VSLBaseResponse, PlayerAttributesChangedResponse, &T::key, &T::value)
FIELDS(MaintenanceResponse::MaintenanceData, &T::isOn, &T::message)
FIELDS_OF(VSLBaseResponse, MaintenanceResponse, &T::maintenance_data)

FIELDS_OF(VSLBaseResponse, ReboostResponse, &T::reboostAmount)
FIELDS_OF(VSLBaseResponse, ReboostAvailableResponse, &T::is_available)

}  // namespace Vostrel
