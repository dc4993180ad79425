#pragma once

#include "Core/Economy/HeldBack.h"
#include "Engine/UI/Canvas.h"
#include "Features/Builder/BuilderModel.h"

namespace Vostrel {

class ArenaBookDialog;
class BuilderView;

// What the player sees of a build, once it is paid: the price flies, the item comes to stand behind the lobby, and the book
// goes on. The model has moved on before, so the sequence may be cut short at any moment. A tap hurries it.
class BuilderSequencer : public Component {
 public:
  void Build(const ItemData& item);  // one at a time
  bool IsRunning() const { return _isRunning; }

  void OnCreated() override;
  void OnDisabled() override { Settle(); }
  static void Describe(Description<BuilderSequencer>& d);

 private:
  Routine Run(ItemData item);
  Routine Show(ItemData item);
  Routine ShowInLobby(ItemData item, ChapterModel chapter, Ref<BuilderView> lobby);
  Routine Celebrate(ChapterModel chapter, std::vector<ChapterRewardData> rewards, Ref<BuilderView> lobby);
  Routine GiveRewards(std::vector<ChapterRewardData> rewards, Vector3 from);
  void Hurry();
  void Settle();

  Ref<ArenaBookDialog> _book;
  Ref<Node> _hurryArea;      // takes all touches while the sequence runs
  Ref<Canvas> _hurryCanvas;  // lifts that area over the chest
  bool _isRunning = false;
  HeldBack _reward;  // of a chapter, until it comes out of its chest
};

}  // namespace Vostrel
