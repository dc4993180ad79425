/*
 * Fills in a request's parameters and handles the end of its exchange: a reply is read into the
 * caller's typed object, while a failure is logged first and then passed to OnFail.
 */
#include "Core/Server/VSLServerMessage.h"

#include "Core/Base/DRKException.h"
#include "Core/Base/VSLLogger.h"

namespace Vostrel {

void VSLServerMessageBase::AddParameter(std::string_view name, const Boxed& value) {
  // Trimming serves only the blank test; the key keeps the name's spaces.
  if (!Trimmed(name).empty()) _parameters[name] = JsonSerializer().Write(value);
}

void VSLServerMessageBase::Fail(const VSLServerMessageError& error) const {
  // A lost connection is only logged, not reported as a fault.
  if (error.ErrorCode == VSLServerMessageError::Disconnected) VSLLogger::Log(error.ToString());
  else VSLLogger::LogException(DRKException(error.ToString()));
  OnFail(error);
}

bool VSLServerMessageBase::ReadReply(const Json& answer, const JsonSerializer& serializer, const ValueType& type, void* reply) {
  bool isRead = false;
  // isRead starts as false, so a read that breaks off counts as failed.
  Guarded([&] { isRead = serializer.ReadJson(answer, type, reply); });
  return isRead;
}

}  // namespace Vostrel
