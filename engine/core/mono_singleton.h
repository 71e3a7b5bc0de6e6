// Components of which the game has one: found in the scene or made, and kept across scene changes. What isn't
// a component is a Singleton (singleton.h).
#pragma once

#include "platform/scene/world.h"

namespace engine {

using namespace platform;

//   class Recorder : public MonoSingleton<Recorder> {
//       COMPONENT(Recorder, MonoSingletonBase)
//
// A class that overrides onCreate decides itself whether it survives scenes.
class MonoSingletonBase : public Component {
    COMPONENT(MonoSingletonBase, Component)
  public:
    void onCreate() override;

  protected:
    virtual void init() {}
};

template <class T>
class MonoSingleton : public MonoSingletonBase {
  public:
    static T& instance() {
        static Ref<T> instance;
        if (T* known = instance.get(); known && !known->isDestroying()) return *known;
        T* found = findComponent<T>();
        if (!found) found = &createObject("Singleton of" + T::staticClass().name()).template add<T>();
        instance = found;
        return *found;
    }
};

}  // namespace engine
