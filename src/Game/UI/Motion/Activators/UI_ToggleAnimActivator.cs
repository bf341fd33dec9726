using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Motion;

/// <summary>Plays a toggle's animations and sounds when it is turned on or off.</summary>
public sealed class UI_ToggleAnimActivator : AnimActivator
{
    [Setting] Toggle? m_Toggle;
    [Setting] bool m_MirrorAnimWhenToggleIsTurnedOff = true;
    [Setting] bool m_TurnTextBold;
    [Setting] SoundEvent m_SoundToPlayWhenOff;

    public static string OnEventName => "_ON";
    public static string OffEventName => "_OFF";
    public static string EventName(bool isOn) => isOn ? OnEventName : OffEventName;

    protected override SoundEvent SoundToPlay => m_Toggle is { IsOn: true } || !m_SoundToPlayWhenOff.IsSet ? base.SoundToPlay : m_SoundToPlayWhenOff;

    /// <summary>Silent for a toggle that does not answer, and for one that another of its group replaces.</summary>
    public void LaunchToggleAnimation(bool isOn, bool forceIgnoreSound, Action? callback)
    {
        bool ignoreSound = forceIgnoreSound || m_Toggle is not { Interactable: true } || m_Toggle.Joined is { } group && (!isOn || group.AllowsNone);
        PlayAnimations(m_MirrorAnimWhenToggleIsTurnedOff && !isOn, EventName(isOn), callback, ignoreSound);
        if (m_TurnTextBold) Object.SetTextsBold(isOn);
    }

    public void PlayAnim() => LaunchToggleAnimation(m_Toggle is { IsOn: true }, false, null);

    public void SetIsOnWithoutNotify(bool isOn, bool isWithoutAnim)
    {
        // It may be set before it is first shown.
        if (m_Toggle == null) m_Toggle = Object.GetBelow<Toggle>(includeInactive: true);
        if (m_Toggle == null) return;
        if (!isWithoutAnim && m_Toggle.IsOn != isOn) LaunchToggleAnimation(isOn, true, null);
        m_Toggle.SetSilently(isOn);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (m_Toggle == null) m_Toggle = Object.GetBelow<Toggle>();
    }
}

public static class UI_ToggleAnimActivatorHelper
{
    /// <summary>Sets a toggle that has an activator without telling it, its animations in step.</summary>
    public static void SmartSetIsOnWithoutNotify(Toggle toggle, bool isOn, bool isWithoutAnim)
    {
        toggle.Get<UI_ToggleAnimActivator>()?.SetIsOnWithoutNotify(isOn, isWithoutAnim);
        if (isWithoutAnim) toggle.Get<TicTacToggleAnimator>()?.InitLastFrame();
    }
}
