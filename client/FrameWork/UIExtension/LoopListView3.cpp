/*
 * Fills a scroll view's content with pooled copies of its first child. InitListView hides that
 * child as the template, spawns a copy for each entry under the template's name and lets the
 * caller's action fill it. ReplaceItems and hiding the list give the copies back.
 */
#include "client/FrameWork/UIExtension/LoopListView3.h"

#include "client/FrameWork/UIExtension/UIUtils.h"
#include "engine/scene/Type.h"
#include "engine/widgets/Layout.h"

COMPONENT(LoopListView3, engine::ScrollView, FIELD(spawnPool))

void LoopListView3::ReplaceItems(int count, const std::function<void(engine::Node*, int)>& action) {
  spawnPool->DespawnAll();
  InitListView(count, action);
}

void LoopListView3::InitListView(int count, const std::function<void(engine::Node*, int)>& action) {
  // Looked up once, so the template must be the first child when the list is first filled.
  if (!_cachePoolObj) _cachePoolObj = content->Child(0);
  if (!_cachePoolObj) return;
  _cachePoolObj->SetActive(false);
  for (int i = 0; i < count; ++i) {
    engine::Node* item = spawnPool->Spawn(_cachePoolObj->name, content);
    if (!item) return;
    UIUtils::TransformReset(item);
    action(item, i);
  }
  // Items that were shown before count as placed.
  if (engine::Layout* layout = content->Get<engine::Layout>()) layout->Place();
}

void LoopListView3::OnDisable() {
  ScrollView::OnDisable();
  if (spawnPool) spawnPool->DespawnAll();
}
