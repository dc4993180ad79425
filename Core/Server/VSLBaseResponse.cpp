#include "Core/Server/VSLBaseResponse.h"

#include "Core/Base/VSLLogger.h"

namespace Vostrel {

std::string VSLBaseResponse::VSLErrorData::ToString() const {
  return Format("{0} - {1} - {2} - {3} - {4} - {5}", error, code, message, title, data, name);
}

bool VSLBaseResponse::IsError() const {
  if (!error || error->error.empty() || error->code == 0) return false;
  VSLLogger::Log("##### isError: " + error->error + " code: " + std::to_string(error->code));
  return true;
}

}  // namespace Vostrel
