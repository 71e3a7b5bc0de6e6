#include "engine/level/anim_play.h"

#include "engine/core/mono_singleton.h"
#include "engine/core/singleton.h"

namespace engine::AnimPlay {

namespace {

class AnimPlayHost : public MonoSingleton<AnimPlayHost> {
    COMPONENT(AnimPlayHost, MonoSingletonBase)
  public:
    Sequence callAfter(float time, std::function<void()> call) {
        co_await seconds(time);
        call();
    }
};
DESCRIBE(AnimPlayHost) {}

}  // namespace

void PlayAnim(ClipPlayer* anim, std::string_view name, std::function<void()> callBack) {
    if (!anim) {
        if (callBack) callBack();
        return;
    }
    const float length = anim->has(name) ? anim->length(name) : 0;
    if (anim->has(name)) anim->play(name);
    if (!callBack) return;
    AnimPlayHost& host = AnimPlayHost::Instance();
    host.start(host.callAfter(length, std::move(callBack)));
}

}  // namespace engine::AnimPlay
