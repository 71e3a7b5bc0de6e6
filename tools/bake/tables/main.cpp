// bake_tables SOURCES PICTURES OUTPUT: compiles the tables in the folder SOURCES to the files that the game
// reads. PICTURES is the list of pictures, which tables name.
//   engine/NAME.tsv  schemas/NAME.fbs      OUTPUT/EngineData/NAME.data
//   game/NAME.tsv    schemas/NAME.fbs      OUTPUT/GameData/NAME.data
//   texts/NAME.tsv   schemas/Language.fbs  OUTPUT/GameData/NAME.data
#include <algorithm>
#include <fstream>
#include <iostream>
#include <nlohmann/json.hpp>

#include "tools/bake/tables/table.h"
#include "tools/bake/tables/texts.h"

namespace tools::tables {
namespace {

namespace fs = std::filesystem;

std::vector<fs::path> sheetsIn(const fs::path& folder) {
    std::vector<fs::path> files;
    for (const auto& entry : fs::directory_iterator(folder))
        if (entry.path().extension() == ".tsv") files.push_back(entry.path());
    std::ranges::sort(files);
    return files;
}

std::set<int64_t> idsOf(const fs::path& file) {
    Problems toldLater;  // when the table itself is compiled
    const Sheet sheet = Sheet::read(file, toldLater);
    std::set<int64_t> ids;
    const size_t column = size_t(std::ranges::find(sheet.columns, "ID") - sheet.columns.begin());
    for (const Sheet::Row& row : sheet.rows)
        if (column < row.cells.size()) ids.insert(std::atoll(row.cells[column].c_str()));
    return ids;
}

void write(const fs::path& folder, const fs::path& source, const std::string& bytes, Problems& problems) {
    const fs::path file = folder / source.stem().concat(".data");
    std::ofstream stream(file, std::ios::binary);
    if (!stream.write(bytes.data(), std::streamsize(bytes.size())).flush())
        problems.add(file, 1, "can't be written");
}

int bake(const fs::path& sources, const fs::path& pictures, const fs::path& output) {
    Problems problems;
    const Sheet english = Sheet::read(sources / "texts/en.tsv", problems);
    Names names{textKeys(english, problems), {}, idsOf(sources / "game/GiftPack.tsv")};
    const auto atlas = nlohmann::json::parse(readWhole(pictures));
    for (const auto& [name, picture] : atlas.at("pictures").items()) names.pictures.insert(name);

    const fs::path game = output / "GameData", engine = output / "EngineData", schemas = sources / "schemas";
    for (const fs::path& folder : {game, engine}) {
        fs::remove_all(folder);  // tables whose sources are gone
        fs::create_directories(folder);
    }
    for (const auto& [from, to] :
         {std::pair(sources / "engine", engine), std::pair(sources / "game", game)}) {
        for (const fs::path& file : sheetsIn(from)) {
            Table table(schemas / file.stem().concat(".fbs"));
            write(to, file, table.compile(Sheet::read(file, problems), names, problems), problems);
        }
    }
    Table language(schemas / "Language.fbs");
    for (const fs::path& file : sheetsIn(sources / "texts")) {
        const Sheet sheet =
            file.stem() == "en" ? english : completed(Sheet::read(file, problems), english, problems);
        write(game, file, language.compile(sheet, names, problems), problems);
    }
    for (const std::string& line : problems.lines) std::cerr << line << '\n';
    return problems.lines.empty() ? 0 : 1;
}

}  // namespace
}  // namespace tools::tables

int main(int count, char** arguments) {
    if (count != 4) {
        std::cerr << "usage: bake_tables SOURCES PICTURES OUTPUT\n";
        return 2;
    }
    try {
        return tools::tables::bake(arguments[1], arguments[2], arguments[3]);
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
