#include "App/Server/LobbyResponses.h"

namespace Vostrel {

FIELDS(TablesDataResponse::TableBundleData, &T::bundle, &T::bundle_version)

FIELDS(LobbyResponse::TableData, &T::tableId, &T::tablename, &T::tabletype, &T::bb, &T::sb, &T::level, &T::tablelow,
       &T::tablelimit)
FIELDS_OF(VSLBaseResponse, LobbyResponse, &T::response)
FIELDS_OF(VSLBaseResponse, UpdateActiveTablesResponse, &T::tableIds, &T::visibleTableIds, &T::recommended_table,
          &T::tables_config_id)
FIELDS_OF(VSLBaseResponse, TablesDataResponse, &T::bundles)
FIELDS_OF(VSLBaseResponse, BalanceUpdatedResponse, &T::currencies)
FIELDS_OF(VSLBaseResponse, ChangeNameResponse, &T::success, &T::displayName)
FIELDS(ChangeCountryResponse::ChangeCountry, &T::country)
FIELDS_OF(VSLBaseResponse, ChangeCountryResponse, &T::change_country)
FIELDS_OF(VSLBaseResponse, PlayerAttributesChangedResponse, &T::key, &T::value)
FIELDS(MaintenanceResponse::MaintenanceData, &T::isOn, &T::message)
FIELDS_OF(VSLBaseResponse, MaintenanceResponse, &T::maintenance_data)

void UpdateDeviceTokenResponse::Describe(Description<UpdateDeviceTokenResponse>& d) {
  d.Base<VSLBaseResponse>();
}

FIELDS(UpdateVideoIdResponse::VideoUpdate, &T::success)
FIELDS_OF(VSLBaseResponse, UpdateVideoIdResponse, &T::vid_update)
FIELDS(FacebookLinkResponse::LinkData, &T::facebookBonus, &T::success)
FIELDS_OF(VSLBaseResponse, FacebookLinkResponse, &T::link_data)
FIELDS(SMSVerificationResponse::Verification, &T::success, &T::isVerified, &T::type)
FIELDS_OF(VSLBaseResponse, SMSVerificationResponse, &T::sms_verification)
FIELDS_OF(VSLBaseResponse, ReboostResponse, &T::reboostAmount)
FIELDS_OF(VSLBaseResponse, ReboostAvailableResponse, &T::is_available)

}  // namespace Vostrel
