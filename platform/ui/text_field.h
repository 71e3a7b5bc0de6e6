// A line of text that the player writes: a press begins it, at its end, and brings up the device's keyboard;
// further ones move the caret. Enter, or a press on anything else, ends it.
//
//   <object name="Name" size="500 90"><Image picture="well" mode="sliced"/>
//     <TextField label="@Text" caret="@Caret" longest="20"/>
//     <object name="Text" size="460 70"><Text touchable="false"/></object>
//     <object name="Caret" size="4 56"><Image color="#1b2a63" touchable="false"/></object>
//   </object>
#pragma once

#include "platform/drawing/text.h"
#include "platform/scene/listeners.h"
#include "platform/ui/pointer.h"

namespace platform {

class TextField : public PointerTarget {
    COMPONENT(TextField, PointerTarget)
  public:
    const std::string& text() const { return text_; }
    // As if it were written anew: only letters, and no more than fit.
    void setText(std::string_view text);

    int longest = 100;       // letters
    bool isSample = false;   // what the player writes takes the place of the text
    Listeners<> changed;  // by the player

    bool writing() const { return writing_; }
    void end();

    bool onPress(const PointerEvent&) override { return true; }
    void onClick(const PointerEvent& event) override;
    void onEnable() override;
    void onUpdate() override;
    void onDisable() override { end(); }

  private:
    void write(std::string_view typed);
    void show();
    float widthOf(size_t bytes) const;  // of the text up to there, as it shows
    float left() const;                 // where the text begins, in the label's space

    std::string text_;
    size_t at_ = 0;  // the caret's place, in bytes
    bool writing_ = false;
    float blink_ = 0;  // seconds
    Ref<Text> label_;
    Ref<Object> caret_;
};

}  // namespace platform
