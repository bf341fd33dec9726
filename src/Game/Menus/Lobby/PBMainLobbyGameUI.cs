/*
 * Keeps a bar of named parts that lobby screens show, hide and listen to through one shared
 * instance. FindComponents gathers the parts by name and hides all but the header; from then on
 * Show switches them, with m_Shown holding the wanted state. OnUpdate decides each frame whether
 * the header takes input at all, and OnUIButton hands a press to the one listener stored for that
 * button.
 */
using PawBrawl.App.Panels;
using PawBrawl.App.Screens;
using PawBrawl.Engine.Interface;
using PawBrawl.Services.Battery;
using PawBrawl.UI.Motion;

namespace PawBrawl.Menus.Lobby;

/// <summary>
/// The bar over the lobby's screens: back, money, mail, home, settings. It works for the screen in front alone, and for nobody
/// while something else covers the lobby.
/// </summary>
public sealed class PBMainLobbyGameUI : GameUI, ILobbyHeader
{
    const string c_Header = "CommonHeader", c_Back = "BackGroup", c_Coin = "CoinButton", c_CoinPrenium = "CoinPreniumButton", c_Settings = "SettingsContent",
        c_MailButton = "MailButton", c_HomeButton = "HomeButton", c_SettingsButton = "SettingsButton", c_Battery = "BatteryIcon";

    /// <summary>
    /// Filled by FindComponents. A part the template lacks has no entry and Show passes over it,
    /// but the header must exist, because OnUpdate reads it by index.
    /// </summary>
    readonly Dictionary<string, CanvasGroup> m_Groups = [];
    /// <summary>
    /// Starts with the header, the one part FindComponents does not hide, so a first
    /// SetActive(true) changes nothing.
    /// </summary>
    readonly HashSet<string> m_Shown = [c_Header];
    Text? m_BackBtnText;
    bool m_IsInteractable = true;

    Action? m_OnBackButtonClicked, m_OnHomeButtonClicked, m_OnMailButtonClicked, m_OnSettingsButtonClicked, m_OnCollectableButtonClicked, m_OnCoinButtonClicked;

    public static PBMainLobbyGameUI? Instance { get; private set; }

    [NotSetting] public FSMState? Screen { get; set; }

    public void SetActive(bool show) => Show(c_Header, show, mirrored: true);

    /// <summary>Lessons switch the whole bar off, below their dark overlay.</summary>
    public void SetInteractable(bool enable)
    {
        if (m_IsInteractable == enable) return;
        m_IsInteractable = enable;
        // Settles only the look; the input itself is cut by OnUpdate through the header's group.
        // Inactive controls are included because they may be shown while the bar is still off.
        foreach (var control in Object.GetAll<Control>(includeInactive: true)) control.KeepsLook = !enable;
    }

    public void SetActiveBackButton(bool show, string titleId)
    {
        Show(c_Back, show, mirrored: true);
        // Without a title the arrow stands alone.
        if (m_Groups.TryGetValue(c_Back, out var group) && group.Get<Image>() is { } bar) bar.Enabled = titleId.Length > 0;
        // An empty id clears the text, so the title of the screen before does not linger.
        if (m_BackBtnText != null) m_BackBtnText.Value = titleId.Length > 0 ? Localization.GetLocalizedText(titleId) : "";
    }

    public void SetActiveCollectables(bool show)
    {
        Show(c_Coin, show, mirrored: true);
        Show(c_CoinPrenium, show, mirrored: true);
    }

    public void SetActiveSettings(bool show) => Show(c_Settings, show);
    public void SetActiveMailButton(bool show) => Show(c_MailButton, show);
    public void SetActiveHomeButton(bool show) => Show(c_HomeButton, show);
    public void SetActiveSettingsButton(bool show) => Show(c_SettingsButton, show);

    /// <summary>Does nothing on machines without a battery.</summary>
    public void SetActiveBattery(bool show) => Show(c_Battery, show && DeviceBattery.Level >= 0);

    /// <summary>
    /// Like its siblings below, this replaces the former listener instead of adding to it. The last
    /// caller wins, and its listener stays until another is set.
    /// </summary>
    public void AddListenerToBackButton(Action pressed) => m_OnBackButtonClicked = pressed;
    public void AddListenerToHomeButton(Action pressed) => m_OnHomeButtonClicked = pressed;
    public void AddListenerToMailButton(Action pressed) => m_OnMailButtonClicked = pressed;
    public void AddListenerToSettingsButton(Action pressed) => m_OnSettingsButtonClicked = pressed;
    public void AddListenerToCollectableButton(Action pressed) => m_OnCollectableButtonClicked = pressed;
    public void AddListenerToCoinButton(Action pressed) => m_OnCoinButtonClicked = pressed;

    protected override void OnCreate()
    {
        base.OnCreate();
        BaseMainLobbyMenuState.Header = Instance = this;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // If a newer bar has already taken over, its references must survive the end of this one.
        if (ReferenceEquals(Instance, this)) BaseMainLobbyMenuState.Header = Instance = null;
    }

    protected override void FindComponents()
    {
        base.FindComponents();
        foreach (string name in (ReadOnlySpan<string>)[c_Header, c_Back, c_Coin, c_CoinPrenium, c_Settings, c_MailButton, c_HomeButton, c_SettingsButton, c_Battery])
        {
            if (Object.Find(name) is not { } part) continue;
            var group = m_Groups[name] = part.GetOrAdd<CanvasGroup>();
            if (name == c_Header) continue;
            // Hidden here directly and not through Show, which would return at once, as these
            // names are not in m_Shown yet.
            group.Interactable = group.BlocksRays = false;
            part.SetActive(false);
        }
        m_BackBtnText = Object.Find("LabelButton")?.Get<Text>();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // With no Screen set, or with another state on top of it, the result is false and the
        // whole bar ignores input.
        bool isHeard = m_IsInteractable && Screen is { IsTopStateInHierarchy: true };
        // Controls that catch no pointers do not turn grey, so the bar keeps its colours below a pop-up.
        if (m_Groups[c_Header] is var header && header.Interactable != isHeard) header.Interactable = header.BlocksRays = isHeard;
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        string name = button.Name;
        // Names are matched by part, so a longer name that contains the key works too. A known
        // button counts as handled even when nobody listens.
        if (name.Contains("BackButton")) m_OnBackButtonClicked?.Invoke();
        else if (name.Contains(c_HomeButton)) m_OnHomeButtonClicked?.Invoke();
        else if (name.Contains(c_MailButton)) m_OnMailButtonClicked?.Invoke();
        else if (name.Contains("Settings")) m_OnSettingsButtonClicked?.Invoke();
        else if (name.Contains(c_CoinPrenium)) m_OnCollectableButtonClicked?.Invoke();
        else if (name.Contains(c_Coin)) m_OnCoinButtonClicked?.Invoke();
        else return false;
        return true;
    }

    /// <param name="mirrored">Hiding the part plays its animation backwards.</param>
    void Show(string name, bool show, bool mirrored = false)
    {
        // Add and Remove return false when the part is already in the wanted state, so a second
        // SetActiveHomeButton(true) ends here and does not replay the animation.
        if (!m_Groups.TryGetValue(name, out var group) || !(show ? m_Shown.Add(name) : m_Shown.Remove(name))) return;
        // The header's flags belong to OnUpdate. Other parts lose their input at once when hidden,
        // even while their closing animation still plays.
        if (name != c_Header) group.Interactable = group.BlocksRays = show;
        if (show) group.Object.SetActive(true);
        // The callback asks m_Shown again instead of using show: a part hidden and then shown
        // before the animation ends must stay active.
        if (show || mirrored) AnimActivator.PlayAnimations(group.Object, name, !show, () => group.Object.Live()?.SetActive(m_Shown.Contains(name)));
        else group.Object.SetActive(false);
    }
}
