using PawBrawl.App.Cameras;
using PawBrawl.App.League;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Screens;
using PawBrawl.Menus.League;
using PawBrawl.Menus.Lobby;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Session;
using PawBrawl.UI.Effects;
using TQMulti.Data;

namespace PawBrawl.Menus.Results;

/// <summary>What a match brought the player, why he got his grade, and who did what. Then home, or again with the party.</summary>
public partial class ResultScreenMenuState() : PBPlayMenuState(EPBPlaySubState.ResultScreen)
{
    const string c_BonusFormat = "+{0}", c_MallusFormat = "-{0}", c_PlayAgainUIRootName = "PlayAgainUI", c_PlayAgainButtonName = "PlayAgainButton", c_HomeButtonName = "HomeButton";

    /// <summary>Whoever wanted to leave the screen before, just as it went by itself, does not want to go home: the button lies in the same place.</summary>
    const float c_Breath = 0.8f;

    static readonly string[] s_Pay = ["Rewards", "Crystals", "League", "Tabs", "Grade"];
    static readonly Color s_Lost = Color.Parse("FF8A7A");

    readonly Dictionary<string, ResultScreenContentTabRenderer> m_Tabs = [];
    ResultScreenContentTabRenderer? m_CurrentTab;
    ZenithLeagueScoreProgression? m_RankGaugeRenderer;
    PlayerStatusData? m_Player;
    UI_AnimationText? m_Counting;
    bool m_IsHurried, m_HasShownPoints;

    /// <summary>The experience may be shown now, and it is shown.</summary>
    bool m_IsExperienceDue, m_IsExperienceShown;
    int m_ShownPoints;
    double m_ShownAt;

    /// <summary>
    /// The purse in the lobby shows the crystals before the services are asked again. Without it the match pays nothing: neither zeros nor a grade are
    /// shown then, but what comes next.
    /// </summary>
    protected bool m_GrantLocalReward = true;

    protected Action? m_OnHomeButtonAnimationEnded;

    /// <summary>None when it was not asked about this match: what it knows is of an older one.</summary>
    static ZenithLeagueDataManager? League => WasSeriousGame && ZenithLeagueDataManager.IsInstanciated && !ZenithLeagueDataManager.Instance.IsPopUpSeasonAlreadyShown() ? ZenithLeagueDataManager.Instance : null;

    static int EarnedPoints => League.Live()?.GetEarnedRankPoint() ?? 0;

    /// <summary>The services have booked it; a match that was started for a look at it has no price.</summary>
    static bool WasSeriousGame => PBPlayFast.Instance.Live() == null;

    protected override string? TemplateAhead => Template;

    public override void Enter()
    {
        (m_IsHurried, m_HasShownPoints, m_IsExperienceDue, m_IsExperienceShown, m_ShownPoints) = (false, false, false, false, 0);
        base.Enter();
        SelectWayOn();
        ReadFigures();
        if (WasSeriousGame)
        {
            AddCollectable();
            if (League is { IsScoreUpdateReady: false } league) league.OnZenithLeagueScoreUpdated += NewDataReady;
        }
        RefreshUserDataToGetRewards();
        if (MatchExperience.Earned == null) MatchExperience.Ask(() => { if (m_IsExperienceDue) ShowExperience(); });
    }

    public override void Exit()
    {
        if (ZenithLeagueDataManager.IsInstanciated) ZenithLeagueDataManager.Instance.OnZenithLeagueScoreUpdated -= NewDataReady;
        (m_CurrentTab, m_RankGaugeRenderer, m_PlayAgainButton, m_HomeButton, m_Counting) = (null, null, null, null, null);
        m_Tabs.Clear();
        base.Exit();
        if (MeshRendererManager.IsInstanciated) MeshRendererManager.Instance.ClearGameObjectRendered();
        // The hub takes him back to his party.
        PBMainLobbyPlayAppState.SkipToPartyHandled = false;
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        if (m_HomeButton is { IsPassive: true } && World.Clock.RealTime >= m_ShownAt + c_Breath) m_HomeButton.IsPassive = false;
        HearYes();
        UpdatePlayAgain();
        if (!m_IsHurried && World.Get<InputDevices>().AnyKeyDown) Hurry();
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name == c_HomeButtonName) OnHomeButtonClicked();
        else if (button.Name == c_PlayAgainButtonName) OnPlayAgainButtonClicked();
        else if (m_Tabs.Keys.FirstOrDefault(name => button.Name.Contains(name + "Button")) is { } tab) ChangeTab(m_Tabs[tab]);
        else return false;
        return true;
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        FindComponents();
        if (m_HomeButton != null) m_HomeButton.IsPassive = PBEndGameManager.Instance.Live() is { IsAskedToGoOn: false };
        m_ShownAt = World.Clock.RealTime;
        if ((m_Player = PBPlayDataManager.Instance.GetMainPlayerData()) is not { } player) return;
        bool isWinning = MVPMenuState.IsWinning(player);
        ShowAvatar(player, isWinning);
        Standing.Show(m_GuiPrefab);
        // A team shares what it carries: nobody is paid what stands behind his name.
        if (PBPlayDataManager.Instance.GameMode == EArenaGameMode.TeamVersus)
        {
            if (m_GuiPrefab!.Find("Crystals") is { } share) Standing.Write(share, "Label", Localization.GetLocalizedText("ResultScreen.TeamShare"));
            // Each side has its own, and the table names the best of both.
            if (m_GuiPrefab.Find("MvpBonus") is { } bonus) Standing.Write(bonus, "Label", Localization.GetLocalizedText("ResultScreen.TeamBest"));
        }
        m_GuiPrefab!.Find("Unpaid")?.SetActive(!m_GrantLocalReward);
        foreach (var part in s_Pay) m_GuiPrefab.Find(part)?.SetActive(m_GrantLocalReward);
        // Nobody is told that he got nothing.
        if (OwnCrystals(player) == 0) m_GuiPrefab.Find("Crystals")?.SetActive(false);
        if (EarnedPoints == 0) m_GuiPrefab.Find("League")?.SetActive(false);
        m_GuiPrefab.Find("MvpBonus")?.SetActive(player.RewardedCrystalsBonus > 0);
        if (!WasSeriousGame) m_GuiPrefab.Find("Rewards")?.SetActive(false);
        else if (WhyNothing(player) is { } why)
        {
            m_GuiPrefab.Find("WhyNothing")?.SetActive(true);
            Write("WhyNothingText", why);
        }
        string grade = PTScoreRank.GetScore(player.VoduzStats.PTrackerStats[EPTStat.TotalScore]).Rank;
        Write("RatingText", grade);
        // Only what praises is worth a medal.
        if (grade is ['D' or 'E' or 'F', ..]) m_GuiPrefab.Find("Grade")?.DestroyNow();
        CoroutineManager.DelayOneFrame(() =>
        {
            Write("InformationsText", Standing.Outcome(isWinning), isWinning ? "shout" : "shout-cool");
            if (m_GrantLocalReward) PlayRewardsAnimations(player);
            else ShowExperience(PlayWayOnAnimations);
        });
    }

    /// <summary>False when it is shown already.</summary>
    public bool ChangeTab(ResultScreenContentTabRenderer? tab)
    {
        if (tab == null || tab == m_CurrentTab) return false;
        m_CurrentTab?.UnselectTab();
        m_CurrentTab = tab;
        tab.SelectTab();
        foreach (var name in m_Tabs.Keys)
            if (m_GuiPrefab!.Find(name + "Button")?.Get<Image>() is { } face) face.Style = m_Tabs[name] == tab ? "sun" : "deep";
        return true;
    }

    void FindComponents()
    {
        if (m_GuiPrefab!.Find("TabContents") is { } contents)
        {
            AddTab<ResultOverallTabContent>(contents, "Overall");
            AddTab<ResultCombatTabContent>(contents, "Combat");
            AddTab<ResultSupportTabContent>(contents, "Support");
            AddTab<ResultBuddyTabContent>(contents, "Buddy");
            ChangeTab(m_Tabs.GetValueOrDefault("Overall"));
        }
        FindPlayAgain();
        m_GuiPrefab.Find("RankPointGaugeLayout")?.SetActive(false);
        ShowZenithLeagueUpdate();
    }

    /// <summary>None without an answer of the league; it may come while the results are shown.</summary>
    void ShowZenithLeagueUpdate()
    {
        if (!m_GrantLocalReward || m_RankGaugeRenderer != null || League is not { ZenithLeagueScoreUpdate: not null } || m_GuiPrefab.Live()?.Find("RankPointGaugeLayout") is not { } gauge) return;
        gauge.SetActive(true);
        gauge.Parent!.SetActive(true);
        m_RankGaugeRenderer = AddStateRenderer<ZenithLeagueScoreProgression>(gauge);
        m_RankGaugeRenderer.OnRankUpdated += (rank, isUp) => ZenithLeagueProgressionPopUpState.Show(m_RankGaugeRenderer, rank, isUp);
    }

    void AddTab<T>(SceneObject contents, string name) where T : ResultScreenContentTabRenderer, new()
    {
        if (contents.Find(name) is { } root) m_Tabs[name] = AddStateRenderer<T>(root);
    }

    void ShowAvatar(PlayerStatusData player, bool isWinning)
    {
        if (m_GuiPrefab!.Find("AvatarTemplate") is not { } template) return;
        var panel = template.Copy(template.Parent);
        panel.SetActive(true);
        // The avatar stands where the panel is from its first frame on.
        m_GuiPrefab.Get<Area>().Live()?.LayoutNow();
        var avatar = AddTQComponent<TeamSetupAvatarRenderer>();
        avatar.HasPedestal = false;
        avatar.AfterDissolveEffectEvt += () =>
        {
            if (!PBPlayDataManager.Instance.IsDraw) avatar.InitializeAnimation(isWinning);
        };
        avatar.SetRoot(panel);
        avatar.SetPlayerData(player);
    }

    /// <summary>For who could have expected crystals. None when he got some, or there were none for him.</summary>
    static string? WhyNothing(PlayerStatusData player)
    {
        if (MatchmakingData.IsPrivateGame) return Localization.GetLocalizedText("PrivateRoomParty.Unpaid");
        if (player.WasIdle) return Localization.GetLocalizedText("ResultScreen.Idle");
        if (player.IsUnbooked) return Localization.GetLocalizedText("ResultScreen.SecondFight");
        var match = PBPlayDataManager.Instance;
        bool hadShare = PTScoreRank.GetScore(PBPlayDataManager.Score(player)).Allocation > 0;
        if (player.RewardedCrystal > 0 || hadShare || match.GameMode != EArenaGameMode.TeamVersus || match.GetTeamScore(player.Team) == 0) return null;
        return Localization.GetLocalizedText("ResultScreen.LowScore", PTScoreRank.GetScoresRef().Last(static grade => grade.Allocation > 0).Score);
    }

    /// <summary>What he gets besides the bonus of the best player.</summary>
    static int OwnCrystals(PlayerStatusData player) => Math.Max(0, player.RewardedCrystal - player.RewardedCrystalsBonus);

    /// <summary>One after the other, each counted up: crystals, what the best player gets on top, experience, league points, and the grade.</summary>
    void PlayRewardsAnimations(PlayerStatusData player) =>
        Pay("ScalingCrystalIcon", "CrystalAmountText", OwnCrystals(player), () =>
            Pay("ScalingMVPBonusContent", "MvpBonusAmountText", player.RewardedCrystalsBonus, () => ShowExperience(PlayRankAndRatingAnimations)));

    void Pay(string animation, string label, int amount, Action done)
    {
        if (amount > 0) Play(animation, () => Count(label, c_BonusFormat, amount, done));
        else done();
    }

    /// <summary>In its turn, or later when the services have answered later. Without their answer there is none.</summary>
    void ShowExperience(Action? done = null)
    {
        m_IsExperienceDue = true;
        if (m_IsExperienceShown || MatchExperience.Earned is not { } earned || m_GuiPrefab.Live()?.Find("Experience") is not { } tile)
        {
            done?.Invoke();
            return;
        }
        m_IsExperienceShown = true;
        tile.SetActive(true);
        // Where nothing else is paid, the whole row was missing.
        tile.Parent!.SetActive(true);
        ShowNextLevel();
        Play("ScalingExperienceIcon", () => Count("ExperienceAmountText", c_BonusFormat, earned, done ?? (static () => { })));
    }

    void ShowNextLevel()
    {
        if (MatchExperience.NextLevel is not { Progress: { } has, Objective: > 0 and var needs } || m_GuiPrefab!.Find("NextGoal") is not { } goal) return;
        goal.SetActive(true);
        goal.Parent!.SetActive(true);
        Standing.Write(goal, "Value", DisplayHelper.DisplayProgress(has, needs));
        if (goal.Find("GoalFill")?.Get<Image>() is { } fill) fill.FillAmount = (float)has / needs;
    }

    void PlayRankAndRatingAnimations() => CountPoints(() =>
    {
        if (!m_IsHurried && m_GuiPrefab.Live()?.Find("Grade") != null) new SoundEvent(EFmodEvent.Menu_Result_Grade).Play();
        Play("ScalingRatingText");
        PlayWayOnAnimations();
    });

    void PlayWayOnAnimations()
    {
        Play("FadingResultBoard");
        Play("ScalingHomeButton", () =>
        {
            m_OnHomeButtonAnimationEnded?.Invoke();
            m_HasShownPoints = true;
            EndPoints();
        });
    }

    void CountPoints(Action done)
    {
        int points = EarnedPoints;
        bool isNew = m_ShownPoints == 0;
        if (points == m_ShownPoints || m_GuiPrefab.Live()?.Find("League") is not { } tile)
        {
            done();
            return;
        }
        m_ShownPoints = points;
        tile.SetActive(true);
        if (tile.Find("RankAmountText")?.Get<Text>() is { } label) label.Color = points < 0 ? s_Lost : Color.White;
        if (isNew) Play("ScalingRankIcon", CountThem);
        else CountThem();

        void CountThem() => Count("RankAmountText", points < 0 ? c_MallusFormat : c_BonusFormat, Math.Abs(points), done);
    }

    /// <summary>The league has answered late: nobody has waited for it.</summary>
    void NewDataReady()
    {
        ShowZenithLeagueUpdate();
        if (m_HasShownPoints) EndPoints();
    }

    /// <summary>The answer of the league may have come while they were counted.</summary>
    void EndPoints()
    {
        if (m_ShownPoints != EarnedPoints) CountPoints(EndPoints);
        else m_RankGaugeRenderer?.StartAnimation();
    }

    void Count(string name, string format, int value, Action done)
    {
        if (m_GuiPrefab.Live()?.Find(name) is not { } label)
        {
            done();
            return;
        }
        m_Counting = label.GetOrAdd<UI_AnimationText>();
        m_Counting.Play(format, 0, value, onComplete: done);
        if (m_IsHurried) m_Counting.Finish();
        else if (value > 0) new SoundEvent(EFmodEvent.Menu_Result_Count).Play();
    }

    /// <summary>Any press ends the counting at once.</summary>
    void Hurry()
    {
        m_IsHurried = true;
        m_Counting.Live()?.Finish();
    }

    void AddCollectable()
    {
        if (m_GrantLocalReward && m_Player != null && ClientPlayFabManager.IsInventoryReady) App.Collectables.CollectableUI.AddCollectableAmount(ECollectableType.Coin, m_Player.RewardedCrystal);
    }

    void Write(string name, string text, string? style = null)
    {
        if (m_GuiPrefab.Live()?.Find(name)?.Get<Text>() is not { } label) return;
        label.Value = text;
        if (style != null) label.Style = style;
    }

    void Play(string name, Action? done = null) => UI.Motion.AnimActivator.PlayAnimations(m_GuiPrefab, name, onEndAnimation: done, stopImmediatly: m_IsHurried);
}
