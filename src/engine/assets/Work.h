#pragma once

#include <memory>

#include "engine/assets/Assets.h"

namespace Assets {

/// Something that goes on in the arrivals of later frames: a load, a scene, a download.
struct Work {
    virtual ~Work() = default;
    /// Once a frame, until it gives 1. An exception ends the work.
    virtual float Step() = 0;
    /// Tells the result, exactly once.
    virtual void Report() = 0;
};

Loading Begin(std::unique_ptr<Work> work);

/// From now on loads take as many frames as other threads need for their pictures and sounds. Before, as in
/// tests, whose frames take no time, each takes one, and whoever needs the pixels waits.
void AwaitPictures(bool await);

/// Calls in a later frame.
Loading AnswerLater(std::function<void()> call);

}  // namespace Assets
