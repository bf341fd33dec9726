using PawBrawl.App.League;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Screens;
using PawBrawl.Menus.League;
using PawBrawl.Online.Session;
using PawBrawl.UI.Effects;
using TQMulti.Data;

namespace PawBrawl.Menus.Results;

/// <summary>What a match brought the player, why he got his grade, and who did what. Then home.</summary>
[StateOf<PBEndGamePlayState>]
public class ResultScreenMenuState() : PBPlayMenuState(EPBPlaySubState.ResultScreen)
{
    const string c_BonusFormat = "+{0}", c_MallusFormat = "-{0}", c_PlayAgainUIRootName = "PlayAgainUI", c_PlayAgainButtonName = "PlayAgainButton", c_HomeButtonName = "HomeButton";

    readonly Dictionary<string, ResultScreenContentTabRenderer> m_Tabs = [];
    ResultScreenContentTabRenderer? m_CurrentTab;
    ZenithLeagueScoreProgression? m_RankGaugeRenderer;
    PlayerStatusData? m_Player;

    /// <summary>The purse in the lobby shows the crystals before the services are asked again.</summary>
    protected bool m_GrantLocalReward = true;

    protected Action? m_OnHomeButtonAnimationEnded;

    public override void Enter()
    {
        base.Enter();
        if (m_GrantLocalReward && m_Player != null && PBPlayFast.Instance.Live() == null && ClientPlayFabManager.IsInventoryReady)
            App.Collectables.CollectableUI.AddCollectableAmount(ECollectableType.Coin, m_Player.RewardedCrystal);
    }

    public override void Exit()
    {
        (m_CurrentTab, m_RankGaugeRenderer) = (null, null);
        m_Tabs.Clear();
        base.Exit();
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name == c_HomeButtonName) PBPlayAppState.ExitGameScene();
        else if (m_Tabs.Keys.FirstOrDefault(name => button.Name.Contains(name + "Button")) is { } tab) ChangeTab(m_Tabs[tab]);
        else return false;
        return true;
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        FindComponents();
        if ((m_Player = PBPlayDataManager.Instance.GetMainPlayerData()) is not { } player) return;
        bool isWinning = MVPMenuState.IsWinning(player);
        ShowAvatar(player, isWinning);
        Write("RatingText", PTScoreRank.GetScore(player.VoduzStats.PTrackerStats[EPTStat.TotalScore]).Rank);
        CoroutineManager.DelayOneFrame(() =>
        {
            Write("InformationsText", Localization.GetLocalizedText(isWinning ? "Winner" : "Loser"), isWinning ? "shout" : "shout-cool");
            PlayRewardsAnimations(player);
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
        // There is nobody to play again with.
        m_GuiPrefab.Find(c_PlayAgainUIRootName)?.SetActive(false);
        m_GuiPrefab.Find(c_PlayAgainButtonName)?.SetActive(false);
        if (m_GuiPrefab.Find("RankPointGaugeLayout") is not { } gauge) return;
        bool hasMoved = ZenithLeagueDataManager.IsInstanciated && ZenithLeagueDataManager.Instance is { ZenithLeagueScoreUpdate: not null } league && !league.IsPopUpSeasonAlreadyShown();
        gauge.SetActive(hasMoved);
        if (!hasMoved) return;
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
        avatar.AfterDissolveEffectEvt += () => avatar.InitializeAnimation(isWinning);
        avatar.SetRoot(panel);
        avatar.SetPlayerData(player);
    }

    /// <summary>One after the other, each counted up: crystals, what the best player gets on top, league points, and the grade.</summary>
    void PlayRewardsAnimations(PlayerStatusData player)
    {
        m_GuiPrefab.Live()?.Find("MvpBonus")?.SetActive(player.IsMVP);
        Play("ScalingCrystalIcon", () => Count("CrystalAmountText", c_BonusFormat, Math.Max(0, player.RewardedCrystal - player.RewardedCrystalsBonus), () =>
        {
            if (player.IsMVP) Play("ScalingMVPBonusContent", () => Count("MvpBonusAmountText", c_BonusFormat, player.RewardedCrystalsBonus, PlayRankAndRatingAnimations));
            else PlayRankAndRatingAnimations();
        }));
    }

    void PlayRankAndRatingAnimations()
    {
        int points = ZenithLeagueDataManager.IsInstanciated ? ZenithLeagueDataManager.Instance.GetEarnedRankPoint() : 0;
        Play("ScalingRankIcon", () => Count("RankAmountText", points < 0 ? c_MallusFormat : c_BonusFormat, Math.Abs(points), () =>
        {
            Play("ScalingRatingText");
            Play("FadingResultBoard");
            Play("ScalingHomeButton", () =>
            {
                m_OnHomeButtonAnimationEnded?.Invoke();
                m_RankGaugeRenderer?.StartAnimation();
            });
        }));
    }

    void Count(string name, string format, int value, Action done)
    {
        if (m_GuiPrefab.Live()?.Find(name) is { } label) label.GetOrAdd<UI_AnimationText>().Play(format, 0, value, onComplete: done);
        else done();
    }

    void Write(string name, string text, string? style = null)
    {
        if (m_GuiPrefab.Live()?.Find(name)?.Get<Text>() is not { } label) return;
        label.Value = text;
        if (style != null) label.Style = style;
    }

    void Play(string name, Action? done = null) => UI.Motion.AnimActivator.PlayAnimations(m_GuiPrefab, name, onEndAnimation: done);
}
