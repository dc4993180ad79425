/*
 * Declares the service that finds interface parts by their tags, backed by a map which the parts
 * themselves fill and empty. It has nothing to load, so Start reports completion at once.
 */
#pragma once

#include <map>

#include "Core/Services/VSLBaseService.h"
#include "Core/Tutorials/IVSLUserInterfaceTagsService.h"

namespace Vostrel {

class VSLUserInterfaceTagsService : public VSLBaseService, public IVSLUserInterfaceTagsService {
 public:
  static void Describe(Description<VSLUserInterfaceTagsService>& d);

  void RegisterTag(IVSLUserInterfaceTag& tag) override;
  void UnregisterTag(IVSLUserInterfaceTag& tag) override;
  std::vector<Ref<IVSLUserInterfaceTag>> GetTags(const std::string& tag) const override;
  bool TryTriggerAnimation(const std::string& tag, const std::string& trigger) override;
  bool TryPlayAnimationClip(const std::string& tag, const std::string& clip) override;
  bool TryChangeCanvasOrder(const std::string& tag, bool inFront) override;

 protected:
  void Start() override { OnInitComplete(); }

 private:
  // Each list keeps the order of registration, which decides the part that TryGetTag picks when
  // several would fit.
  std::map<std::string, std::vector<Ref<IVSLUserInterfaceTag>>> _uiTags;
};

}  // namespace Vostrel
