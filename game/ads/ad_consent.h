// What windows ask of the services that ask players what advertisements may know about them. The released
// game has neither; windows hide what would need them.
#pragma once

#include <functional>

#include "engine/core/message.h"
#include "engine/core/singleton.h"

namespace game {

inline const engine::Message<> consentGiven;  // for the first time

// The form of whoever shows the advertisements (AdRotator).
class AdConsentForm {
  public:
    static inline AdConsentForm* current = nullptr;
    virtual ~AdConsentForm() = default;

    // Whether the player has answered the form.
    virtual bool hasConsentAnswer() const = 0;
    // Forgets the answer and asks again, under a WaitWindow.
    virtual void askConsentAgain() = 0;
};

// The service in which players choose for each partner.
class ConsentForms : public engine::Singleton<ConsentForms> {
  public:
    bool isInitialized = false;         // it has started
    std::function<void()> showConsent;  // its first screen; filled by the service

    void showForm() const;
};

}  // namespace game
