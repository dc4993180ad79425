#pragma once

#include "Core/Base/Vostrel.h"
#include "Core/Data/VSLJsonParsers.h"
#include "Engine/Data/Boxed.h"
#include "Engine/Data/Serializer.h"

// A request to the game server, which answers with an event of the same name. Most are asked in one line, see Ask in
// ServerCommunicationService.h.

namespace Vostrel {

struct VSLServerMessageError {
  enum Code : std::int32_t {
    BlankEventName = 400,
    TimedOut = 408,
    Disconnected = 409,
    NotReadable = 411,
    Offline = 502,
  };
  static constexpr const char* kTryAgain = "An error occurred. Please try again.";
  std::int32_t ErrorCode = 0;
  std::string Message;

  std::string ToString() const { return "Error code: " + std::to_string(ErrorCode) + ", message: " + Message; }
  // When no answer came, only the log names the request.
  VSLServerMessageError ForPlayer() const { return {ErrorCode, ErrorCode == Offline ? Message : kTryAgain}; }
};

inline constexpr double SERVER_COMMUNICATION_SERVICE_DEFAULT_TIMEOUT_TIME = 15;  // seconds

class VSLServerMessageBase {
 public:
  using FailureCallback = Callback<const VSLServerMessageError&>;

  VSLServerMessageBase(std::string eventName, FailureCallback onFail, const JsonSerializer& replyFormat)
      : EventName(std::move(eventName)), OnFail(std::move(onFail)), ReplyFormat(replyFormat) {}
  virtual ~VSLServerMessageBase() = default;

  std::string EventName;
  double Timeout = SERVER_COMMUNICATION_SERVICE_DEFAULT_TIMEOUT_TIME;  // if it is sent with one
  FailureCallback OnFail;
  const JsonSerializer& ReplyFormat;

  // Sets a member of the request. A blank name is ignored.
  void AddParameter(std::string_view name, const Boxed& value);
  const JsonObject& Parameters() const { return _parameters; }

  virtual void RunGotReply(const Json& answer) = 0;
  void Fail(const VSLServerMessageError& error) const;

 protected:
  // Reads a reply; false, with a report, when the JSON doesn't fit.
  static bool ReadReply(const Json& answer, const JsonSerializer& serializer, const ValueType& type, void* reply);

 private:
  JsonObject _parameters;
};

template <class T>
class VSLServerMessage : public VSLServerMessageBase {
 public:
  explicit VSLServerMessage(std::string eventName, Callback<const T&> onSuccess = {}, FailureCallback onFail = {},
                            const JsonSerializer& replyFormat = VSLJsonParsers::Default())
      : VSLServerMessageBase(std::move(eventName), std::move(onFail), replyFormat), OnSuccess(std::move(onSuccess)) {}

  Callback<const T&> OnSuccess;

  void RunGotReply(const Json& answer) override {
    T reply{};
    if (ReadReply(answer, ReplyFormat, ValueTypeOf<T>(), &reply)) OnSuccess(reply);
    else Fail({VSLServerMessageError::NotReadable, "Failed to parse server message"});
  }
};

// A message whose reply has wire names, and enumerations by name.
template <class T>
class NewtonSoftServerMessage : public VSLServerMessage<T> {
 public:
  explicit NewtonSoftServerMessage(std::string eventName, Callback<const T&> onSuccess = {},
                                   VSLServerMessageBase::FailureCallback onFail = {})
      : VSLServerMessage<T>(std::move(eventName), std::move(onSuccess), std::move(onFail), EnumNameJson()) {}
};

}  // namespace Vostrel
