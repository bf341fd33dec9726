using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Party;
using PawBrawl.Online.Parties;
using PawBrawl.Services.Input;

namespace PawBrawl.Menus.Results;

/// <summary>Home, or with the party into the next match.</summary>
public partial class ResultScreenMenuState
{
    protected Button? m_HomeButton;
    Button? m_PlayAgainButton;
    SceneObject? m_PlayAgainUI;

    /// <summary>The player has said so, and waits for the others.</summary>
    bool m_PlaysAgain;

    /// <summary>What stands on the button.</summary>
    (bool Waits, int? Seconds) m_Clock;

    /// <summary>A party waits for its members, even if this player is not in it yet.</summary>
    static bool HasParty => !string.IsNullOrEmpty(FusionPartyManager.CurrentSessionName);

    static bool CanPlayAgain => FusionPartyManager.LocalPlayer is { InNetworkPipeline: true, PlayAgain: EPlayAgainState.None };

    void FindPlayAgain()
    {
        (m_PlayAgainButton, m_HomeButton) = (m_GuiPrefab!.Find(c_PlayAgainButtonName)?.Get<Button>(), m_GuiPrefab.Find(c_HomeButtonName)?.Get<Button>());
        if (m_PlayAgainButton != null) m_PlayAgainButton.Interactable = false;
        m_PlayAgainUI = m_GuiPrefab.Find(c_PlayAgainUIRootName);
        m_Clock = default;
        if (m_PlayAgainUI != null) AddStateRenderer<ResultPlayAgainStateRenderer>(m_PlayAgainUI);
        ShowPlayAgain();
    }

    /// <summary>The one big button is the party's next match, or the way home.</summary>
    void ShowPlayAgain()
    {
        m_PlayAgainUI.Live()?.SetActive(HasParty);
        m_PlayAgainButton.Live()?.Object.SetActive(HasParty);
        if (m_HomeButton.Live() is not { } home) return;
        if (home.Get<Image>() is { } face) face.Style = HasParty ? "lagoon" : "sun";
        // Going home means leaving the party, so the button says that.
        if (home.Get<Caption>() is { } caption) caption.Text = Localization.GetLocalizedText(HasParty ? "Ui_LeaveParty" : "ResultScreen.HomeButton");
    }

    void UpdatePlayAgain()
    {
        if (m_PlayAgainButton == null) return;
        if (m_PlayAgainButton.Object.Active != HasParty) ShowPlayAgain();
        // The party is gone, and with it the next match: the player may go home again.
        if (m_PlaysAgain && !HasParty && m_HomeButton != null) (m_PlaysAgain, m_HomeButton.Interactable) = (false, true);
        m_PlayAgainButton.Interactable = CanPlayAgain;
        if (CanPlayAgain) PartyTrip.TellAsked();
        ShowClock();
    }

    /// <summary>The seconds that are left to answer, on the button. Who has not answered by then goes home.</summary>
    void ShowClock()
    {
        var clock = (Waits: m_PlaysAgain, Seconds: m_PlaysAgain ? PartyCountdownTimer.SecondsLeft : PartyTrip.SecondsToAnswer);
        if (clock == m_Clock) return;
        m_Clock = clock;
        string words = Localization.GetLocalizedText(clock.Waits ? "ResultScreen.Waiting" : "ResultScreen.PlayAgainButton");
        if (m_PlayAgainButton!.Get<Caption>() is { } caption) caption.Text = clock.Seconds is { } seconds ? $"{words} {seconds}" : words;
    }

    /// <summary>By keys or pad one stands on the way on, not on the tabs.</summary>
    void SelectWayOn()
    {
        UpdatePlayAgain();
        GamepadNavigator.CurrentSelectedButton = CanPlayAgain ? m_PlayAgainButton : m_HomeButton;
    }

    void OnHomeButtonClicked()
    {
        if (m_HomeButton != null) m_HomeButton.Interactable = false;
        // His answer leads a member home; who is in no party, or only on his way into it, goes by himself.
        if (FusionPartyManager.LocalPlayer is { InNetworkPipeline: true } player) player.PlayAgain = EPlayAgainState.Refused;
        else PartyTrip.GoHome(playsAgain: false);
    }

    void OnPlayAgainButtonClicked()
    {
        if (!FusionPartyManager.IsActive || FusionPartyManager.LocalPlayer is not { InNetworkPipeline: true } player)
        {
            TQLog.Error("Play again is impossible: the party is inactive");
            return;
        }
        TQLog.Info("Play again!");
        player.PlayAgain = EPlayAgainState.Accepted;
        m_PlaysAgain = true;
        PartyCountdownTimer.BeginCountdown();
        if (m_HomeButton != null) m_HomeButton.Interactable = false;
    }
}
