#include "android/WebPage.h"

#include "engine/core/time/Arrivals.h"
#include "engine/system/Device.h"

bool WebPage::Load(const std::string& address) {
    if (!Device::OpenAddress(address)) return false;
    const Callback<void()> tell(this, [this] { finished(); });
    Arrivals::Post([=] { tell(); });
    return true;
}
