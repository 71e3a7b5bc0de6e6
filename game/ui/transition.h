// Changes scenes behind the loading picture (content/templates/UI/Loading). While it is up, windows don't
// open and the board takes no touches.
//
//   Transition::loadLevel("PlayNew");
#pragma once

#include <optional>
#include <string>

#include "engine/core/message.h"
#include "platform/scene/object.h"

namespace game {

// Another scene is there, which was asked for with this window: "ShopLife", "tower".
inline const engine::Message<const std::string&> arrived;

class Transition : public Component {
    COMPONENT(Transition, Component)
  public:
    // `windowToOpen` is what the map opens on arrival: "ShopLife", "tower", or nothing. Without the picture
    // the scene changes at once. False while another change has yet to happen; one that is asked for
    // afterwards waits until the picture has gone.
    static bool loadLevel(std::string_view scenename, std::string_view windowToOpen = {},
                          bool showLoading = true);

    // From the launch scene, which shows the loading picture already: it only fades away.
    static void loadFirst(std::string_view scenename);

    static bool isLoading();  // the picture is up

    void onCreate() override;

  private:
    struct Change {
        std::string scene, windowToOpen;
        bool showLoading;
        bool covered = false;  // the picture is there
    };
    static inline Ref<Transition> current_;
    static Transition& instance();
    void begin(Change change);
    Sequence changeScenes();
    Sequence cover();
    Sequence uncover();

    std::optional<Change> next_;  // asked for, and not loaded yet
    bool running_ = false;
    Ref<Object> canvas_, loadingImage_;
    Ref<Object> name_;     // of the game, while it starts
    Ref<Object> loading_;  // what moves on the picture, another one each time
};

}  // namespace game
