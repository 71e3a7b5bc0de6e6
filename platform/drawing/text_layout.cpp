#include "platform/drawing/text_layout.h"

#include <algorithm>
#include <optional>

#include "platform/base/text.h"

namespace platform {
namespace {

struct Mark {
    enum class Kind { color, size } kind;
    bool opens;
    std::string_view value;
    size_t length;
};

// The mark that begins at this place, if it is one.
std::optional<Mark> markAt(std::string_view text, size_t at) {
    const size_t end = text.find('>', at);
    if (text[at] != '<' || end == text.npos) return {};
    const std::string_view inside = text.substr(at + 1, end - at - 1);
    const size_t length = end - at + 1;
    if (inside == "/color") return Mark{Mark::Kind::color, false, {}, length};
    if (inside == "/size") return Mark{Mark::Kind::size, false, {}, length};
    if (inside.starts_with("color=")) return Mark{Mark::Kind::color, true, inside.substr(6), length};
    if (inside.starts_with("size=")) return Mark{Mark::Kind::size, true, inside.substr(5), length};
    return {};
}

// "#rrggbb" or "#rrggbbaa"; others change nothing.
bool readColor(std::string_view text, Color& color) {
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return false;
    float channels[] = {0, 0, 0, 1};
    for (size_t i = 0; i * 2 + 1 < text.size(); ++i) {
        int value = 0;
        for (const char c : text.substr(i * 2 + 1, 2)) {
            const int digit = c >= '0' && c <= '9'                 ? c - '0'
                              : (c | 32) >= 'a' && (c | 32) <= 'f' ? (c | 32) - 'a' + 10
                                                                   : -1;
            if (digit < 0) return false;
            value = value * 16 + digit;
        }
        channels[i] = float(value) / 255;
    }
    color = {channels[0], channels[1], channels[2], channels[3]};
    return true;
}

// The letter of three bytes of UTF-8 there; 0 for others.
int wideLetter(std::string_view text, size_t at) {
    const auto first = uint8_t(text[at]);
    if (first < 0xe3 || first > 0xef || at + 2 >= text.size()) return 0;
    return (first & 15) << 12 | (uint8_t(text[at + 1]) & 63) << 6 | (uint8_t(text[at + 2]) & 63);
}

// In scripts without spaces a line may end after any letter.
bool breaksAnywhere(std::string_view text, size_t at) {
    const int letter = wideLetter(text, at);
    return (letter >= 0x3000 && letter < 0xa000) || (letter >= 0xf900 && letter < 0xfb00) || letter >= 0xff00;
}

enum class Script : uint8_t { none, hiragana, katakana, kanji };
Script scriptAt(std::string_view text, size_t at) {
    const int letter = wideLetter(text, at);
    if (letter >= 0x3041 && letter <= 0x309f) return Script::hiragana;
    if (letter >= 0x30a1 && letter <= 0x30fc) return Script::katakana;
    return letter >= 0x4e00 && letter < 0xa000 ? Script::kanji : Script::none;
}

bool isJapanese(std::string_view text) {
    for (size_t at = 0; at < text.size(); ++at)
        if (scriptAt(text, at) == Script::hiragana) return true;
    return false;
}

std::vector<std::string>& wholeWords() {
    static std::vector<std::string> words;  // longer ones first
    return words;
}

// Where the text is within one of them.
std::vector<bool> insideWords(std::string_view text) {
    std::vector<bool> inside(text.size() + 1);
    if (wholeWords().empty()) return inside;
    for (size_t at = 0; at < text.size();) {
        const std::string_view rest = text.substr(at);
        const auto begins = [rest](const std::string& word) { return rest.starts_with(word); };
        const auto word =
            wideLetter(text, at) == 0 ? wholeWords().end() : std::ranges::find_if(wholeWords(), begins);
        const size_t end = at + (word == wholeWords().end() ? 1 : word->size());
        while (++at < end) inside[at] = true;
    }
    return inside;
}

bool endsPart(std::string_view text) {
    constexpr std::string_view marks[] = {"。", "，", "！", "？", "：", "；"};
    return std::ranges::any_of(marks, [&](std::string_view mark) { return text.ends_with(mark); });
}

// What mustn't begin a line: punctuation, what a number counts, and in Japanese what would be torn off its
// word.
bool staysTogether(std::string_view text, size_t at, bool japanese) {
    static constexpr std::string_view marks = "、。，．！？：；）」』】〉》”’ー々";
    if (at > 0 && text[at - 1] >= '0' && text[at - 1] <= '9') return true;
    if (japanese && at >= 3) {
        const Script kind = scriptAt(text, at), last = scriptAt(text, at - 3);
        if (last != Script::none && (kind == Script::hiragana || (kind == last && kind != Script::none)))
            return true;
    }
    return marks.find(text.substr(at, 3)) != marks.npos;
}

// French has spaces before its marks.
bool isBeforeMark(std::string_view text, size_t at) {
    constexpr std::string_view marks = "!?:;";
    return at + 1 < text.size() && marks.find(text[at + 1]) != marks.npos;
}

// Goes through a text once, and ends a word wherever a line may end.
class TextShaper {
  public:
    TextShaper(std::string_view text, FontName font, bool rich, float size)
        : text_(text),
          font_(font),
          rich_(rich),
          size_(size),
          japanese_(isJapanese(text)),
          inside_(insideWords(text)) {
        result_.styles.emplace_back();
        open_ = result_.styles;
        std::vector<ShapedGlyph> blank;
        shape(" ", font, blank);
        space_ = blank.empty() ? 0.25f : blank[0].advance;
    }

    ShapedText take() {
        while (at_ < text_.size()) {
            const char c = text_[at_];
            if ((c == ' ' && !isBeforeMark(text_, at_)) || c == '\n') {
                shapeWaiting();
                endWord(c == ' ' ? space_ * open_.back().scale : 0, c == '\n');
                begin_ = ++at_;
            } else if (const auto mark = rich_ ? markAt(text_, at_) : std::nullopt) {
                shapeWaiting();
                follow(*mark);
                begin_ = at_ += mark->length;
            } else if (breaksAnywhere(text_, at_)) {
                if (at_ > begin_ && !staysWithLast(at_)) endWordHere();
                at_ += 3;
                const bool more = at_ < text_.size() && text_[at_] != ' ' && text_[at_] != '\n';
                if (more && !staysWithLast(at_)) endWordHere();
            } else {
                ++at_;
            }
        }
        at_ = text_.size();
        shapeWaiting();
        endWord(0, true);
        return std::move(result_);
    }

  private:
    bool staysWithLast(size_t at) const { return inside_[at] || staysTogether(text_, at, japanese_); }
    // What was passed over since the last part.
    void shapeWaiting() {
        const size_t first = result_.glyphs.size();
        if (at_ > begin_) shape(text_.substr(begin_, at_ - begin_), font_, result_.glyphs);
        for (size_t i = first; i < result_.glyphs.size(); ++i)
            word_.width += result_.glyphs[i].advance * open_.back().scale;
    }
    void endWord(float space, bool lineEnd) {
        word_.endGlyph = int(result_.glyphs.size());
        word_.space = space;
        word_.lineEnd = lineEnd;
        result_.words.push_back(word_);
        word_ = {word_.endGlyph, 0, 0, 0, false, false};
    }
    void endWordHere() {
        shapeWaiting();
        word_.partEnd = endsPart(text_.substr(begin_, at_ - begin_));
        endWord(0, false);
        begin_ = at_;
    }
    void follow(const Mark& mark) {
        if (mark.opens) {
            ShapedText::Style style = open_.back();
            if (mark.kind == Mark::Kind::color)
                style.colored |= readColor(mark.value, style.color);
            else if (const auto number = parseNumber(mark.value); number && size_ > 0)
                style.scale = float(*number) / size_;
            open_.push_back(style);
            marks_.push_back(mark.kind);
        } else if (!marks_.empty() && marks_.back() == mark.kind) {
            open_.pop_back();
            marks_.pop_back();
        }
        open_.back().firstGlyph = int(result_.glyphs.size());
        result_.styles.push_back(open_.back());
    }

    const std::string_view text_;
    const FontName font_;
    const bool rich_;
    const float size_;
    const bool japanese_;
    const std::vector<bool> inside_;  // a word that isn't parted
    float space_;
    ShapedText result_;
    ShapedText::Word word_{0, 0, 0, 0, false, false};
    std::vector<ShapedText::Style> open_;  // what the marks around this place say
    std::vector<Mark::Kind> marks_;
    size_t begin_ = 0, at_ = 0;
};

}  // namespace

void setWholeWords(std::string_view words) {
    wholeWords().clear();
    for (const std::string_view word : split(words, ' '))
        if (!word.empty()) wholeWords().emplace_back(word);
    std::ranges::stable_sort(wholeWords(), std::greater(), &std::string::size);
}

ShapedText ShapedText::of(std::string_view text, FontName font, bool rich, float size) {
    return TextShaper(text, font, rich, size).take();
}

float TextLines::width() const {
    float widest = 0;
    for (const Line& line : lines) widest = std::max(widest, line.width);
    return widest * size;
}

TextLines breakLines(const ShapedText& text, float size, const TextRoom& room) {
    TextLines result;
    result.size = size;
    const float most = room.wrap && room.width > 0 ? room.width / size * 1.0001f : 1e9f;
    TextLines::Line line{0, 0, 0};
    float space = 0;
    for (int i = 0; i < int(text.words.size()); ++i) {
        const ShapedText::Word& word = text.words[i];
        if (i > line.firstWord && line.width + space + word.width > most) {
            line.endWord = i;
            result.lines.push_back(line);
            line = {i, 0, 0};
            space = 0;
        }
        line.width += space + word.width;
        space = word.space;
        if (word.lineEnd) {
            line.endWord = i + 1;
            result.lines.push_back(line);
            line = {i + 1, 0, 0};
            space = 0;
        }
    }
    return result;
}

TextLines fitLines(const ShapedText& text, float size, float minSize, const TextRoom& room) {
    TextLines full = breakLines(text, size, room);
    const auto fits = [&](const TextLines& lines) {
        return lines.width() <= room.width * 1.001f &&
               (room.height <= 0 || lines.height(room.lineSpacing) <= room.height * 1.001f);
    };
    if (room.width <= 0 || size <= minSize || fits(full)) return full;
    float low = minSize, high = size;
    TextLines best = breakLines(text, minSize, room);
    while (high - low > 0.25f) {
        const float middle = (low + high) / 2;
        TextLines lines = breakLines(text, middle, room);
        if (fits(lines)) {
            best = std::move(lines);
            low = middle;
        } else {
            high = middle;
        }
    }
    return best;
}

// The two lines that part at a mark, if one of them is at least half as long as the other.
static std::optional<TextLines> partAtMark(const ShapedText& text, const TextLines& lines,
                                           const TextRoom& room) {
    const float most = room.width / lines.size * 1.0001f, whole = lines.lines[0].width + lines.lines[1].width;
    const int end = lines.lines[1].endWord;
    std::optional<TextLines> best;
    float first = 0, widest = std::min(most, whole * 2 / 3);
    for (int i = 0; i + 1 < end; ++i) {
        if (text.words[i].lineEnd) return {};
        first += text.words[i].width;
        const float longer = std::max(first, whole - first);
        if (!text.words[i].partEnd || longer > widest) continue;
        widest = longer;
        best = lines;
        best->lines = {{0, i + 1, first}, {i + 1, end, whole - first}};
    }
    return best;
}

TextLines evenLines(const ShapedText& text, TextLines lines, const TextRoom& room) {
    if (!room.wrap || lines.lines.size() < 2) return lines;
    if (lines.lines.size() == 2 &&
        std::ranges::none_of(text.words, [](auto& word) { return word.space > 0; }))
        if (const auto parted = partAtMark(text, lines, room)) return *parted;
    const float widest = lines.width();
    float low = widest / 2, high = widest;
    while (high - low > widest / 64) {
        TextRoom narrower = room;
        narrower.width = (low + high) / 2;
        TextLines tried = breakLines(text, lines.size, narrower);
        if (tried.lines.size() == lines.lines.size() && tried.width() <= widest) {
            lines = std::move(tried);
            high = narrower.width;
        } else {
            low = narrower.width;
        }
    }
    return lines;
}

}  // namespace platform
