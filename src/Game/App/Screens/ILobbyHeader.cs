namespace PawBrawl.App.Screens;

/// <summary>The bar over all lobby screens, which each of them sets up as it comes to the front.</summary>
public interface ILobbyHeader
{
    SceneObject Object { get; }

    /// <summary>The bar works as long as this is in front.</summary>
    FSMState? Screen { set; }
    void SetActiveBackButton(bool show, string titleId);
    void SetActiveCollectables(bool show);
    void SetActiveSettings(bool show);
    void SetActiveMailButton(bool show);
    void SetActiveHomeButton(bool show);
    void SetActiveSettingsButton(bool show);
    void SetActiveBattery(bool show);
    void AddListenerToBackButton(Action pressed);
    void AddListenerToHomeButton(Action pressed);
    void AddListenerToMailButton(Action pressed);
    void AddListenerToSettingsButton(Action pressed);
    void AddListenerToCollectableButton(Action pressed);
    void AddListenerToCoinButton(Action pressed);
    void SetActive(bool show);
    void SetInteractable(bool enable);
}
