#pragma once

#include "App/Screens/LoaderController.h"

namespace Vostrel {

// Covers the screen with the loader for as long as the player has to wait, however that ends:  const Loading loading;
class Loading {
 public:
  explicit Loading(VSLLoaderType type = VSLLoaderType::old);
  ~Loading();
  Loading(const Loading&) = delete;
  Loading& operator=(const Loading&) = delete;

 private:
  std::uint64_t _id;
};

}  // namespace Vostrel
