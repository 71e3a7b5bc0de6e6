#include "engine/core/table_file.h"

#include <flatbuffers/util.h>

#include "platform/base/log.h"
#include "platform/storage/files.h"

namespace engine {

TableFile TableFile::read(std::string_view path) {
    return {std::string(path), platform::Files::shared().readApplicationFile(path).value_or("")};
}

void TableFile::reject(std::string_view reason) const {
    platform::logError("The table ", name_, " is damaged and stays empty: ", reason);
}

std::string tableText(const flatbuffers::String* cell) {
    if (!cell) return {};
    for (const char *at = cell->c_str(), *end = at + cell->size(); at < end;)
        if (flatbuffers::FromUTF8(&at) < 0 || at > end) throw TableFile::Damaged("a text isn't UTF-8");
    return cell->str();
}

std::string readText(const flatbuffers::String* cell) {
    std::string text = tableText(cell);
    if (text == "0") text.clear();
    return text;
}

}  // namespace engine
