#pragma once

#include <memory>
#include <vector>

#include "ui/UIBase.h"
#include "ui/widgets/TeachMarkItemInterface.h"

class Animator;
class Button;
class Graphic;
class Picture;
class RenderTexture;
class ScrollView;
class Text;

/// A thing that goes into the block maker: in one of its places, or in the list of what the player has.
class UIBlockMakerMaterial : public Component, public TeachMarkItemInterface {
public:
    /// Empty for the key 0.
    void Setup(std::int32_t itemKey, std::int32_t count, Callback<void()> onClick);
    void SetOnClick(Callback<void()> onClick) { _onClick = std::move(onClick); }
    void SetFocus(bool focused) { _focusMark->SetActive(focused); }
    std::int32_t GetPKey() const override { return _Pkey; }
    /// Its kind, from 1 on, gives it its background.
    void SetType(std::int32_t type);
    std::int32_t _Type() const { return _type; }

    void Bind(Binder& bind) override;

private:
    void Click() {
        const Callback<void()> onClick = _onClick;  // it may be given another
        onClick();
    }

    Ref<Picture> _icon;
    Ref<Text> _name, _num;
    Ref<Object> _focusMark;
    std::vector<Ref<Graphic>> _BGs;
    Callback<void()> _onClick;
    std::int32_t _Pkey = 0, _type = 0;
};

/// Makes land out of six things. Somebody stands beside it and has an opinion.
class UIBlockMaker : public UIBase {
public:
    enum class Status {
        PrepareMaterial,
        UIblockMaker,  // begins to work: goes on as `BlockMaking`
        BlockMaking,
        BlockMakingFinish,
        BlockFinish  // the result is on show
    };

    static UIBlockMaker* Instance() { return _instance; }
    /// When the work is over, in seconds of server time.
    static inline std::uint64_t _FinishTime = 0;

    void SetStatus(Status status, bool smooth);
    void SetResult(std::int32_t itemKey, std::int32_t count);
    /// So many of a kind go in.
    static std::int32_t GetMaxCountByType(std::int32_t type);

    void Bind(Binder& bind) override;

protected:
    void Init() override;
    void RegisterEvent() override;
    void UnregisterEvent() override;
    void Update() override;

private:
    using Materials = std::vector<std::int32_t>;

    void UpdateStatus();
    void UpdateTalk();
    static std::string GetPointText(std::int32_t points);

    // What goes in
    void UpdateList(std::int32_t type);
    void UpdateMaterial();
    void AddMaterial(std::int32_t key);
    void RemoveMaterial(std::int32_t key);
    void RemoveAllMaterial();
    void FocusNext();
    std::int32_t CountOfType(std::int32_t type) const;
    UIBlockMakerMaterial* GetMaterialSlotByType(std::int32_t type) const;
    bool IsFull() const { return _materialPkeys.size() >= 6; }

    // Who stands there
    void CreateRenderTexture();
    void ReleaseRenderTexture();
    /// They work, or wait.
    void UpdateRenderTexture();
    void SetActorAnimator(std::int32_t motionKey);

    static std::uint64_t TimeLeft();
    void AddRandomMaterial();
    void BtnClick_Submit();
    void BtnClick_Boost();
    void BtnClick_GetResult();
    void BtnClick_CloseResult() { SetStatus(Status::PrepareMaterial, true); }

    static constexpr const char* _modelPath = "Character/NPC/UI/NPC_012_A1_UI";
    static inline Ref<UIBlockMaker> _instance;

    Ref<Animator> _animator;
    std::vector<Ref<UIBlockMakerMaterial>> _materials;
    Ref<UIBlockMakerMaterial> _listItem;
    Ref<ScrollView> _list;
    Ref<Object> _listRoot, _nothing, _randomMaterial, _talkRoot;
    Ref<Button> _submit;
    Ref<Text> _costCoin, _makeingTime, _boostCash, _talkText, _resultText;
    Ref<Picture> _rawImage, _resultIcon;
    std::shared_ptr<RenderTexture> _renderTexture;

    Status _status = Status::PrepareMaterial;
    std::int32_t _curListType = 0;  // the kind that is listed; 0 for none
    Materials _materialPkeys;       // kind by kind
};

/// Lies behind the block maker.
class UIBlockMaker_Background : public UIBase {};
