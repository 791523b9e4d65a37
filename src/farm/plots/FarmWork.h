#pragma once

/// Has the player's character do what is queued on plots (`FarmlandData`). An action lasts from the moment in
/// which the player takes up a tool until all is done, or can't be done: see `events/FarmEvents.h`.
namespace FarmWork {

/// Whatever begins an action also has it end, by work or by `finishAction`.
void beginAction();
void finishAction();

/// Works off the queue of the domain on which the player stands; an empty one ends the action.
void Begin();
/// One plot: the character stands beside it and takes its time.
void beginOnceFarmAction();
/// Plot after plot, hardly stopping.
void beginMultiFarmAction();
/// Nothing more is begun.
void Interrupt();

// Without a drag, on the player's own farm

/// Digs up to six plots near the player.
void AutoFormat();
/// Sows each kind of seed that the player has, once.
void AutoSowSeed();
/// The same with seeds of special crops.
void AutoSowSeed2();
/// Harvests all that is ripe.
void AutoReap();

}  // namespace FarmWork
