using PawBrawl.App.MetaGames;
using PawBrawl.Online.MetaGames;
using PawBrawl.UI.Motion;

namespace PawBrawl.Modes.Overworld.Adventure;

/// <summary>The road waits: what brings the next steps, how much of it was done today, and, once that is all, when it counts anew.</summary>
public sealed class VivuvevIvovaruvaNextStepOverlay : TQBehaviour
{
    const int c_MostWins = 5;

    SceneObject m_BlackOverlay = null!, m_NextStepMessageContainer = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        FindGameObject(out m_BlackOverlay, "Background", setActive: false);
        FindGameObject(out m_NextStepMessageContainer, "NextStepMessageContainer", setActive: false);
        VivuvevIvovaruvaEventHandlers.OnShowBuddyAdventureNextStepsOverlayEvent += Show;
        VivuvevIvovaruvaEventHandlers.OnHideBuddyAdventureNextStepsOverlayEvent += Hide;
    }

    protected override void OnDestroyed()
    {
        VivuvevIvovaruvaEventHandlers.OnShowBuddyAdventureNextStepsOverlayEvent -= Show;
        VivuvevIvovaruvaEventHandlers.OnHideBuddyAdventureNextStepsOverlayEvent -= Hide;
        base.OnDestroyed();
    }

    void Show()
    {
        m_BlackOverlay.Live()?.SetActive(true);
        m_NextStepMessageContainer.Live()?.SetActive(true);
        ShowDayWins();
        AnimActivator.PlayAnimations(m_NextStepMessageContainer.Live(), "");
    }

    void Hide()
    {
        m_BlackOverlay.Live()?.SetActive(false);
        m_NextStepMessageContainer.Live()?.SetActive(false);
    }

    /// <summary>As the lobby has heard it last. Nothing is said when it has not.</summary>
    void ShowDayWins()
    {
        if (m_NextStepMessageContainer.Live()?.Find("Wins") is not { } row) return;
        var day = MGGraphQLRequestsManager.DayWins;
        row.SetActive(day?.ResetDate > MGDate.Now);
        if (!row.Active) return;
        for (int i = 1; i <= c_MostWins; i++)
            row.Find("Win" + i)?.Find("On")?.SetActive(i <= day!.Wins);
        bool hasAll = day!.Wins >= c_MostWins;
        row.Find("NewWinsLabel")?.SetActive(hasAll);
        if (row.Find("NewWins") is not { } rest) return;
        rest.SetActive(hasAll);
        rest.Get<MGProgressTime>()?.SetStatus(day.ResetDate!.Value.AddDays(-1), day.ResetDate.Value);
    }
}
