// A talking portrait. It mumbles one of its lines and moves its mouth as long as that takes.
#include "platform/base/clock.h"
#include "platform/drawing/sprite_renderer.h"
#include "platform/sound/audio_source.h"

namespace game {

class ExplorerHead : public Component {
    COMPONENT(ExplorerHead, Component)
  public:
    std::vector<Sound> mumbles;
    std::vector<Picture> talkSprites;  // from the closed mouth to the wide open one

    void mumble(int index);

  private:
    Sequence talk(float duration);

    SequenceHandle talking_;
};

DESCRIBE(ExplorerHead) {
    c.field("mumbles", &ExplorerHead::mumbles).field("talkSprites", &ExplorerHead::talkSprites);
    c.operation("Mumble", &ExplorerHead::mumble);
}

void ExplorerHead::mumble(int index) {
    constexpr float durations[] = {1.1f, 1.2f, 2.5f, 1.6f, 2.0f};
    auto& source = *object().get<AudioSource>();
    source.setClip(mumbles.at(size_t(index)));
    source.play();
    talking_.stop();  // what it said before
    if (size_t(index) < std::size(durations)) talking_ = start(talk(durations[index]));
}

Sequence ExplorerHead::talk(float duration) {
    constexpr float frame = 0.08f;
    SpriteRenderer& mouth = *object().get<SpriteRenderer>();
    const double end = Clock::shared().now() + duration;
    // Open and shut again, the widest and the narrowest twice.
    const size_t open = talkSprites.size() - 1;
    for (size_t step = 0; Clock::shared().now() < end; step = (step + 1) % (2 * open)) {
        mouth.picture = talkSprites[step < open ? step + 1 : 2 * open - step];
        co_await seconds(frame);
    }
    mouth.picture = talkSprites[0];
}

}  // namespace game
