/*
 * Lets the player enter or generate a display name and holds next back until the name is settled.
 * OnPrefabLoaded builds the input and fills in the current name; OnNextButtonClicked then accepts
 * an unchanged name, refuses an invalid one locally, or sends a new one to the service. The
 * loading screen covers both the generation and the request, so each of their outcomes has to hide
 * it.
 */
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Backend.Hosted;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Login;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;

namespace PawBrawl.Menus.AvatarCreation;

/// <summary>What others call the player. He may keep the name he has been given.</summary>
[StateOf<AvatarCreationMenuState>]
public sealed class NameInputMenuState() : BaseAvatarCreationMenuState(EPBAppState.NameInputMenu)
{
    /// <summary>
    /// Null until the prefab has loaded; next must not be clicked earlier.
    /// </summary>
    NameInputRenderer m_NameInput = null!;

    static string PlayerName => ClientPlayFabManager.PlayerProfile.DisplayName ?? "";

    /// <summary>Goes on once the services have agreed to the name.</summary>
    public override void OnNextButtonClicked(Action? valid, Action? error)
    {
        string name = m_NameInput.Value;
        // An unchanged name needs neither validation nor a request. The length check keeps an
        // empty input from passing as unchanged when the profile has no name.
        if (name.Length > 0 && name == PlayerName)
        {
            valid?.Invoke();
            return;
        }
        if (!m_NameInput.IsValid)
        {
            // Makes the input show its state, so that the player sees why he is held back.
            m_NameInput.UpdateValidation();
            error?.Invoke();
            return;
        }
        LoadingScreen.Instance.Show();
        new UpdateDisplayName(name).Send(result =>
        {
            LoadingScreen.Instance.Hide();
            // The service's version of the name is stored, not the text typed, and it is stored
            // even if the player has left meanwhile.
            ClientPlayFabManager.PlayerProfile.DisplayName = result.DisplayName;
            // The answer may come after the screen was left; going on then would move the player
            // from wherever he is now.
            if (Active) valid?.Invoke();
        }, fault =>
        {
            LoadingScreen.Instance.Hide();
            PlayFabErrorHelper.ShowError("AvatarCreationValidateNameError", fault);
            error?.Invoke();
        });
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        m_NameInput = AddStateRenderer<NameInputRenderer>(m_GuiPrefab, "NameInputSection");
        if (m_NameInput.Selectable is InputField field) field.SetSilently(PlayerName);
        // Passes the rule for names, then what to do when a generation starts, succeeds and fails.
        // A failure is shown at the input itself and leaves the player free to type a name.
        m_NameInput.Initialize(RegistrationRules.IsNameValid, () => LoadingScreen.Instance.Show(Localization.GetLocalizedText("UsernameGeneration")), static _ => LoadingScreen.Instance.Hide(), _ =>
        {
            LoadingScreen.Instance.Hide();
            m_NameInput.DisplayErrorMessage(Localization.GetLocalizedText("AvatarCreationGenerateNameError"));
        });
    }
}
