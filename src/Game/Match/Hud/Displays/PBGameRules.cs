using PawBrawl.Engine.Interface;
using PawBrawl.GRules;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.UI.Effects;

namespace PawBrawl.Match.Hud.Displays;

/// <summary>Clock, scores and goal at the top of the picture. Each rule set has a template of its own; what it lacks is left out.</summary>
public sealed class PBGameRules : TQBehaviour
{
    const int c_BumpAtTimeLeft = 5;

    /// <summary>Stands before the goal's number.</summary>
    [Setting] string m_CrystalGoalSuffix = "";

    SceneObject? m_Timer, m_CrunchTimeTimer, m_TeamLeading, m_OpponentLeading, m_Flare;
    Text? m_CrystalsGoalText, m_AllyCrystalsText, m_OpponentCrystalsText;
    UI_AnimationText? m_CrystalCountAnim, m_ScoreCountAnim;
    Slider? m_AllyTeamCrystalSlider, m_OppositeTeamCrystalSlider;
    GameRulesData? m_CurrentGameRules;
    VoduzNetworker? m_Avatar;
    int m_CrystalGoalAmount, m_LastScoreCount;

    /// <summary>-1 without a maximum.</summary>
    public static float GetRatioValue(float value, float max) => max <= 0 ? -1 : Math.Max(value, 0) / max;

    public void SetGameRules(GameRulesData rules)
    {
        m_CurrentGameRules = rules;
        if (rules.Goal.Activated) SetCrystalGoal(rules.Goal.ValueToReached);
        ShowBeginning(rules);
    }

    public void SetCrystalGoal(int goal)
    {
        m_CrystalGoalAmount = goal;
        Write(m_CrystalsGoalText, m_CrystalGoalSuffix, goal);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponents();
        if (m_CurrentGameRules != null) SetGameRules(m_CurrentGameRules);
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (GlobalScoreManager.Instance.Live() is { } scores) scores.OnScoreUpdate += RefreshTeamsGoalCount;
        if (GameplayEventsManager.Instance.Live() is { } events)
        {
            events.OnCrunchTime += ActivateCrunchTime;
            events.OnNearGoal += ActivateNearGoal;
        }
        if (VoduzNetworker.IsMainPlayerSet) (m_Avatar = VoduzNetworker.MainPlayer).OnCrystalChanged += RefreshCrystalCount;
        ShowTimeOn(m_Timer);
        RefreshTeamsGoalCount();
        if (m_Avatar != null) RefreshCrystalCount(0, m_Avatar.CrystalCount);
        if (GameplayEventsManager.Instance.Live() is { IsCrunchTimeEnabled: true }) ActivateCrunchTime();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (GlobalScoreManager.Instance.Live() is { } scores) scores.OnScoreUpdate -= RefreshTeamsGoalCount;
        if (GameplayEventsManager.Instance.Live() is { } events)
        {
            events.OnCrunchTime -= ActivateCrunchTime;
            events.OnNearGoal -= ActivateNearGoal;
        }
        if (m_Avatar is { } avatar) avatar.OnCrystalChanged -= RefreshCrystalCount;
    }

    void FindComponents()
    {
        (m_Timer, m_CrunchTimeTimer) = (Object.Find("Timer"), Object.Find("CrunchTimeTimer"));
        (m_TeamLeading, m_OpponentLeading, m_Flare) = (Object.Find("TeamLeading"), Object.Find("OpponentLeading"), Object.Find("Flare"));
        m_CrystalsGoalText = Find<Text>("CrystalsGoalText");
        m_AllyCrystalsText = Find<Text>("AllyCrystalCountText");
        m_OpponentCrystalsText = Find<Text>("OpponentCrystalCountText");
        m_AllyTeamCrystalSlider = Find<Slider>("AllyCrystalSlider");
        m_OppositeTeamCrystalSlider = Find<Slider>("OpponentCrystalSlider");
        m_CrystalCountAnim = FindCounter("CrystalCountText");
        m_ScoreCountAnim = FindCounter("ScoreCountText");
    }

    /// <summary>Until the match tells how it stands.</summary>
    void ShowBeginning(GameRulesData rules)
    {
        Show(0, m_AllyCrystalsText, m_AllyTeamCrystalSlider);
        Show(0, m_OpponentCrystalsText, m_OppositeTeamCrystalSlider);
        m_OpponentLeading.Live()?.SetActive(false);
        if (rules.Time.Activated) m_Timer.Live()?.GetOrAdd<ArenaTimerUI>().SetTimer(rules.Time.TimeMax, bump: false);
    }

    void RefreshTeamsGoalCount()
    {
        if (!VoduzNetworker.IsMainPlayerSet || GlobalScoreManager.Instance.Live() is not { } scores) return;
        var me = VoduzNetworker.MainPlayer;
        Show(scores.GetTeamScore(me.Team), m_AllyCrystalsText, m_AllyTeamCrystalSlider);
        Show(GetBestOpponentScore(me.Team, scores), m_OpponentCrystalsText, m_OppositeTeamCrystalSlider);
        int own = scores.GetScore(me);
        if (own != m_LastScoreCount) m_ScoreCountAnim.Live()?.Play("{0}", m_LastScoreCount, own);
        m_LastScoreCount = own;
        if (m_TeamLeading == null || m_OpponentLeading == null) return;
        bool isOwn = scores.CurrentLeadingTeam == EPawBrawlTeam.None || scores.CurrentLeadingTeam == me.Team;
        m_TeamLeading.SetActive(isOwn);
        m_OpponentLeading.SetActive(!isOwn);
    }

    /// <summary>Among many sides, only the best one can win: what the others have does not count.</summary>
    static int GetBestOpponentScore(EPawBrawlTeam own, GlobalScoreManager scores)
    {
        int best = 0;
        foreach (var (team, score) in scores.GetTeamScores())
            if (team != own) best = Math.Max(best, score);
        return best;
    }

    void Show(int score, Text? text, Slider? slider)
    {
        Write(text, "", score);
        if (slider != null && m_CrystalGoalAmount >= 1) slider.Value = GetRatioValue(score, m_CrystalGoalAmount);
    }

    void ActivateCrunchTime()
    {
        if (m_CrunchTimeTimer == null) return;
        m_CrunchTimeTimer.SetActive(true);
        m_Timer.Live()?.SetActive(false);
        ShowTimeOn(m_CrunchTimeTimer).Live()?.SetBumpAtTimeLeft(c_BumpAtTimeLeft);
    }

    void ActivateNearGoal() => m_Flare.Live()?.SetActive(true);

    void RefreshCrystalCount(int was, int now)
    {
        if (was != now) m_CrystalCountAnim.Live()?.Play("{0}", was, now);
    }

    static ArenaTimerUI? ShowTimeOn(SceneObject? clock)
    {
        if (clock == null) return null;
        var display = clock.GetOrAdd<ArenaTimerUI>();
        NetworkTimer.Instance.Live()?.SetArenaTimerUI(display);
        return display;
    }

    UI_AnimationText? FindCounter(string name)
    {
        if (Find<Text>(name) is not { } text) return null;
        text.Value = "0";
        return text.Object.GetOrAdd<UI_AnimationText>();
    }

    T? Find<T>(string name) where T : class => Object.Find(name)?.Get<T>();

    static void Write(Text? text, string before, int number)
    {
        if (text != null) text.Value = before + DisplayHelper.DisplayWithThousandsSeparator(number, "n0");
    }
}
