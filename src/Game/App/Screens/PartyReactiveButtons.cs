using PawBrawl.Engine.Interface;

namespace PawBrawl.App.Screens;

/// <summary>Keeps those buttons of a lobby screen off that must not be pressed while a party is forming or runs.</summary>
public sealed class PartyReactiveButtons : TQObject
{
    readonly List<Button> m_DisabledButtonsInParty = [];
    bool m_IsOff;

    /// <summary>A party is forming or runs.</summary>
    public static Func<bool>? IsInParty { get; set; }

    public void Add(Button button) => m_DisabledButtonsInParty.Add(button);

    public void Clear()
    {
        m_DisabledButtonsInParty.Clear();
        m_IsOff = false;
    }

    public void DisablePartyReactiveButtons() => SetInteractable(false);
    public void EnablePartyReactiveButtons() => SetInteractable(true);

    public override void Update()
    {
        base.Update();
        if (IsInParty?.Invoke() == true) DisablePartyReactiveButtons();
        // Somebody else may keep them off for a reason of his own, such as the tour of the lobby.
        else if (m_IsOff) EnablePartyReactiveButtons();
    }

    void SetInteractable(bool interactable)
    {
        m_IsOff = !interactable;
        foreach (var button in m_DisabledButtonsInParty)
            if (button) button.Interactable = interactable;
    }
}
