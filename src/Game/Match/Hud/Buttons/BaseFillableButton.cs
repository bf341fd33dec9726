using PawBrawl.Engine.Interface;
using PawBrawl.UI.Buttons;
using PawBrawl.UI.Effects;

namespace PawBrawl.Match.Hud.Buttons;

/// <summary>A round button of the match that fills up before it can be used, or waits after it was.</summary>
public abstract class BaseFillableButton : TQBehaviour
{
    const float c_ShineDuration = 0.5f;

    protected Image m_IconImg = null!, m_IconFillerImg = null!, m_StopIconImg = null!;
    protected SliderImageFiller m_SliderImg = null!;
    protected TQHoldingButton? m_TQHoldingButton;
    protected Button? m_Button;
    protected TQShinyEffect m_ShinyEffect = null!;
    SceneObject m_ButtonGo = null!;
    bool m_IsFull, m_IsBlocked;

    public bool IsBlocked() => m_IsBlocked;

    public void SetInteractable(bool isInteractable, bool displayStopIcon)
    {
        m_TQHoldingButton.Live()?.SetInteractable(isInteractable);
        if (!m_IsBlocked) ShowStopIcon(displayStopIcon && !isInteractable);
    }

    /// <summary>A blocked button keeps its sign, and does nothing, whatever else happens to it.</summary>
    public void Block(bool isBlock)
    {
        m_IsBlocked = isBlock;
        ShowStopIcon(isBlock);
    }

    /// <summary>For buttons that are charged: usable when full.</summary>
    public void UpdateFillAmountAndInteraction(float fill)
    {
        fill = Math.Clamp(fill, 0, 1);
        m_SliderImg.Live()?.SetFillAmount(fill);
        SetInteractable(fill >= 1, false);
        if (fill >= 1 == m_IsFull) return;
        m_IsFull = fill >= 1;
        m_ButtonGo.Live()?.SetActive(m_IsFull);
        if (m_IsFull) Shine();
    }

    protected void Shine() => m_ShinyEffect.Live()?.Play(c_ShineDuration);

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponents();
    }

    protected virtual void FindComponents()
    {
        FindComponent(out m_IconImg, "Icon");
        FindComponent(out m_IconFillerImg, "IconFiller", logError: false);
        FindComponent(out m_SliderImg, "CDSliderImageFiller");
        FindComponent(out m_ShinyEffect, "CustomShinyEffect");
        FindComponent(out m_StopIconImg, "StopIcon", setActive: false);
        FindGameObject(out m_ButtonGo, "Button", setActive: false, logError: false);
        m_TQHoldingButton = Get<TQHoldingButton>();
        m_Button = Get<Button>();
        m_TQHoldingButton.IsValid("BaseFillableButton.TQHoldingButton");
        m_Button.IsValid("BaseFillableButton.Button");
    }

    void ShowStopIcon(bool shown)
    {
        if (m_StopIconImg != null && m_StopIconImg.Object.Active != shown) m_StopIconImg.Object.SetActive(shown);
    }
}
