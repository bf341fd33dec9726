using PawBrawl.Engine.Interface;
using PawBrawl.UI.Motion;

namespace PawBrawl.Modes.ActionWorld.Facilities;

/// <summary>An offer over a door or over somebody: a press takes it.</summary>
public sealed class PopupUI : TQBehaviour
{
    UI_BaseAnimator? m_Animator;

    /// <summary>The one that can be pressed now; there is one at a time.</summary>
    public static PopupUI? Shown { get; private set; }

    /// <summary>Set by whoever makes the offer.</summary>
    [NotSetting] public Action? OnClick { get; set; }

    public void FireClick()
    {
        if (OnClick is not { } taken) return;
        new SoundEvent(EFmodEvent.Menu_SelectMenuItem).Play();
        m_Animator.Live()?.Play();
        taken();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (FindComponent<Button>(out var button, "ValidateButton")) button.Clicked += FireClick;
        m_Animator = Object.GetAll<UI_BaseAnimator>(includeInactive: true).Find(static animator => animator.AnimName == "Popup");
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Shown = this;
        new SoundEvent(EFmodEvent.Menu_UI_Appear1).Play();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        if (OnClick != null) new SoundEvent(EFmodEvent.Menu_UI_Disappear1).Play();
        OnClick = null;
        if (ReferenceEquals(Shown, this)) Shown = null;
    }
}
