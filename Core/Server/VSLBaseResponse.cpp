/*
 * Maps the members of server answers to record fields and decides whether an answer reports an
 * error.
 */
#include "Core/Server/VSLBaseResponse.h"

#include "Core/Base/VSLLogger.h"
#include "Core/Server/IVSLHttpService.h"

namespace Vostrel {

FIELDS(VSLBaseResponse::VSLErrorData, &T::code, &T::error, &T::message, &T::title, &T::data, &T::name)

FIELDS(VSLBaseResponse, &T::error, &T::message, &T::server_ts, &T::client_request_ts)

FIELDS_OF(VSLBaseResponse, VSLProfileResponse, &T::profile_data)

FIELDS_OF(VSLBaseResponse, VSLFreePurchaseResponse, &T::claimed_rewards)

void VSLErrorData::Describe(Description<VSLErrorData>& d) {
  using T = VSLErrorData;
  // Unlike the nested VSLErrorData above, whose fields are named as in the JSON, this one needs
  // its wire names spelled out.
  d.Wire<&T::Code>("code").Wire<&T::Error>("error").Wire<&T::Message>("message");
  d.Wire<&T::Title>("title").Wire<&T::Data>("data").Wire<&T::Name>("name");
}

void VSLHttpResponseBody::Describe(Description<VSLHttpResponseBody>& d) {
  using T = VSLHttpResponseBody;
  d.Wire<&T::ErrorData>("error_data").Wire<&T::UserID>("cid").Wire<&T::Enabled>("enabled");
}

std::string VSLBaseResponse::VSLErrorData::ToString() const {
  return Format("{0} - {1} - {2} - {3} - {4} - {5}", error, code, message, title, data, name);
}

bool VSLBaseResponse::IsError() const {
  // An error needs both a text and a code other than 0. Code 7 with an empty text, or a text with
  // code 0, counts as success, and a message alone isn't looked at.
  if (!error || error->error.empty() || error->code == 0) return false;
  VSLLogger::Log("##### isError: " + error->error + " code: " + std::to_string(error->code));
  return true;
}

}  // namespace Vostrel
