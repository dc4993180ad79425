#pragma once

#include "Core/Base/Vostrel.h"
#include "Engine/Loop/Task.h"

namespace Vostrel {

// Single files of the content server, outside of its bundles: pictures that the server's messages name.
class IVSLContentStore {
 public:
  virtual ~IVSLContentStore() = default;

  virtual std::string RootLocation() const = 0;
  virtual Task<std::string> GetBytesTask(std::string path, std::string file) = 0;

  // The game's content store; none while there isn't one.
  static inline Ref<IVSLContentStore> Current;
};

}  // namespace Vostrel
