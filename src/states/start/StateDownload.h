#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/assets/Assets.h"
#include "engine/core/time/Routine.h"
#include "session/StateBase.h"

/// Gets the content that isn't on the device yet, once the player has agreed, and then lets ordinary loads
/// begin. It saves power meanwhile: few frames, no world behind the bar.
class StateDownload : public StateBase {
public:
    void Init(StateBase* preState) override;
    void Del() override;

    /// Goes on with the group that is due. Buttons call it too.
    void StartLoading();
    /// Everything is on the device. Once so, always so.
    static bool _IsFinish() { return _isFinish; }

private:
    struct LabelData {
        const char* label;
        std::int64_t size = 0;  // bytes that are missing
    };

    void GetDownloadSize();
    void HandleSize(std::optional<std::int64_t> size);
    void HandleDownload(bool ok);
    Routine UpdateProgress();
    void Finish();
    void EnterLogin();

    std::vector<LabelData> _labelDatas{{"video"}, {"pk1"}};
    std::size_t _labelDataIndex = 0;  // the group whose size is asked, or that is loaded
    std::int64_t _totalSize = 0;
    Assets::Loading m_downloadHandle;
    bool m_isStartDownload = false;  // until the last group is there

    static inline bool _isFinish = false;
};
