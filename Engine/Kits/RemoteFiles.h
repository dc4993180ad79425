#pragma once

#include "Engine/Kits/Kit.h"
#include "Engine/Loop/Task.h"

namespace Engine {

struct RemoteFileInfo {
  std::int64_t size = 0;
  std::map<std::string, std::string> metadata;
};

// Files in a bucket on a server, by path: "screenshots/x.jpg". What goes wrong is thrown.
class RemoteFileKit : public Kit {
 public:
  RemoteFileKit() : Kit("remoteFiles") {}
  Task<> Upload(std::string bucket, std::string path, std::string bytes) const;
  Task<std::string> GetUrl(std::string bucket, std::string path) const;
  Task<RemoteFileInfo> GetMetadata(std::string bucket, std::string path) const;
  // A larger file is an error.
  Task<std::string> Read(std::string bucket, std::string path, std::int64_t mostBytes) const;

 private:
  struct Reply;
  Task<Reply> Answer(std::string_view call, JsonObject arguments) const;
};

}  // namespace Engine
