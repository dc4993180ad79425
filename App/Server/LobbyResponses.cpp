#include "App/Server/LobbyResponses.h"

namespace Vostrel {

void LobbyResponse::TableData::Describe(Description<TableData>& d) {
  using T = TableData;
  d.Fields<&T::tableId, &T::tablename, &T::tabletype, &T::bb, &T::sb, &T::level, &T::tablelow,
           &T::tablelimit>();
}

void LobbyResponse::Describe(Description<LobbyResponse>& d) {
  using T = LobbyResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::response>();
}

void UpdateActiveTablesResponse::Describe(Description<UpdateActiveTablesResponse>& d) {
  using T = UpdateActiveTablesResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::tableIds, &T::visibleTableIds, &T::recommended_table, &T::tables_config_id>();
}

void TablesDataResponse::Describe(Description<TablesDataResponse>& d) {
  using T = TablesDataResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::bundles>();
}

void BalanceUpdatedResponse::Describe(Description<BalanceUpdatedResponse>& d) {
  using T = BalanceUpdatedResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::currencies>();
}

void ChangeNameResponse::Describe(Description<ChangeNameResponse>& d) {
  using T = ChangeNameResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::success, &T::displayName>();
}

void ChangeCountryResponse::ChangeCountry::Describe(Description<ChangeCountry>& d) {
  using T = ChangeCountry;
  d.Fields<&T::country>();
}

void ChangeCountryResponse::Describe(Description<ChangeCountryResponse>& d) {
  using T = ChangeCountryResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::change_country>();
}

void PlayerAttributesChangedResponse::Describe(Description<PlayerAttributesChangedResponse>& d) {
  using T = PlayerAttributesChangedResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::key, &T::value>();
}

void MaintenanceResponse::MaintenanceData::Describe(Description<MaintenanceData>& d) {
  using T = MaintenanceData;
  d.Fields<&T::isOn, &T::message>();
}

void MaintenanceResponse::Describe(Description<MaintenanceResponse>& d) {
  using T = MaintenanceResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::maintenance_data>();
}

void UpdateDeviceTokenResponse::Describe(Description<UpdateDeviceTokenResponse>& d) {
  d.Base<VSLBaseResponse>();
}

void UpdateVideoIdResponse::VideoUpdate::Describe(Description<VideoUpdate>& d) {
  using T = VideoUpdate;
  d.Fields<&T::success>();
}

void UpdateVideoIdResponse::Describe(Description<UpdateVideoIdResponse>& d) {
  using T = UpdateVideoIdResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::vid_update>();
}

void FacebookLinkResponse::LinkData::Describe(Description<LinkData>& d) {
  using T = LinkData;
  d.Fields<&T::facebookBonus, &T::success>();
}

void FacebookLinkResponse::Describe(Description<FacebookLinkResponse>& d) {
  using T = FacebookLinkResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::link_data>();
}

void SMSVerificationResponse::Verification::Describe(Description<Verification>& d) {
  using T = Verification;
  d.Fields<&T::success, &T::isVerified, &T::type>();
}

void SMSVerificationResponse::Describe(Description<SMSVerificationResponse>& d) {
  using T = SMSVerificationResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::sms_verification>();
}

void ReboostResponse::Describe(Description<ReboostResponse>& d) {
  using T = ReboostResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::reboostAmount>();
}

void ReboostAvailableResponse::Describe(Description<ReboostAvailableResponse>& d) {
  using T = ReboostAvailableResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::is_available>();
}

}  // namespace Vostrel
