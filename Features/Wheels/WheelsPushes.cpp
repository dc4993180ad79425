// The wheels' part of the connection.

#include "App/AtStart.h"
#include "App/Dialogs/DialogsManager.h"
#include "App/Screens/HUDManager.h"
#include "App/Server/GameRequests.h"
#include "App/Session/LoginPart.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Server/ServerPush.h"
#include "Features/Wheels/WheelsModel.h"

namespace Vostrel {
namespace {

using enum VSLNetworkEnum;

// Reads an answer; none when the server refused, in whatever form.
template <class Reply>
std::optional<Reply> ReadAnswer(const Json& message) {
  const auto* error = message.is_object() ? message.get_object().if_contains("error") : nullptr;
  // An error field that is null counts as no error.
  if (error && !error->is_null()) return std::nullopt;
  Reply reply;
  // A message that can't be read into the record is treated like a refusal.
  return FieldNameJson().ReadJson(message, reply) ? std::optional(std::move(reply)) : std::nullopt;
}

// A win record with a negative index counts as no prize.
bool HasPrize(const auto& win) { return win && win->index >= 0; }

// The model changes before a callback fires, so listeners find the new prize in winData, or none
// after a refusal.
void OnGotWheel(const Json& message) {
  if (const auto response = ReadAnswer<SpinWheelResponse>(message); response && HasPrize(response->spin_data)) {
    Wheels().UpdateWheelData(*response->spin_data);
    return Wheels().onSpinWheel.SafeInvoke();
  }
  // Without a prize there is nothing to turn for.
  if (Wheels().luckyWheelData) Wheels().luckyWheelData->winData.reset();
  Wheels().onSpinRefused.SafeInvoke();
}

// An answer without a prize clears the last golden win, so it can't be taken for the result of
// this spin. No callback fires here; the result is left in winData.
void OnGotGoldenWheelSpin(const Json& message) {
  const auto response = ReadAnswer<SpinGoldenWheelResponse>(message);
  if (response && HasPrize(response->golden_spin_results)) Wheels().UpdateGoldenWheelData(*response->golden_spin_results);
  else if (Wheels().GoldenWheelModel) Wheels().GoldenWheelModel->winData.reset();
}

// Whoever bought a golden spin finds its prize in the answer.
void OnVerifiedPurchase(const Json& message) {
  // Without this check the answer to any other purchase would clear the golden win.
  if (message.is_object() && message.get_object().contains("golden_spin_results")) OnGotGoldenWheelSpin(message);
}

void OnGotWheelData(const Json& message) {
  const auto response = ReadAnswer<WheelDataResponse>(message);
  // An answer without wheel_data leaves the present wheel alone instead of replacing it with a
  // record of defaults.
  if (!response || !message.get_object().contains("wheel_data")) return;
  Wheels().CreateLuckyWheelData(response->wheel_data);
  if (!DialogsManager::Instance()->IsAnyDialogShowing()) Hud().EnableUI(true);
  Wheels().OnCreatedWheelData.SafeInvoke();
}

void OnGotGoldenWheelData(const GoldenWheelResponse& response) {
  // This handler gets the record already read and looks at the error itself, as it logs the
  // message.
  if (!response.error) {
    Wheels().CreateGoldenWheelData(response);
    return Wheels().OnCreatedGoldenWheelData.SafeInvoke();
  }
  VSLLogger::Log("Error received on OnGotGoldenWheelData and it is " + response.error->message);
  Wheels().OnNoGoldenWheel.SafeInvoke();
}

// Worked out when the request is put together; until there is a lucky wheel the multiplier is 1.
Json SpinsMultiplier(const Boxed&) { return Wheels().luckyWheelData ? Wheels().luckyWheelData->currentSpinMultiplier : 1; }

const GameRequests requests{
    {GET_WHEEL, {"get_wheel_data", {{"country", Tell::Country}, {"rank", Tell::OwnRank}, {"level", Tell::OwnLevel}}}},
    {SPIN_WHEEL, {"get_spin_wheel", {{"spinsMultiplier", SpinsMultiplier}}}},
    {GET_GOLDEN_WHEEL_DATA, {"get_golden_wheel_data"}},
    {SPIN_GOLDEN_WHEEL, {"spin_golden_wheel"}},
};

// A golden prize can come by two ways, as the answer to a spin or inside that to a purchase, and
// both end in OnGotGoldenWheelSpin.
const ServerPushes pushes{
    {"gotWheel", Push<OnGotWheel>},
    {"gotWheelData", Push<OnGotWheelData>},
    {"get_golden_wheel_data", Push<OnGotGoldenWheelData>},
    {"spin_golden_wheel", Push<OnGotGoldenWheelSpin>},
    {"verify_purchase_v2", Push<OnVerifiedPurchase>},
};

// The login brings the wheel too, so the countdown can start without a GET_WHEEL.
// OnCreatedWheelData doesn't fire on this way.
const LoginPart<WheelData> part{"wheel_data", [](const WheelData& wheel) { Wheels().CreateLuckyWheelData(wheel); }};

// Asks for the instance at the start, so that the model can hear of logouts and reconnects before
// any wheel data has come.
const AtStart start{[] { WheelsModel::Instance(); }};

}  // namespace
}  // namespace Vostrel
