#include "platform/ui/text_field.h"

#include <algorithm>
#include <cmath>

#include "platform/base/clock.h"
#include "platform/drawing/fonts.h"
#include "platform/drawing/glyphs.h"
#include "platform/input/input.h"

namespace platform {

namespace {

// The bytes of a letter begin with one that isn't like this.
bool goesOn(char c) { return (uint8_t(c) & 0xc0) == 0x80; }

size_t before(std::string_view text, size_t at) {
    if (at > 0) --at;
    while (at > 0 && goesOn(text[at])) --at;
    return at;
}
size_t after(std::string_view text, size_t at) {
    if (at < text.size()) ++at;
    while (at < text.size() && goesOn(text[at])) ++at;
    return at;
}
int letters(std::string_view text) { return int(std::ranges::count_if(text, std::not_fn(&goesOn))); }

// Control characters, and those that change the direction or the lines of whatever stands beside them.
bool isLetter(std::string_view letter) {
    const auto first = uint8_t(letter[0]);
    if (letter.size() == 1) return first >= 0x20 && first < 0x7f;
    if (first == 0xc2) return uint8_t(letter[1]) >= 0xa0;
    if (letter.size() != 3 || first != 0xe2) return true;
    const int code = (uint8_t(letter[1]) & 0x3f) << 6 | (uint8_t(letter[2]) & 0x3f);  // from U+2000 on
    return !(code == 0x0e || code == 0x0f || (code >= 0x28 && code <= 0x2e) ||
             (code >= 0x66 && code <= 0x69));
}

}  // namespace

DESCRIBE(TextField) {
    c.field("longest", &TextField::longest);
    c.field("label", &TextField::label_).field("caret", &TextField::caret_);
}

void TextField::setText(std::string_view text) {
    text_.clear();
    at_ = 0;
    write(text);
}

void TextField::write(std::string_view typed) {
    for (size_t from = 0, to; from < typed.size(); from = to) {
        to = after(typed, from);
        const std::string_view letter = typed.substr(from, to - from);
        if (letter == "\b") {
            const size_t start = before(text_, at_);
            text_.erase(start, at_ - start);
            at_ = start;
        } else if (isLetter(letter) && letters(text_) < longest) {
            text_.insert(at_, letter);
            at_ += letter.size();
        }
    }
    show();
}

void TextField::onEnable() { show(); }

void TextField::onClick(const PointerEvent& event) {
    if (!writing_) {
        Input::setWriting(true);
        writing_ = true;
        at_ = text_.size();
        return show();
    }
    // Between the letters that are nearest.
    const float place = event.in(label_->object()).x - left();
    const auto distance = [&](size_t bytes) { return std::abs(widthOf(bytes) - place); };
    at_ = 0;
    for (size_t next = 0; next < text_.size();) {
        next = after(text_, next);
        if (distance(next) < distance(at_)) at_ = next;
    }
    show();
}

void TextField::end() {
    if (writing_) Input::setWriting(false);
    writing_ = false;
    show();
}

void TextField::onUpdate() {
    if (!writing_) return;
    const Input& input = Input::shared();
    if (Pointers::shared().lastPressed() != &object()) return end();
    static const Key left = *keyNamed("Left"), right = *keyNamed("Right");
    if (input.wentDown(left)) at_ = before(text_, at_);
    if (input.wentDown(right)) at_ = after(text_, at_);

    const std::string& typed = input.typed();
    const std::string old = text_;
    if (!typed.empty() && std::exchange(isSample, false)) setText("");
    if (!typed.empty()) write(typed);
    if (typed.find('\n') != typed.npos) end();
    if (text_ != old) changed.call();

    constexpr float period = 1;
    blink_ = input.wentDown(left) || input.wentDown(right) || !typed.empty()
                 ? 0
                 : std::fmod(blink_ + frameTime, period);
    show();
}

float TextField::widthOf(size_t bytes) const {
    std::vector<ShapedGlyph> glyphs;
    shape(std::string_view(text_).substr(0, bytes), label_->font ? label_->font : defaultFont(), glyphs);
    float width = 0;
    for (const ShapedGlyph& glyph : glyphs) width += glyph.advance;
    return width * label_->shownSize();
}

float TextField::left() const {
    const Rect room = label_->localRect();
    return room.x + (room.w - widthOf(text_.size())) * float(int(label_->align) % 3) / 2;
}

void TextField::show() {
    if (!label_ || !caret_) return;
    label_->setText(text_);
    caret_->setActive(writing_ && blink_ < 0.5f);
    if (writing_) caret_->setPosition(label_->object().toWorld({left() + widthOf(at_), 0}));
}

}  // namespace platform
