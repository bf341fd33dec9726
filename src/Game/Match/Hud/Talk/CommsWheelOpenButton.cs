using PawBrawl.Engine.Interface;
using PawBrawl.Match.Hud.Buttons;
using PawBrawl.UI.Effects;

namespace PawBrawl.Match.Hud.Talk;

/// <summary>Opens the wheel. After a message it refills first.</summary>
public sealed class CommsWheelOpenButton : TQBehaviour
{
    const float c_Shine = 0.5f;

    SliderImageFiller m_SliderImg = null!;
    TQShinyEffect m_ShinyEffect = null!;
    Button? m_Button;
    bool m_CooldownStarted, m_IsLocked;
    float m_CooldownDuration, m_CooldownTime;

    public Button? Button => m_Button != null ? m_Button : m_Button = Get<Button>();

    /// <param name="duration">Seconds.</param>
    public void StartCooldown(float duration) => (m_CooldownDuration, m_CooldownTime, m_CooldownStarted) = (duration, 0, true);

    public void UpdateFillAmountAndInteraction(float fill)
    {
        fill = Math.Clamp(fill, 0, 1);
        m_SliderImg.Live()?.SetFillAmount(fill);
        if (Button != null) Button.Interactable = fill >= 1 && !m_IsLocked;
    }

    /// <summary>It stays closed, also when it has refilled meanwhile.</summary>
    public void Lock(bool isLocked)
    {
        m_IsLocked = isLocked;
        if (Button != null) Button.Interactable = !isLocked && !m_CooldownStarted;
    }

    /// <summary>It can be pressed again, unless there is a reason why not.</summary>
    public void Unlock() => Lock(m_IsLocked);

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_SliderImg, "CDSliderImageFiller");
        FindComponent(out m_ShinyEffect, "CustomShinyEffect");
        UpdateFillAmountAndInteraction(1);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!m_CooldownStarted) return;
        m_CooldownTime += World.Clock.Delta;
        float part = m_CooldownDuration > 0 ? m_CooldownTime / m_CooldownDuration : 1;
        UpdateFillAmountAndInteraction(part);
        if (part < 1) return;
        m_CooldownStarted = false;
        m_ShinyEffect.Live()?.Play(c_Shine);
    }
}
