// A talking portrait. It mumbles one of its lines and moves its mouth as long as that takes.
#include "platform/base/clock.h"
#include "platform/drawing/sprite_renderer.h"
#include "platform/sound/audio_source.h"

namespace game {

using namespace platform;

class ExplorerHead : public Component {
    COMPONENT(ExplorerHead, Component)
  public:
    std::vector<Sound> Mumbles;
    std::vector<Picture> TalkSprites;  // from the closed mouth to the wide open one

    void Mumble(int index);

  private:
    Sequence talk(float duration);

    SequenceHandle talking_;
};

DESCRIBE(ExplorerHead) {
    c.field("Mumbles", &ExplorerHead::Mumbles).field("TalkSprites", &ExplorerHead::TalkSprites);
    c.operation("Mumble", &ExplorerHead::Mumble);
}

void ExplorerHead::Mumble(int index) {
    constexpr float durations[] = {1.1f, 1.2f, 2.5f, 1.6f, 2.0f};
    auto& source = *object().get<AudioSource>();
    source.setClip(Mumbles.at(size_t(index)));
    source.play();
    talking_.stop();  // what it said before
    if (size_t(index) < std::size(durations)) talking_ = start(talk(durations[index]));
}

Sequence ExplorerHead::talk(float duration) {
    constexpr float frame = 0.08f;
    SpriteRenderer& mouth = *object().get<SpriteRenderer>();
    const double end = Clock::shared().now() + duration;
    // Open and shut again, the widest and the narrowest twice.
    const size_t open = TalkSprites.size() - 1;
    for (size_t step = 0; Clock::shared().now() < end; step = (step + 1) % (2 * open)) {
        mouth.picture = TalkSprites[step < open ? step + 1 : 2 * open - step];
        co_await seconds(frame);
    }
    mouth.picture = TalkSprites[0];
}

}  // namespace game
