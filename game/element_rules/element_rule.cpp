#include "game/element_rules/element_rule.h"

namespace game {

std::vector<ElementRule::Answers>& ElementRule::all() {
    static std::vector<Answers> rules;
    return rules;
}

ElementRule::ElementRule(const Answers& answers) { all().push_back(answers); }

}  // namespace game
