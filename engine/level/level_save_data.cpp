#include "engine/level/level_save_data.h"

#include "engine/board/item_configs.h"

namespace engine {

ElementSaveData ElementSaveData::CreateAElementSaveData(KwVector2Int pos, const N_ItemConfig& itemConfig,
                                                        SavedState state) {
    ElementSaveData element;
    element.col = pos.x, element.row = pos.y;
    element.itemId = itemConfig.id;
    element.state = std::move(state);
    if (itemConfig.dynamicValue) element.dynamicConfig = itemConfig.dynamicValue->GetJsonDict();
    return element;
}

std::shared_ptr<N_ItemConfig> ElementSaveData::makeItemConfig() const {
    auto config = N_ItemConfigs::Instance().GetANewItemConfig(itemId);
    if (config) config->SetBySaveData(state, dynamicConfig);
    return config;
}

void LevelSaveData::AddElementSaveData(GameEnum::itemDataType layer, ElementSaveData element) {
    ElementSaveDataDict[layer].push_back(std::move(element));
}

const std::vector<ElementSaveData>& LevelSaveData::GetElementSaveDataList(
    GameEnum::itemDataType layer) const {
    static const std::vector<ElementSaveData> none;
    const auto* list = findValue(ElementSaveDataDict, layer);
    return list ? *list : none;
}

const ElementSaveData* LevelSaveData::GetElementSaveData(GameEnum::itemDataType layer, int col,
                                                         int row) const {
    for (const ElementSaveData& element : GetElementSaveDataList(layer))
        if (element.col == col && element.row == row) return &element;
    return nullptr;
}

}  // namespace engine
