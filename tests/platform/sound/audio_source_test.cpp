/*
 * Checks that a pooled object's sound starts whenever the object is switched on, stops when it is
 * switched off and can't be started while it is hidden.
 */
#include "platform/sound/audio_source.h"

#include "tests/platform/world_fixture.h"

namespace platform {
namespace {

class AudioSourceTest : public WorldTest {};

TEST_F(AudioSourceTest, PooledEffectSoundsEachTimeItIsSwitchedOn) {
    Template effect = makeTemplate("sparkle", R"(
        <object><AudioSource clip="collectTarget" volume="0.5" playWhenSwitchedOn="true"/></object>)");
    Object* object = clone(effect);
    ASSERT_TRUE(object);
    auto* source = object->get<AudioSource>();
    EXPECT_TRUE(source->playing());
    EXPECT_EQ(source->volume(), 0.5f);
    runSeconds(mixer().length(source->clip()));
    EXPECT_FALSE(source->playing());

    // The first round switches off a source that has run out, the second one that is still
    // sounding.
    for (int i = 0; i < 2; i++) {
        object->setActive(false);
        EXPECT_FALSE(source->playing());
        source->play();  // hidden objects are silent
        EXPECT_FALSE(source->playing());
        object->setActive(true);
        EXPECT_TRUE(source->playing());
    }
}

}  // namespace
}  // namespace platform
