#pragma once

#include <cstdint>

/// What the client knows of the logged-in player. Each feature has a class of its own for its share; there is
/// one object of each, made when somebody first asks for it:
///
///     PlayerData::Of<GuildData>().GetGuildRank(playerId);
///
/// References to it stay valid for good. A class is a plain value: a fresh one says what holds for a player
/// of whom nothing is known yet. What it takes from the tables it reads in `void Init()`.
/// Its source file says `PLAYER_PART(GuildData);`, for which it includes `player/PlayerPart.h`. A class that
/// one source file alone knows needs nothing but that header.
class PlayerData {
public:
    template <class T>
    static T& Of();

    /// Before anything is asked for a player: what was known of another one is forgotten, in place. Signals
    /// keep their listeners, and `OnAnotherAccount` is raised.
    static void EnterGame(std::uint64_t account);
    /// Forgets everything.
    static void Reset();

private:
    class PartBase {
    public:
        PartBase();
        /// Runs `Init` once, before the first use.
        void Begin();
        virtual void Forget() = 0;

    protected:
        virtual void Init() = 0;
        ~PartBase() = default;

    private:
        friend PlayerData;
        bool _begun = false;
        PartBase* _next;
    };

    template <class T>
    struct Part;

    static PartBase* _parts;
};
