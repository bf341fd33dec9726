/*
 * Announces a rank won or lost during a match's score animation. Show opens the popup and halts
 * the gauge that called for it; the popup then plays from the old rank to the new one, and closing
 * it lets the gauge run on. Gauge and popup are thus tied together: the halt in Show needs the
 * resume in CloseState.
 */
using PawBrawl.App.Flow;
using PawBrawl.App.PopUps;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Motion;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.League;

/// <summary>Tells of a new rank while the gauge that has reached it waits.</summary>
[StateOf<GameAppState>]
public sealed class ZenithLeagueProgressionPopUpState : PopupMenuState
{
    const string c_PrefabPath = "PawBrawl/Menu/Play/";

    ZenithLeagueScoreProgression? m_NLScoreProgressRenderer;
    ZenithLeagueRankDisplay? m_RankUpRdr;
    EZenithLeagueRankType m_Rank;
    bool m_IsRankUp;

    public ZenithLeagueProgressionPopUpState() : base(EPBAppState.ZenithLeagueProgressionPopUp) => m_PrefabPath = c_PrefabPath;

    public static void Show(ZenithLeagueScoreProgression gauge, EZenithLeagueRankType rank, bool isRankUp, Action? onExitState = null)
    {
        // When no popup can be opened the method ends before the halt, so the gauge is not left
        // waiting for a close.
        if (GameAppState.ActiveSubFsm is not { } fsm || Open<ZenithLeagueProgressionPopUpState>(fsm, EPBAppState.ZenithLeagueProgressionPopUp, onExitState) is not { } popUp) return;
        (popUp.m_NLScoreProgressRenderer, popUp.m_Rank, popUp.m_IsRankUp) = (gauge, rank, isRankUp);
        gauge.StopAnimation();
    }

    public override void Enter()
    {
        LoadPrefab(EBundle.UI, Reference.ToString());
        base.Enter();
        OnRankUpdated();
    }

    public override void Exit()
    {
        RemoveStateRenderers();
        base.Exit();
        UnloadPrefab();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (m_GuiPrefab!.Find("RankUp") is { } place) m_RankUpRdr = AddStateRenderer<ZenithLeagueRankDisplay>(place);
    }

    protected override bool OnUIButton(Button button)
    {
        base.OnUIButton(button);
        if (button.Name.Contains("CloseButton")) CloseState();
        return false;
    }

    /// <summary>
    /// The gauge moves again from the callback of the closing animation, not at the click.
    /// </summary>
    void CloseState() => CloseWithAnim(() => m_NLScoreProgressRenderer?.ResumeAnimation());

    void OnRankUpdated()
    {
        if (m_RankUpRdr == null) return;
        // A lost rank has neither rays nor gold.
        foreach (string splendour in (ReadOnlySpan<string>)["Rays", "Light"]) m_RankUpRdr.Root!.Find(splendour)?.SetActive(m_IsRankUp);
        if (!m_IsRankUp && m_RankUpRdr.Root!.Find("TitleText")?.Get<Text>() is { } title) title.Style = "shout-cool";
        // Starts with the rank just left, under an empty title. Rank 3 reached from below shows 2
        // first; rank 3 after a loss shows 4.
        m_RankUpRdr.Initialize(m_IsRankUp ? m_Rank - 1 : m_Rank + 1, "");
        AnimActivator.PlayAnimations(m_GuiPrefab, "Progress", mirrored: true, () =>
        {
            // Runs when the first animation has ended: the same display is overwritten with the
            // new rank and its title, and then the second animation plays.
            m_RankUpRdr.Initialize(m_Rank, Localization.GetLocalizedText(m_IsRankUp ? "League_RankUp" : "League_RankDown"));
            AnimActivator.PlayAnimations(m_GuiPrefab, "RankUp");
        });
    }
}
