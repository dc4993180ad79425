#pragma once

#include <memory>
#include <vector>

#include "Core/LayeringSystem/IVSLLayeringManager.h"
#include "Core/Services/Base/IVSLBaseService.h"

namespace Vostrel {

enum class VSLPopupPriorityCategory : std::int32_t { Blocked = -1, Default = 0, ActionBanner = 1 };

// A request to show a popup.
struct VSLBasePopupData {
  virtual ~VSLBasePopupData() = default;

  std::string PopupID;
  std::string PopupAssetName;  // bundle name, "/", asset name
  std::string ToDirectPageID;  // a page to open right away
  std::int32_t DisplayPriority = 0;
};

// What the service needs of a popup that it shows.
class IVSLPopupComponent {
 public:
  virtual ~IVSLPopupComponent() = default;
  virtual std::string GetPopupID() const = 0;
  virtual void OpenToDirectPage(const std::string& pageId) = 0;
  // False when the popup has no such page open.
  virtual bool ClosePage(const std::string& pageId) = 0;
};

class IVSLPopupService : public virtual IVSLBaseService {
 public:
  virtual void AddPopupToDisplayQueue(std::shared_ptr<VSLBasePopupData> popupData) = 0;
  virtual std::int32_t GetCategoryPriority(VSLPopupPriorityCategory category) const = 0;
  virtual std::vector<Ref<IVSLPopupComponent>> ActivePopups() const = 0;
  // None until there is one.
  virtual Ref<IVSLLayeringManager> MainCanvas() const = 0;
};

}  // namespace Vostrel
