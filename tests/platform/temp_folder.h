// An empty folder of its own for one test, which serves as the user folder and is deleted afterwards.
#pragma once

#include <stdlib.h>

#include <filesystem>
#include <string>

#include "platform/storage/file_writer.h"
#include "platform/storage/files.h"

class TempFolder {
  public:
    TempFolder() : before_(platform::Files::shared().userFolder()) {
        std::string name = (std::filesystem::temp_directory_path() / "jewels-test-XXXXXX").string();
        path = mkdtemp(name.data());
        platform::Files::shared().setUserFolder(path);
    }
    TempFolder(const TempFolder&) = delete;
    ~TempFolder() {
        platform::FileWriter::shared().finish();
        platform::Files::shared().setUserFolder(before_);
        std::error_code ignored;
        std::filesystem::remove_all(path, ignored);
    }

    std::filesystem::path path;

  private:
    std::filesystem::path before_;
};
