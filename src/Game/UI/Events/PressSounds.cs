using PawBrawl.Engine.Interface;
using PawBrawl.Services.Screens;

namespace PawBrawl.UI.Events;

/// <summary>What pressing a control sounds like, where its name and look would not tell. Left empty, its owner makes the sounds.</summary>
public sealed class PressSound : Component
{
    [Setting] SoundEvent m_Sound, m_Refused;

    internal SoundEvent For(bool answers) => answers ? m_Sound : m_Refused;
}

/// <summary>
/// Lets every press in the menus be heard. Names mean the same on all screens, so they decide, and after them the look.
/// </summary>
public static class PressSounds
{
    /// <summary>The first that a button's name contains.</summary>
    static readonly (string Word, Guid Sound)[] s_Words =
    [
        ("Close", EFmodEvent.Menu_Cancel), ("Cancel", EFmodEvent.Menu_Cancel), ("ShopNo", EFmodEvent.Menu_Cancel), ("Later", EFmodEvent.Menu_Cancel),
        ("BackButton", EFmodEvent.Menu_Transition_Back), ("Home", EFmodEvent.Menu_Transition_Back),
        ("NextLevel", EFmodEvent.Menu_ButtonPress_Play), ("Next", EFmodEvent.Menu_Transition_Next),
        ("ShopButton", EFmodEvent.Menu_Transition_ShopEnter), ("UnlockButton", EFmodEvent.Menu_ButtonPress_Unlock),
        ("Valid", EFmodEvent.Menu_ButtonPress_Confirm), ("Retry", EFmodEvent.Menu_ButtonPress_Confirm),
    ];

    public static void Play(Control control)
    {
        // Presses do nothing while the interface is locked, so they are silent too.
        if (RegisterUI.IsLockedUIEvents || BlackFader.IsFading) return;
        var sound = control.Get<PressSound>() is { } own ? own.For(control.IsInteractable)
            : control.IsInteractable ? new SoundEvent(Of(control))
            : control.Interactable ? default : new SoundEvent(EFmodEvent.Menu_ButtonPress_Locked);
        sound.Play();
    }

    public static Guid Of(Control control) => control switch
    {
        Toggle { Joined: not null } => EFmodEvent.Menu_SelectMenuItem,
        Toggle => EFmodEvent.Menu_ButtonPress_Checkbox,
        Button => Array.Find(s_Words, word => control.Name.Contains(word.Word)) is { Word: not null } known ? known.Sound : Of(control.Name, control.Get<Image>()?.Style),
        _ => EFmodEvent.Menu_ButtonPress_Select,
    };

    static Guid Of(string name, string? look) => (name, look) switch
    {
        ("Back", _) => EFmodEvent.Menu_Transition_Back,
        ("Play", _) or (_, "hero") => EFmodEvent.Menu_ButtonPress_Play,
        (_, "leaf" or "sun") => EFmodEvent.Menu_ButtonPress_Confirm,
        _ => EFmodEvent.Menu_ButtonPress_Select,
    };
}
