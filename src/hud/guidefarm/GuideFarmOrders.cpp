// What Greta asks for, as the lesson about neighbours shows it: first the button, then the order.

#include "hud/guidefarm/UIGuideFarm_T1.h"
#include "ui/UIManager.h"

/// The order. Its button closes it.
class UIGuideFarm_T2 : public UIBase {
public:
    void Bind(Binder& bind) override {
        UIBase::Bind(bind);
        BIND_HANDLERS(bind, ClickHelpOrder);
    }

private:
    void ClickHelpOrder() { Close(); }
};
COMPONENT(UIGuideFarm_T2);

/// The button. With it the like can be given.
class UIGuideFarm_T3 : public UIBase {
public:
    void Bind(Binder& bind) override {
        UIBase::Bind(bind);
        BIND_HANDLERS(bind, ClickHelpOrder);
    }

protected:
    void Init() override {
        if (auto* farm = UIGuideFarm_T1::Instance()) farm->ResetLike();
    }

private:
    void ClickHelpOrder() { UIManager::OpenUI<UIGuideFarm_T2>(); }
};
COMPONENT(UIGuideFarm_T3);
