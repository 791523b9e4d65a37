#include "engine/assets/Assets.h"
#include "engine/core/Binder.h"
#include "engine/ui/controls/Button.h"

/// A button that leads from a scene of its own into the sample scene.
class GameStart : public Component {
public:
    void Bind(Binder& bind) override { BIND_FIELDS(bind, _go); }

protected:
    void Start() override {
        if (!_go) return;
        _go->click.Add({this, [] { Assets::LoadScene("SampleScene2", Assets::SceneMode::Alone, {}); }});
    }

private:
    Ref<Button> _go;
};

COMPONENT(GameStart);
