// The wheels' part of the connection.

#include "App/AtStart.h"
#include "App/Screens/HUDManager.h"
#include "App/Server/GameRequests.h"
#include "App/Session/LoginPart.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Server/ServerPush.h"
#include "Features/Wheels/WheelsModel.h"

namespace Vostrel {
namespace {

using enum VSLNetworkEnum;

// None when the server refused, in whatever form.
template <class Reply>
std::optional<Reply> ReadSpin(const Json& message) {
  const auto* error = message.is_object() ? message.get_object().if_contains("error") : nullptr;
  if (error && !error->is_null()) return std::nullopt;
  Reply reply;
  return FieldNameJson().ReadJson(message, reply) ? std::optional(std::move(reply)) : std::nullopt;
}

// Without a prize there is nothing to turn for.
void LeaveWheel(const std::shared_ptr<WheelModelBase>& wheel) {
  if (wheel) wheel->winData.reset();
  Hud().ShowScreen(VSLScreensEnum::LOBBY);
}

void OnGotWheel(const Json& message) {
  const auto response = ReadSpin<SpinWheelResponse>(message);
  if (!response) return LeaveWheel(Wheels().luckyWheelData);
  Wheels().UpdateWheelData(*response);
  Wheels().onSpinWheel.SafeInvoke();
}

void OnGotGoldenWheelSpin(const Json& message) {
  const auto response = ReadSpin<SpinGoldenWheelResponse>(message);
  if (!response) return LeaveWheel(Wheels().GoldenWheelModel);
  Wheels().UpdateGoldenWheelData(response->golden_spin_results);
  Wheels().onSpinWheel.SafeInvoke();
}

// Whoever bought a golden spin finds its prize in the answer.
void OnVerifiedPurchase(const SpinGoldenWheelResponse& response) {
  if (response.golden_spin_results.win > 0) Wheels().UpdateGoldenWheelData(response.golden_spin_results);
}

void OnGotWheelData(const WheelDataResponse& response) {
  Wheels().CreateLuckyWheelData(response.wheel_data);
  Hud().EnableUI(true);
  Wheels().OnCreatedWheelData.SafeInvoke();
}

void OnGotGoldenWheelData(const GoldenWheelResponse& response) {
  if (!response.error) return Wheels().CreateGoldenWheelData(response);
  VSLLogger::Log("Error received on OnGotGoldenWheelData and it is " + response.error->message);
}

Json SpinsMultiplier(const Boxed&) {
  return Wheels().luckyWheelData ? Wheels().luckyWheelData->currentSpinMultiplier : 1;
}

const GameRequests requests{
    {GET_WHEEL, {"get_wheel_data", {{"country", Tell::Country}, {"rank", Tell::OwnRank}, {"level", Tell::OwnLevel}}}},
    {SPIN_WHEEL, {"get_spin_wheel", {{"spinsMultiplier", SpinsMultiplier}}}},
    {GET_GOLDEN_WHEEL_DATA, {"get_golden_wheel_data"}},
    {SPIN_GOLDEN_WHEEL, {"spin_golden_wheel"}},
};

const ServerPushes pushes{
    {"gotWheel", Push<OnGotWheel>},
    {"gotWheelData", Push<OnGotWheelData>},
    {"get_golden_wheel_data", Push<OnGotGoldenWheelData>},
    {"spin_golden_wheel", Push<OnGotGoldenWheelSpin>},
    {"verify_purchase_v2", Push<OnVerifiedPurchase>},
};

const LoginPart<WheelData> part{"wheel_data", [](const WheelData& wheel) { Wheels().CreateLuckyWheelData(wheel); }};

const AtStart start{[] { WheelsModel::Instance(); }};

}  // namespace
}  // namespace Vostrel
