#include "account/overlay/UIHintLoading.h"
#include "account/sdk/BraskData.h"
#include "account/sdk/JUXSDKManager.h"
#include "activities/LoginEventService.h"
#include "engine/core/Log.h"
#include "session/StateManager.h"
#include "session/SysPluginNet.h"
#include "session/UISessionOver.h"
#include "shop/store/StorePurchase.h"
#include "states/UILoading.h"
#include "ui/UIManager.h"

/// Logs the player's account in. It stays when there is something to read or to answer first: those prompts
/// lead on by themselves.
class StateLoginJUX : public StateBase {
public:
    void Init(StateBase*) override {
        // What belongs to the login before: its connection, and the question how to go on after its end.
        SysPluginNet::Sys_CloseConnect();
        UISessionOver::Forget();
        UIHintLoading::Load({this, [this] {
                                 Reset();
                                 UIManager::CloseUI<UILoading>();
                                 if (UIHintLoading* overlay = UIHintLoading::Instance())
                                     overlay->object->SetActive(true);
                             }});
    }

    void Reset() override {
        initDataStateLoginJUX();
        startInitBrask();
    }

private:
    static void initDataStateLoginJUX() {
        LoginEventService::checkAgreement = true;
        BraskData::Instance().ResetBrask();
    }

    void startInitBrask() {
        BraskData& account = BraskData::Instance();
        account.UpdateCheckMsgFlag(false);
        if (account.IsExpiredLogin) {
            UIHintLoading* overlay = UIHintLoading::Instance();
            if (overlay && account.IsKickExpiredLogin) return overlay->ShowExpiredAccount();
            if (overlay) return overlay->ShowExpiredLoginHint();
            Log::Error("UIHintLoading is Null! Need Something To DO!!");
            account.UpdateSessionExpiredStatus(false);
        }
        JUX::JUXSDKManager::Instance().Init({this, &StateLoginJUX::InitBraskFinish});
    }

    void InitBraskFinish() {
        StorePurchase::LoadProducts();
        if (!BraskData::Instance().HasCheckMsgFlag) StateManager::ChangeState<StateDownload>();
    }
};

STATE(StateLoginJUX);
