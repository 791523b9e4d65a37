#pragma once

#include <string>

#include "engine/core/Binder.h"

class Text;

/// Offers a newer version of the program, or insists on it.
class UIHintUpdate : public Component {
public:
    void Setup(std::string desc, std::string storeURL, bool force);
    void Bind(Binder& bind) override;

private:
    void OnClickOK();
    void OnClickCancel();

    Ref<Text> _desc;
    Ref<Object> _Cancel;
    std::string _storeURL;
};
