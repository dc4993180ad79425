/*
 * Loads the background of a table and puts it in place of the one before. Show starts the loading,
 * which prefers the table's own art and falls back to a shared asset for private or public tables.
 * The old art stays until the new copy exists.
 */
#include "Features/Table/TableArt.h"

#include "App/Content/DownloadManager.h"
#include "App/Session/ModelsManager.h"
#include "Features/Table/JoinTableManager.h"
#include "Features/Table/TableModel.h"

namespace Vostrel {
namespace {

const Registered<TableArt> registered;

constexpr std::string_view kShared = "essential_prefabs";

}  // namespace

void TableArt::Describe(Description<TableArt>& d) { d.Base<Component>(); }

void TableArt::Show(std::int32_t tableId) {
  // A slower load for an earlier table must not replace the art of this one.
  _loading.Stop();
  _loading = StartRoutine(Load(tableId));
}

Routine TableArt::Load(std::int32_t tableId) {
  const auto own = co_await JoinTableManager::Instance()->LoadTableArt(tableId);
  const auto* table = Models().GetTableDataById(tableId);
  const auto joined = Table().joinedGameData;
  const std::string bundle = own && table ? table->bundle : std::string(kShared);
  const std::string asset = own && table ? "table_prefab" : joined && joined->isPrivate ? "table_private" : "table_world";
  if (_shown == bundle + asset || !DownloadManager::Instance()->GetAssetBundle(bundle)) co_return;
  // The old art is picked before the copy becomes a child of the same node.
  auto* before = GetNode().ChildCount() > 0 ? &GetNode().Child(0) : nullptr;
  const auto art = DownloadManager::Instance()->CopyFromBundle(asset, bundle, &GetNode());
  if (!art) co_return;
  art->SetActive(true);
  Destroy(before);
  _shown = bundle + asset;
}

}  // namespace Vostrel
