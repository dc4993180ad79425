/*
 * Lists the fields of the server's wheel answers for the engine's Description. FIELDS_OF also
 * names the base struct, so a spin's data brings the common win fields along; the client's own
 * wheel models have no list here.
 */
#include "Features/Wheels/WheelRecords.h"

namespace Vostrel {

FIELDS(WheelData::SliceData, &T::type, &T::value)
FIELDS(WheelData, &T::spins, &T::enabled, &T::nextSpin, &T::timeout, &T::spinDuration, &T::spinsMultipliers, &T::slices)
FIELDS_OF(VSLBaseResponse, WheelDataResponse, &T::wheel_data)
FIELDS(WheelWinData, &T::win, &T::extraSpins, &T::nextSpin, &T::index)
FIELDS_OF(WheelWinData, SpinWheelResponse::SpinData, &T::isFirstDailySpin, &T::spinsMultipliers)
FIELDS_OF(VSLBaseResponse, SpinWheelResponse, &T::spin_data)
FIELDS(GoldenWheelResponse::GoldenWheelData, &T::goldenMultiplier, &T::cashier, &T::slices)
FIELDS_OF(VSLBaseResponse, GoldenWheelResponse, &T::wheel_data)
FIELDS_OF(VSLBaseResponse, SpinGoldenWheelResponse, &T::golden_spin_results)

}  // namespace Vostrel
