// Nothing talks to nobody. Each message that the code sends is heard somewhere, each that is heard is sent,
// and each operation that a component of the game describes is bound by a template. Texts of the source are
// read for that, so that a name put together at run time doesn't count.
#include <gmock/gmock.h>

#include <fstream>
#include <set>

#include "platform/base/log.h"
#include "platform/base/text.h"
#include "platform/scene/class_info.h"

using namespace platform;
namespace fs = std::filesystem;

namespace {

// Calls visit with the text of each file below the folders that ends so.
template <class Visit>
void forEachFile(std::initializer_list<const char*> folders, std::string_view ending, Visit visit) {
    const fs::path top = "../..";  // of build/<preset>, where tests run
    for (const char* folder : folders)
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(top / folder)) {
            if (!entry.path().string().ends_with(ending)) continue;
            std::ifstream file(entry.path());
            std::string text, line;
            while (std::getline(file, line)) text += line.substr(0, line.find("// ")) + '\n';
            visit(text);
        }
}

bool isName(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; }

// The text that stands in quotes at the place, if any.
std::string_view quoted(std::string_view code, size_t at) {
    if (at >= code.size() || code[at] != '"') return {};
    return code.substr(at + 1, code.find('"', at + 1) - at - 1);
}

// Calls visit with the place after each occurrence of the word.
template <class Visit>
void forEachWord(std::string_view code, std::string_view word, Visit visit) {
    for (size_t at = code.find(word); at != code.npos; at = code.find(word, at + 1))
        if (at == 0 || !isName(code[at - 1])) visit(at + word.size());
}

// Messages that nobody sends, or nobody hears.
std::set<std::string> looseMessages() {
    std::string all;
    for (const char* ending : {".cpp", ".h"})
        forEachFile({"engine", "game", "tools"}, ending, [&](std::string_view code) { all += code; });
    std::set<std::string> names, loose;
    forEachWord(all, "Message<", [&](size_t at) {
        for (int depth = 1; depth > 0; ++at) depth += (all[at] == '<') - (all[at] == '>');
        if (all[at] != ' ') return;  // a reference to one
        for (std::string name; all[at] != ';'; name.clear()) {
            while (!isName(all[at])) ++at;
            while (isName(all[at])) name += all[at++];
            names.insert(name);
        }
    });
    for (const std::string& name : names) {
        int uses = 0, heard = 0;
        forEachWord(all, name, [&](size_t at) {
            if (isName(all[at])) return;
            ++uses;
            heard += all.compare(at, 5, ".add(") == 0;
        });
        const int declared = 1;
        if (heard == 0 || uses == declared + heard) loose.insert(name);
    }
    return loose;
}

// "Popup.Close" and the like.
std::set<std::string> unboundOperations() {
    std::set<std::pair<std::string, std::string>> bound;  // class and operation
    forEachFile({"content"}, ".xml", [&](std::string_view text) {
        for (size_t at = text.find('.'); at != text.npos; at = text.find('.', at + 1)) {
            size_t begin = at, end = at + 1;
            while (begin > 0 && isName(text[begin - 1])) --begin;
            while (end < text.size() && isName(text[end])) ++end;
            bound.emplace(text.substr(begin, at - begin), text.substr(at + 1, end - at - 1));
        }
    });
    std::set<std::string> unbound;
    const auto check = [&](const ClassInfo& owner) {
        for (const OperationInfo& operation : owner.ownOperations())
            if (std::ranges::none_of(bound, [&](const auto& use) {
                    const ClassInfo* user =
                        use.second == operation.name ? ClassInfo::find(use.first) : nullptr;
                    return user && user->isA(owner);
                }))
                unbound.insert(concat(owner.name(), ".", operation.name));
    };
    // What the 2D engine offers needs no user in this game.
    forEachFile({"engine", "game"}, ".cpp", [&](std::string_view code) {
        forEachWord(code, "DESCRIBE(", [&](size_t at) {
            if (const ClassInfo* described = ClassInfo::find(code.substr(at, code.find(')', at) - at)))
                check(*described);
        });
    });
    return unbound;
}

// That the code plays by a key of its own.
std::set<std::string> missingSounds() {
    std::set<std::string> missing;
    forEachFile({"engine", "game", "tools"}, ".cpp", [&](std::string_view code) {
        for (std::string_view call : {"playSound(", "stopSound("})
            forEachWord(code, call, [&](size_t at) {
                for (int depth = 1; depth > 0 && at < code.size(); ++at) {
                    depth += (code[at] == '(') - (code[at] == ')');
                    const std::string_view key = quoted(code, at);
                    if (key.empty()) continue;
                    if (!fs::exists(concat(JEWELS_DATA "/sounds/", key, ".ogg"))) missing.emplace(key);
                    at += key.size() + 1;
                }
            });
    });
    return missing;
}

}  // namespace

TEST(LooseEnds, AreNone) {
    std::set<std::string> loose = looseMessages();
    loose.merge(unboundOperations());

    EXPECT_THAT(loose, testing::IsEmpty()) << "what has one end only is to be removed, or gets the other";
    EXPECT_THAT(missingSounds(), testing::IsEmpty());
}
