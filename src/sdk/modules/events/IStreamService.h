#pragma once

namespace JUX {

class EventPacket;

/// Records events until they are uploaded. The game supplies it. Neither operation says how it went.
class IStreamService {
public:
    virtual ~IStreamService() = default;
    virtual void Flush() = 0;
    virtual void Write(const EventPacket& packet) = 0;
};

}  // namespace JUX
