// Objects of which the game has one. Singleton<T> is made on first use and lives as long as the program;
// MonoSingleton<T> is a component that is found in the scene or made, and survives scene changes.
#pragma once

#include "platform/scene/world.h"

namespace engine {

using namespace platform;

template <class T>
class Singleton {
  public:
    static T& Instance() {
        static T instance;
        return instance;
    }
};

// For components:
//
//   class Recorder : public MonoSingleton<Recorder> {
//       COMPONENT(Recorder, MonoSingletonBase)
//
// A class that overrides onCreate decides itself whether it survives scenes.
class MonoSingletonBase : public Component {
    COMPONENT(MonoSingletonBase, Component)
  public:
    void onCreate() override;

  protected:
    virtual void Init() {}
};

template <class T>
class MonoSingleton : public MonoSingletonBase {
  public:
    static T& Instance() {
        static Ref<T> instance;
        if (T* known = instance.get(); known && !known->isDestroying()) return *known;
        T* found = findComponent<T>();
        if (!found) found = &createObject("Singleton of" + T::staticClass().name()).template add<T>();
        instance = found;
        return *found;
    }
};

}  // namespace engine
