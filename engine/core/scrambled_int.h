// A number that isn't found in memory by its value.
#pragma once

#include <string>

#include "engine/core/text_codec.h"

namespace engine {

class ScrambledInt {
  public:
    ScrambledInt() = default;
    ScrambledInt(int value) : text_(TextCodec::encryptInt(value)) {}
    operator int() const { return TextCodec::decryptInt(text_, 0); }

  private:
    std::string text_;
};

}  // namespace engine
