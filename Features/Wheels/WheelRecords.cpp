#include "Features/Wheels/WheelRecords.h"

namespace Vostrel {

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

}  // namespace Vostrel
