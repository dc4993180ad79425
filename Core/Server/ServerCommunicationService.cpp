/*
 * Matches messages sent to the game server with the answers that come back under the same event
 * name. SendMessage files a sent message in _currentMessages, and an answer, a time-out or a
 * disconnect takes it out again through Take. Since messages leave the map before their callbacks
 * run, each is finished only once, and a callback may send the same event again without getting
 * the old answer.
 */
#include "Core/Server/ServerCommunicationService.h"

#include "Core/Base/DRKException.h"
#include "Core/Base/VSLLogger.h"
#include "Core/Server/IVSLMessageSender.h"
#include "Core/Server/VSLSocketIOHandler.h"

namespace Vostrel {
namespace {

// The time stamp of the request that this answer belongs to. An answer without one is for all waiting requests.
std::int64_t TimeOfRequest(const Json& answer) {
  const auto* members = answer.if_object();
  const auto* time = members ? members->if_contains("client_request_ts") : nullptr;
  boost::system::error_code notWhole;
  const auto told = time ? time->to_number<std::int64_t>(notWhole) : 0;
  // The largest value makes Take return every message. A stamp that is missing, not a whole
  // number, zero or negative ends up here.
  return told > 0 ? told : std::numeric_limits<std::int64_t>::max();
}

}  // namespace

void ServerCommunicationService::Init() {
  World::SurviveScenes(GetNode());
  const auto handler = VSLSocketIOHandler::Instance();
  if (!handler) return VSLLogger::LogError("There is no connection to send messages through");
  handler->OnGotReply.Add(this, &ServerCommunicationService::OnReply);
  handler->On("disconnect", this, &ServerCommunicationService::FailWaiting);
}

void ServerCommunicationService::SendMessage(std::shared_ptr<VSLServerMessageBase> message, bool runTimeout) {
  if (!message) {
    return VSLLogger::LogException(DRKException("#ServerCommunicationService# Received message object was null!"));
  }
  const std::string name = message->EventName;
  if (Trimmed(name).empty()) {
    return message->Fail({VSLServerMessageError::BlankEventName, "#ServerCommunicationService# Event name cannot be empty!"});
  }
  const auto sender = IVSLMessageSender::Current;
  // Read before sending, so that a stamp put on during Send isn't earlier than this time; Take
  // would otherwise leave the message waiting.
  const auto now = Clock::UtcMs();
  if (!sender || !sender->Send(*message)) {
    // The message was never filed, so it fails at once, within this call.
    return message->Fail({VSLServerMessageError::Offline, "No internet connection"});
  }
  // Read now, as the message is moved away below.
  const double timeout = message->Timeout;
  auto& pending = _currentMessages[name];
  pending.messages.push_back({std::move(message), now});
  if (!runTimeout) return;
  // One clock serves all messages of a name. If two with 15 seconds are sent at 0 and 10, both
  // fail at 25 unless answered. A message sent without a time-out fails too if a clock of its name
  // is running.
  pending.timeout.Stop();
  pending.timeout = StartRoutine(RunTimeout(name, timeout));
}

// The name is taken by value because the routine outlives the call that starts it.
Routine ServerCommunicationService::RunTimeout(std::string eventName, double seconds) {
  co_await RealSeconds(seconds);
  FailAll(eventName, {VSLServerMessageError::TimedOut, "Request " + eventName + " timed out"});
}

void ServerCommunicationService::OnReply(const std::string& eventName, const Json& answer) {
  for (const auto& message : Take(eventName, TimeOfRequest(answer))) {
    Guarded([&] { message->RunGotReply(answer); });
  }
}

void ServerCommunicationService::FailWaiting() {
  // The names are copied first, since Take erases entries and callbacks may add some, which would
  // upset a loop over the map.
  std::vector<std::string> names;
  for (const auto& [name, pending] : _currentMessages) names.push_back(name);
  for (const auto& name : names) FailAll(name, {VSLServerMessageError::Disconnected, "Request " + name + " got error"});
}

void ServerCommunicationService::FailAll(const std::string& eventName, const VSLServerMessageError& error) {
  for (const auto& message : Take(eventName)) {
    Guarded([&] { message->Fail(error); });
  }
}

ServerCommunicationService::Messages ServerCommunicationService::Take(const std::string& eventName, std::int64_t time) {
  const auto found = _currentMessages.find(eventName);
  if (found == _currentMessages.end()) return {};
  auto& [messages, timeout] = found->second;
  // Messages stand in the order they were sent, so all before the first later one belong to the
  // answer. With times 100, 200 and 300 and a stamp of 200, the first two are taken and the third
  // waits on.
  const auto later = std::ranges::find_if(messages, [time](const Sent& sent) { return sent.time > time; });
  Messages taken;
  for (auto sent = messages.begin(); sent != later; ++sent) taken.push_back(std::move(sent->message));
  messages.erase(messages.begin(), later);
  // The clock runs on while any message of the name still waits.
  if (messages.empty()) {
    timeout.Stop();
    _currentMessages.erase(found);
  }
  return taken;
}

}  // namespace Vostrel
