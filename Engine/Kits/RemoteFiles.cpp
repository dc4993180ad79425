/*
 * Turns the kit's callback answers into tasks that can be awaited. The public methods send their
 * calls through Answer and take from the common Reply the fields they need; an error text becomes
 * an exception at their co_await.
 */
#include "Engine/Kits/RemoteFiles.h"

namespace Engine {

struct RemoteFileKit::Reply {
  std::string error;  // empty: it worked
  std::string value;  // the address or the bytes asked for
  std::int64_t size = 0;
  std::map<std::string, std::string> metadata;
  static void Describe(Description<Reply>& d) { d.Fields<&Reply::error, &Reply::value, &Reply::size, &Reply::metadata>(); }
};

Task<RemoteFileKit::Reply> RemoteFileKit::Answer(std::string_view call, JsonObject arguments) const {
  const TaskSource<Reply> source;
  // The callback holds a copy of the source, since Answer returns before the reply comes; both
  // stand for the same task.
  Ask<Reply>(call, std::move(arguments), [source](const Reply& reply) {
    if (reply.error.empty()) return source.Complete(reply);
    source.Fail(std::make_exception_ptr(std::runtime_error(reply.error)));
  });
  return source.Get();
}

// The texts are taken by value, as a coroutine can outlive the caller's arguments.
Task<> RemoteFileKit::Upload(std::string bucket, std::string path, std::string bytes) const {
  co_await Answer("upload", {{"bucket", bucket}, {"path", path}, {"bytes", bytes}});
}

Task<std::string> RemoteFileKit::GetUrl(std::string bucket, std::string path) const {
  const Reply reply = co_await Answer("getUrl", {{"bucket", bucket}, {"path", path}});
  co_return reply.value;
}

Task<RemoteFileInfo> RemoteFileKit::GetMetadata(std::string bucket, std::string path) const {
  const Reply reply = co_await Answer("getMetadata", {{"bucket", bucket}, {"path", path}});
  co_return RemoteFileInfo{reply.size, reply.metadata};
}

Task<std::string> RemoteFileKit::Read(std::string bucket, std::string path, std::int64_t mostBytes) const {
  const Reply reply = co_await Answer("read", {{"bucket", bucket}, {"path", path}, {"mostBytes", mostBytes}});
  co_return reply.value;
}

}  // namespace Engine
