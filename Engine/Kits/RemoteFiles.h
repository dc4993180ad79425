#pragma once

#include "Engine/Kits/Kit.h"

namespace Engine {

struct RemoteFileReply {
  std::string error;  // empty: it worked
  std::string value;  // the address or the bytes asked for
  std::int64_t size = 0;
  std::map<std::string, std::string> metadata;
  static void Describe(Description<RemoteFileReply>& d) {
    d.Fields<&RemoteFileReply::error, &RemoteFileReply::value, &RemoteFileReply::size, &RemoteFileReply::metadata>();
  }
};

// Files in a bucket on a server, by path: "screenshots/x.jpg".
class RemoteFileKit : public Kit {
 public:
  using Done = Callback<const RemoteFileReply&>;

  RemoteFileKit() : Kit("remoteFiles") {}
  void Upload(const std::string& bucket, const std::string& path, const std::string& bytes, Done done) {
    Ask<RemoteFileReply>("upload", {{"bucket", bucket}, {"path", path}, {"bytes", bytes}}, std::move(done));
  }
  void GetUrl(const std::string& bucket, const std::string& path, Done done) {
    Ask<RemoteFileReply>("getUrl", {{"bucket", bucket}, {"path", path}}, std::move(done));
  }
  void GetMetadata(const std::string& bucket, const std::string& path, Done done) {
    Ask<RemoteFileReply>("getMetadata", {{"bucket", bucket}, {"path", path}}, std::move(done));
  }
  // A larger file is an error.
  void Read(const std::string& bucket, const std::string& path, std::int64_t mostBytes, Done done) {
    Ask<RemoteFileReply>("read", {{"bucket", bucket}, {"path", path}, {"mostBytes", mostBytes}}, std::move(done));
  }
};

}  // namespace Engine
