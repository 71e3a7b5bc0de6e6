// A number made of pictures, one for each character: level numbers on the map, scores, combo counts.
#pragma once

#include <string>

#include "platform/assets/asset.h"
#include "platform/drawing/graphic.h"

namespace platform {

class DigitText : public Graphic {
    COMPONENT(DigitText, Graphic)
  public:
    const std::string& text() const { return text_; }
    void setText(std::string_view text);
    void setNumber(int64_t number);
    // The pictures are named by this and the character: "digits/gold_" gives "digits/gold_7".
    const std::string& prefix() const { return prefix_; }
    void setPrefix(std::string_view prefix);

    float height = 60;  // of one digit; 0 for the height of the rectangle
    float spacing = 0;  // between digits

    Vec2 preferredSize() const override;
    void draw(Painter& painter) override;

  private:
    void findPictures();

    std::string text_;
    std::string prefix_;
    std::vector<Picture> pictures_;  // one for each character
};

}  // namespace platform
