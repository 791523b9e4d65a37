#pragma once

#include "sdk/core/framework/configuration/JUXConfiguration.h"

/// Configures the SDK for the game: its id, who runs the SDK's work, and who knows the player's character.
class DemoConfigurationProvider : public JUX::JUXConfigurationProvider {
public:
    DemoConfigurationProvider(std::string gameId, JUX::JUXQuenbyBehaviour* quenbyBehaviour,
                              JUX::JUXGameDelegate* gameDelegate)
        : JUXConfigurationProvider(std::move(gameId)),
          quenbyBehaviour(quenbyBehaviour),
          gameDelegate(gameDelegate) {}

    JUX::JUXQuenbyBehaviour* QuenbyBehaviour() const override { return quenbyBehaviour; }
    JUX::JUXGameDelegate* GameDelegate() const override { return gameDelegate; }

private:
    Ref<JUX::JUXQuenbyBehaviour> quenbyBehaviour;
    Ref<JUX::JUXGameDelegate> gameDelegate;
};
