#include "engine/core/asset_pool.h"

#include <algorithm>

#include "engine/core/table_file.h"
#include "items/none_type.h"
#include "platform/base/log.h"
#include "platform/drawing/pictures.h"
#include "platform/scene/content_check.h"
#include "platform/scene/world.h"
#include "platform/storage/files.h"
#include "tables/Preload_generated.h"

namespace engine {

namespace {

constexpr std::string_view keyFolder = "templates/keys";
constexpr std::string_view preloadTable = "EngineData/Preload.data";

std::string_view keyOf(std::string_view path) { return path.substr(path.rfind('/') + 1); }

std::vector<AssetPool::Preload> readPreloads() {
    return TableFile::read(preloadTable).rows<PreloadListFlatBuf>([](const PreloadFlatBuf& row) {
        return AssetPool::Preload{tableText(row.Key()), row.Count(), GameEnum::ItemType(row.ItemType())};
    });
}

const ContentCheck keys([](std::span<const WrittenField>) {
    std::unordered_map<std::string_view, std::string_view> paths;
    const auto files = Files::shared().findApplicationFiles(keyFolder, ".xml");
    for (const std::string& path : files)
        if (const auto [first, fresh] = paths.emplace(keyOf(path), path); !fresh)
            logError("The templates keys/", first->second, " and keys/", path, " have the same key");
    if (!Files::shared().hasApplicationFile(preloadTable)) return;
    for (const auto& preload : readPreloads())
        if (!paths.contains(preload.key))
            logError("tables/engine/Preload.tsv: no template has the key ", preload.key);
});

}  // namespace

AssetPool::AssetPool() {
    for (const std::string& path : Files::shared().findApplicationFiles(keyFolder, ".xml"))
        setTemplate(keyOf(path), Template("keys/" + path));
    preloads_ = readPreloads();
}

AssetPool::Asset& AssetPool::find(std::string_view key) {
    if (const auto found = assets_.find(key); found != assets_.end()) return found->second;
    logWarning("No template has the key ", key);
    return assets_[std::string(key)];
}

Template AssetPool::templateOf(std::string_view key) { return find(key).prefab; }

Object* AssetPool::take(std::string_view key, bool getFromPool) {
    Asset& asset = find(key);
    if (!asset.prefab) return nullptr;
    std::erase_if(asset.clones, [](const Ref<Object>& object) { return !object; });
    if (getFromPool)
        for (const Ref<Object>& object : asset.clones)
            if (!object->activeInTree() && !object->isDestroying()) return object.get();
    Object* made = clone(asset.prefab);
    if (!made) return nullptr;
    if (getFromPool) made->setActive(false);  // what it shows begins where its user puts it
    find(key).clones.emplace_back(made);
    return made;
}

void AssetPool::showEffect(std::string_view key, Vec3 position) {
    Object* effect = take(key, true);
    if (!effect) return;
    effect->setPosition(position);
    effect->setActive(true);
}

Picture AssetPool::picture(std::string_view key) {
    const Picture picture(key);
    return Pictures::shared().has(picture) ? picture : Picture();
}

void AssetPool::prepare(std::span<const GameEnum::ItemType> levelItems) {
    for (const Preload& preload : preloads_) {
        if (preload.itemType != ItemTypes::none &&
            std::ranges::find(levelItems, preload.itemType) == levelItems.end())
            continue;
        for (int i = 0; i < preload.count; ++i)
            if (Object* object = take(preload.key, false)) object->setActive(false);
    }
}

}  // namespace engine
