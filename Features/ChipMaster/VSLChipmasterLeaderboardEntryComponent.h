#pragma once

#include "Core/Base/VSLBaseMono.h"
#include "Core/Data/VSLProfileData.h"
#include "Core/Items/VSLBaseItemView.h"
#include "Core/Views/VSLPlayerPicture.h"
#include "Engine/Animation/Tween.h"
#include "Features/ChipMaster/IVSLChipmasterService.h"

namespace Vostrel {

struct VSLChipmasterLeaderboardEntryData {
  std::int32_t Rank = 0;
  std::string Cid;
  std::int64_t Earned = 0;
  std::optional<VSLItemBaseData> ChipmasterReward;
};

// Somebody in the ranking: a row of the list, or a place of the podium. Name and picture follow when the profile
// has come.
class VSLChipmasterLeaderboardEntryComponent : public VSLBaseMono {
 public:
  static void Describe(Description<VSLChipmasterLeaderboardEntryComponent>& d);
  void Initialize(const VSLChipmasterLeaderboardEntryData& data);
  void ScrollCellIndex(int) {}  // the list calls it while it has no data source
  // Shows that rank, and after the delay counts from it to the row's own.
  void CountRankFrom(std::int32_t rank, float delay, float seconds);
  const std::string& CurrentCid() const { return _currentCid; }

 private:
  void ShowFace(bool isShown);
  Task<> ShowPlayer(std::string cid);

  Ref<IVSLChipmasterService> _chipmasterService;
  Ref<Image> rankImage, playerProfileImage, playerProfileBgImage;
  Ref<Text> rankLabel, nameLabel, earnedLabel;
  Ref<VSLBaseItemView> reward;
  Ref<Node> yourPlaceBackground;
  VSLPlayerPicture _picture;
  std::string _currentCid;
  std::int32_t _rank = 0;
};

}  // namespace Vostrel
