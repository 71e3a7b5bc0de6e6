// Fixture for tests of what a killed game keeps: the files as they are before each change to one of them, and
// starts from each.
#pragma once

#include <fstream>
#include <thread>

#include "platform/storage/file_writer.h"
#include "tests/game/started_game.h"

// The names of a folder's files, and what is in them.
using FolderContent = std::map<std::string, std::string>;

class Kills : public StartedGame {
  protected:
    ~Kills() override { platform::beforeFileChange = nullptr; }

    FolderContent files() const {
        platform::FileWriter::shared().finish();
        FolderContent content;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder.path)) {
            const std::string name = entry.path().lexically_relative(folder.path).string();
            // The copy of the settings is for other accidents, and nobody reads what is half written.
            const bool needed = !name.ends_with(".new") && name != "settings.previous.json";
            if (!entry.is_regular_file() || !needed) continue;
            std::ifstream file(entry.path(), std::ios::binary);
            content[name].assign(std::istreambuf_iterator<char>(file), {});
        }
        return content;
    }
    std::vector<FolderContent> killAtEachChange(const std::function<void()>& play) {
        platform::Settings::shared().writeIfChanged();
        std::vector<FolderContent> left = {files()};
        const auto keep = [&] {
            if (FolderContent now = files(); now != left.back()) left.push_back(std::move(now));
        };
        platform::beforeFileChange = [&, game = std::this_thread::get_id()] {
            if (std::this_thread::get_id() == game) keep();
        };
        play();
        keep();
        platform::beforeFileChange = nullptr;
        return left;
    }
    void startWith(const FolderContent& content) {
        platform::FileWriter::shared().finish();
        for (const auto& entry : std::filesystem::directory_iterator(folder.path))
            std::filesystem::remove_all(entry.path());
        for (const auto& [name, bytes] : content) platform::Files::shared().writeUserFile(name, bytes);
        startFromFiles();
    }
};
