// Components of which the game has one: found in the scene or made, and kept across scene changes. What isn't
// a component is a Singleton (singleton.h).
#pragma once

#include "platform/scene/world.h"

namespace engine {

//   class Recorder : public SingletonComponent<Recorder> {
//       COMPONENT(Recorder, SingletonComponentBase)
//
// A class that overrides onCreate decides itself whether it survives scenes.
class SingletonComponentBase : public Component {
    COMPONENT(SingletonComponentBase, Component)
  public:
    void onCreate() override;

  protected:
    virtual void init() {}
};

template <class T>
class SingletonComponent : public SingletonComponentBase {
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
