/*
 * Gives a signed-in player a display name before the map opens. Appear skips the form if the
 * profile has a name; otherwise the two controls are wired in OnPrefabLoaded and ChangeUsername
 * sends what was typed. Success leads to the overworld, while an error leaves the form open for
 * another try.
 */
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;

namespace PawBrawl.Modes.ActionWorld.Entry;

/// <summary>Asks who has no name yet for one. All others go straight on to the map.</summary>
[StateOf<GameAppState>]
public sealed class AvatarCreationState() : WorldMenuState(EAppState.AvatarCreation, "")
{
    InputField m_UsernameInputfield = null!;
    Button m_ValidateButton = null!;

    protected override void Appear()
    {
        // A missing profile counts as a missing name, so the form appears then too.
        if (string.IsNullOrEmpty(PlayFabAuthService.PlayerProfile?.DisplayName)) base.Appear();
        else GoToOverworld();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        // Off at first, because the field's Changed event alone switches it on.
        if (FindComponent(out m_ValidateButton, "ValidateButton")) m_ValidateButton.Interactable = false;
        if (FindComponent(out m_UsernameInputfield, "UsernameInputfield")) m_UsernameInputfield.Changed += OnValueChanged;
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("Back")) OnBack();
        else if (button.Name.Contains("Validate")) ChangeUsername();
        else return false;
        return true;
    }

    void OnValueChanged(string name)
    {
        if (m_ValidateButton != null) m_ValidateButton.Interactable = name.Length > 0;
    }

    void ChangeUsername()
    {
        LoadingScreen.Instance.Show();
        new UpdateDisplayName(m_UsernameInputfield.Live()?.Value ?? "").Send(result =>
        {
            LoadingScreen.Instance.Hide();
            // The local profile takes the name from the answer, so that Appear finds it the next
            // time and does not ask again.
            if (PlayFabAuthService.PlayerProfile is { } profile) profile.DisplayName = result.DisplayName;
            GoToOverworld();
        }, static error =>
        {
            LoadingScreen.Instance.Hide();
            PlayFabErrorHelper.ShowError(error);
        });
    }

    void GoToOverworld() => SelectScene(EGameScene.Overworld);

    /// <summary>Signed out, and from the start again.</summary>
    void OnBack() => CloseWithFade(() =>
    {
        CloseAllStackedBackgroundStates(true);
        PlayFabAuthService.Instance.Logout();
        Reload();
    });
}
