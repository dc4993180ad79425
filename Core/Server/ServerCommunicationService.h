#pragma once

#include <limits>

#include "Core/Base/VSLSingleton.h"
#include "Core/Server/VSLBaseResponse.h"
#include "Core/Server/VSLServerMessage.h"
#include "Engine/Loop/Task.h"

namespace Vostrel {

// Sends messages to the game server and hands them its answers. An answer goes to all waiting messages of its name, except
// those sent after the request whose time stamp it carries.
class ServerCommunicationService : public VSLSingleton<ServerCommunicationService> {
 public:
  // With a time-out, the message fails unless an answer comes in time after the last one of that name.
  virtual void SendMessage(std::shared_ptr<VSLServerMessageBase> message, bool runTimeout);
  // Fails all messages that wait, as their answers won't come or are for a player who has left.
  void FailWaiting();

  void Init() override;

 private:
  using Messages = std::vector<std::shared_ptr<VSLServerMessageBase>>;
  struct Sent {
    std::shared_ptr<VSLServerMessageBase> message;
    std::int64_t time = 0;  // Unix ms
  };
  struct Pending {
    std::vector<Sent> messages;  // in their order
    RoutineHandle timeout;
  };

  Routine RunTimeout(std::string eventName, double seconds);
  void OnReply(const std::string& eventName, const Json& answer);
  void FailAll(const std::string& eventName, const VSLServerMessageError& error);
  // Removes and returns the waiting messages of that name that were sent up to `time`.
  Messages Take(const std::string& eventName, std::int64_t time = std::numeric_limits<std::int64_t>::max());

  std::map<std::string, Pending> _currentMessages;
};

// The reply, or why there is none. A reply that reports an error is kept, but the answer counts as failed.
template <class Reply>
struct Answer {
  std::optional<Reply> reply;
  VSLServerMessageError error;

  explicit operator bool() const { return reply && error.ErrorCode == 0 && error.Message.empty(); }
  const Reply* operator->() const { return &*reply; }
  const Reply& operator*() const { return *reply; }
};

// Asks the game server and waits for its answer, 15 seconds at most:
//
//   const auto answer = co_await Ask<VaultResponse>("vault", {{"level", 7}});
//   if (!answer) co_return ShowError(answer.error);
template <class Reply>
Task<Answer<Reply>> Ask(std::string event, std::initializer_list<std::pair<std::string_view, Boxed>> parameters = {},
                        const JsonSerializer& replyFormat = VSLJsonParsers::Default()) {
  const TaskSource<Answer<Reply>> source;
  const auto message = std::make_shared<VSLServerMessage<Reply>>(
      std::move(event),
      [source](const Reply& reply) {
        Answer<Reply> answer{reply, {}};
        if constexpr (std::derived_from<Reply, VSLBaseResponse>) {
          if (reply.IsError()) answer.error = {reply.error->code, reply.error->message};
        }
        source.Complete(std::move(answer));
      },
      [source](const VSLServerMessageError& error) { source.Complete(Answer<Reply>{std::nullopt, error.ForPlayer()}); }, replyFormat);
  for (const auto& [name, value] : parameters) message->AddParameter(name, value);
  ServerCommunicationService::Instance()->SendMessage(message, true);
  return source.Get();
}

}  // namespace Vostrel
