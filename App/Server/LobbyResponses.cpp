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

void WheelData::SliceData::Describe(Description<SliceData>& d) {
  using T = SliceData;
  d.Fields<&T::type, &T::value>();
}

void WheelData::Describe(Description<WheelData>& d) {
  using T = WheelData;
  d.Fields<&T::spins, &T::enabled, &T::nextSpin, &T::timeout, &T::spinDuration, &T::spinsMultipliers,
           &T::slices>();
}

void WheelDataResponse::Describe(Description<WheelDataResponse>& d) {
  using T = WheelDataResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::wheel_data>();
}

void WheelWinData::Describe(Description<WheelWinData>& d) {
  using T = WheelWinData;
  d.Fields<&T::win, &T::extraSpins, &T::nextSpin, &T::index>();
}

void SpinWheelResponse::SpinData::Describe(Description<SpinData>& d) {
  using T = SpinData;
  d.Base<WheelWinData>();
  d.Fields<&T::isFirstDailySpin, &T::spinsMultipliers>();
}

void SpinWheelResponse::Describe(Description<SpinWheelResponse>& d) {
  using T = SpinWheelResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::spin_data>();
}

void GoldenWheelResponse::GoldenWheelData::Describe(Description<GoldenWheelData>& d) {
  using T = GoldenWheelData;
  d.Fields<&T::goldenMultiplier, &T::cashier, &T::slices>();
}

void GoldenWheelResponse::Describe(Description<GoldenWheelResponse>& d) {
  using T = GoldenWheelResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::wheel_data>();
}

void SpinGoldenWheelResponse::Describe(Description<SpinGoldenWheelResponse>& d) {
  using T = SpinGoldenWheelResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::golden_spin_results>();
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

void VaultResponse::Milestone::Describe(Description<Milestone>& d) {
  using T = Milestone;
  d.Fields<&T::rewards, &T::percentage>();
}

void VaultResponse::Describe(Description<VaultResponse>& d) {
  using T = VaultResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::is_active, &T::amount, &T::cap, &T::is_full, &T::cashier, &T::time_left, &T::meta,
           &T::milestones>();
}

void VaultTableProgressResponse::Describe(Description<VaultTableProgressResponse>& d) {
  using T = VaultTableProgressResponse;
  d.Base<VSLBaseResponse>();
  d.Fields<&T::gain>();
}

}  // namespace Vostrel
