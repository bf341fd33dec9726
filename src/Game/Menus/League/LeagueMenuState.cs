/*
 * Puts the season, the player's rank and the list of ranks on one lobby screen. Show opens it and
 * notes the screen below; Enter asks for the player's level and, if season or rank data is
 * missing, subscribes to the league manager and starts a load. LoadZenithLeagueSeasonData fills
 * the page, both when the prefab is there and when the answer comes, so either may be first. It
 * works out the player's rank, then queues the ranks, from which Update builds one row a frame.
 * Exit takes off the handlers and empties the queue.
 */
using System.Globalization;
using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.League;
using PawBrawl.App.MetaGames;
using PawBrawl.App.Panels;
using PawBrawl.App.Screens;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Photos;
using PawBrawl.Menus.Lobby;
using PawBrawl.Online.Loadouts;
using PawBrawl.Online.Session;
using PawBrawl.UI.Motion;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.League;

/// <summary>The Zenith League: where the player stands, and what each rank takes and gives.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class LeagueMenuState : BaseMainLobbyMenuState
{
    const string c_BenefitsPopup = "PawBrawl/ZenithLeague/ZenithLeagueBenefitsPopUp";

    /// <summary>One row comes each frame: all at once would hold up the picture.</summary>
    readonly Queue<(EZenithLeagueRankType Type, ZenithLeagueRankData Band)> m_Unshown = [];

    /// <summary>
    /// Worked out from the player's points before the ranks are queued, because AddRank compares
    /// every row with it.
    /// </summary>
    EZenithLeagueRankType m_PlayerRank;
    Text m_SeasonTitleText = null!, m_PlayerRankNameText = null!, m_PlayerRankIndexText = null!, m_UsernameText = null!;
    Countdown m_Countdown = null!;
    SceneObject m_SeasonDateRoot = null!, m_RankTemplate = null!, m_Container = null!, m_PageRoot = null!, m_SeasonEndRoot = null!;
    SliderText m_Slider = null!;
    Image m_CurrentRankImage = null!, m_NextRankImage = null!, m_AvatarImage = null!;
    Button m_LeaderBoardButton = null!;
    /// <summary>
    /// Null until the level query has answered, and also when it answers without a profile.
    /// </summary>
    int? m_PlayerLevel;
    EPBAppState? m_PreviousState;
    /// <summary>
    /// Set by AddRank when it builds the row of m_PlayerRank, and read when the last row is in, to
    /// scroll to it.
    /// </summary>
    Area? m_OwnRow;

    public LeagueMenuState() : base(EPBAppState.LeagueMenu, "ZenithLeague") =>
        (m_MenuTitleID, m_HasCollectables, m_HasMailButton, m_HasRedDot) = ("ZenithLeague", true, true, true);

    static ZenithLeagueDataManager League => ZenithLeagueDataManager.Instance;
    protected override string? TemplateAhead => Reference.ToString();
    static bool IsKnown => League is { SeasonData: not null, PlayerRankData: not null };

    /// <param name="previousState">The screen below, which is seen again when this one closes. Without it that is the hub.</param>
    public static void Show(FSM fsm, EPBAppState? previousState, Action? onExitState = null)
    {
        if (Open<LeagueMenuState>(fsm, EPBAppState.LeagueMenu, onExitState) is { } screen) screen.m_PreviousState = previousState;
    }

    public override void Enter()
    {
        base.Enter();
        if (FmodAudioPlayer.IsInstanciated) FmodAudioPlayer.Instance.SendMusicParameter("MenuName", "Zenith League");
        // The leader board is given the player's level, so its button, locked in FindParts, is
        // unlocked at the end of this query.
        MainLobbyGraphQLRequestsManager.QueryGetPlayerLevel(OnGetPlayerLevel, atEnd: () => { if (m_LeaderBoardButton != null) m_LeaderBoardButton.Interactable = true; });
        // With the data there, or the season's end already told, OnPrefabLoaded has what it needs
        // and no load is started.
        if (IsKnown || League.IsPopUpSeasonAlreadyShown()) return;
        // Both handlers are on before Load is called, so an answer given during the call would
        // reach them too.
        League.OnSeasonInitialized += ShowAnswer;
        League.OnSeasonInitalizationError += TellNoAnswer;
        League.Load();
    }

    public override void Update()
    {
        base.Update();
        if (m_Unshown.TryDequeue(out var rank)) AddRank(rank.Type, rank.Band);
    }

    public override void Exit()
    {
        base.Exit();
        // A screen may close before the answer has come; without this the manager would still call
        // it.
        StopWaiting();
        // Rows not yet built would otherwise be added by Update when the screen is entered again.
        m_Unshown.Clear();
        (m_PreviousState, m_OwnRow) = (null, null);
    }

    /// <summary>None for who has no place in the league.</summary>
    public static ZenithLeagueLeaderboardData? ConvertPlayerData(ZenithLeaguePlayerProfileData? profile, int? level) => profile == null ? null : new()
    {
        RankPosition = profile.RankPosition + 1, RankPoints = profile.RankPoints, PlayFabDisplayName = profile.DisplayName, UserName = profile.UserName, Level = level,
    };

    /// <summary>
    /// Exactly 0 seconds gives the text for an ended season. Otherwise 90000 seconds, for example,
    /// become a TimeSpan of 1 day and 1 hour, from which the text is made. The total is not used,
    /// but countdowns take this method through SetGetTimeLeftMethod, so its parameters must fit
    /// that.
    /// </summary>
    public static string TimeLeftToString(double timeLeft, double total) => timeLeft == 0 ? Localization.GetLocalizedText("League_Ended") : DisplayHelper.DisplayTimeSpanHighestUnit(TimeSpan.FromSeconds(timeLeft));

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        FindParts(m_GuiPrefab!);
        // The parts must have been found by now, as this call and the next write to them.
        ShowPage(isOver: League.IsPopUpSeasonAlreadyShown());
        LoadZenithLeagueSeasonData();
    }

    protected override void OnEnterAnimationHasEnded()
    {
        base.OnEnterAnimationHasEnded();
        AnimActivator.PlayAnimations(m_GuiPrefab, "Enter");
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name == "LeaderBoardButton") OpenLeaderBoardState();
        else if (button.Name == "BenefitsButton") OpenBenefitsPopup();
        else return false;
        return true;
    }

    protected override void GoToPreviousState()
    {
        // Read before the animation and not in its callback: Exit sets m_PreviousState to null,
        // and a later look would take any screen for one opened from the hub.
        bool isHubNext = m_PreviousState == null;
        CloseWithAnim(() => { if (isHubNext) Fsm?.SetState(EPBAppState.MainMenuLobby); });
    }

    void OnGetPlayerLevel(FullProfileData? me) => m_PlayerLevel = me?.Level;

    /// <summary>
    /// The stored place counts from 0 and ConvertPlayerData adds one, so place 0 is handed on as 1.
    /// Without rank data the leader board gets null.
    /// </summary>
    void OpenLeaderBoardState() => LeaderBoardMenuState.Show(Fsm!, ConvertPlayerData(League.PlayerRankData, m_PlayerLevel));

    static void OpenBenefitsPopup() => Main.PopUpInfo(Localization.GetLocalizedText("Zenith_Benefits"), title: Localization.GetLocalizedText("Zenith_BenefitsTitle"), popupVariant: c_BenefitsPopup);

    /// <summary>
    /// The names must match objects in the prefab. The methods that use these fields test them
    /// first, so a part that is null is passed over.
    /// </summary>
    void FindParts(SceneObject root)
    {
        if (Finder.FindComponent(out m_LeaderBoardButton, root, "LeaderBoardButton")) m_LeaderBoardButton.Interactable = false;
        Finder.FindComponent(out m_SeasonTitleText, root, "SeasonTitleText");
        Finder.FindComponent(out m_Countdown, root, "CountDown");
        Finder.FindGameObject(out m_SeasonDateRoot, root, "SeasonDate");
        Finder.FindGameObject(out m_RankTemplate, root, "RankTemplate");
        Finder.FindGameObject(out m_Container, root, "Content");
        Finder.FindComponent(out m_Slider, root, "SliderText");
        Finder.FindComponent(out m_CurrentRankImage, root, "CurrentRankIcon");
        Finder.FindComponent(out m_NextRankImage, root, "NextRankIcon");
        Finder.FindComponent(out m_AvatarImage, root, "AvatarImage");
        Finder.FindComponent(out m_PlayerRankNameText, root, "RankNameText");
        Finder.FindComponent(out m_PlayerRankIndexText, root, "RankIndexText");
        Finder.FindComponent(out m_UsernameText, root, "UsernameText");
        Finder.FindGameObject(out m_PageRoot, root, "LobbyPage");
        Finder.FindGameObject(out m_SeasonEndRoot, root, "LockedSeason");
    }

    /// <summary>Until the player's place is known there is nothing to say about it.</summary>
    void ShowPage(bool isOver)
    {
        // Three cases: a season that is over shows the end panel, known data shows the page, and
        // while the answer is awaited both are hidden.
        m_PageRoot.Live()?.SetActive(!isOver && IsKnown);
        m_SeasonEndRoot.Live()?.SetActive(isOver);
    }

    /// <summary>Between seasons there is none.</summary>
    void ShowAnswer()
    {
        StopWaiting();
        // The answer came before the prefab. Nothing can be drawn yet, and OnPrefabLoaded will
        // read the same data from the manager.
        if (m_GuiPrefab == null) return;
        ShowPage(isOver: League.SeasonData == null);
        LoadZenithLeagueSeasonData();
    }

    void TellNoAnswer()
    {
        StopWaiting();
        LeaveWithoutAnswer();
    }

    void StopWaiting()
    {
        // Asked first so that Instance is not touched when there is no manager. Taking off a
        // handler that is not on does nothing in C#, so Exit may call this again after an answer.
        if (!ZenithLeagueDataManager.IsInstanciated) return;
        League.OnSeasonInitialized -= ShowAnswer;
        League.OnSeasonInitalizationError -= TellNoAnswer;
    }

    void LoadZenithLeagueSeasonData()
    {
        // Comes before the check on the player, so the title is right even when his rank data is
        // missing.
        DisplaySeasonInfos();
        if (League is not { SeasonData: not null, PlayerRankData: { } me }) return;
        // Missing points count as 0. The rank has to be set before the two calls below, which both
        // build on it.
        m_PlayerRank = MainLobbyHelper.GetLeagueRankFromScore(me.RankPoints ?? 0);
        IterateThroughRankAscendingOrder();
        DisplayPlayerInfos(me);
    }

    void DisplaySeasonInfos()
    {
        // Season data alone is not enough: once the end of the season has been told, it counts as
        // over here as well.
        bool isRunning = League.SeasonData != null && !League.IsPopUpSeasonAlreadyShown();
        if (m_SeasonTitleText != null) m_SeasonTitleText.Value = isRunning ? Localization.GetLocalizedText("BattlePass_SeasonCount", League.SeasonData!.SeasonCounter) : Localization.GetLocalizedText("MainMenuLobby_SeasonEnded");
        m_SeasonDateRoot.Live()?.SetActive(isRunning);
        if (!isRunning || m_Countdown == null || League.SeasonData is not { SeasonStartDate: { } start, SeasonEndDate: { } end }) return;
        m_Countdown.SetGetTimeLeftMethod(TimeLeftToString);
        m_Countdown.SetStatus(start, end);
    }

    void IterateThroughRankAscendingOrder()
    {
        m_RankTemplate.Live()?.SetActive(false);
        // Ranks still waiting from an earlier fill are dropped, or they would be queued twice.
        m_Unshown.Clear();
        // Rows appear in the order of League.Ranks; nothing is sorted here.
        foreach (var (rank, band) in League.Ranks) m_Unshown.Enqueue((rank, band));
    }

    void AddRank(EZenithLeagueRankType rank, ZenithLeagueRankData band)
    {
        if (m_RankTemplate == null || m_Container == null) return;
        var row = m_RankTemplate.Copy(m_Container);
        // The template was switched off before the ranks were queued, so its copy has to be
        // switched on.
        row.SetActive(true);
        row.Find("Rank")?.Get<RankRewardsUI>()?.SetRankData(band, rank == m_PlayerRank);
        if (rank == m_PlayerRank) m_OwnRow = row.Get<Area>();
        // Past this point the row is the last one: it loses its separator, and a frame later the
        // list scrolls to the player's row. The callback tests m_OwnRow again, as Exit may have
        // cleared it by then.
        if (m_Unshown.Count > 0) return;
        row.Find("Separator")?.SetActive(false);
        // What it takes to climb is above the fold, whatever the rank.
        CoroutineManager.DelayOneFrame(() => { if (m_OwnRow != null) m_Container.Live()?.GetAbove<ScrollView>()?.Reveal(m_OwnRow); });
    }

    void DisplayPlayerInfos(ZenithLeaguePlayerProfileData me)
    {
        // Above Diamond there is no next rank to show, so m_PlayerRank + 1 is looked up just when
        // this is false.
        bool isAtTop = m_PlayerRank > EZenithLeagueRankType.Diamond;
        DisplayProgress(me.RankPoints ?? 0, isAtTop);
        if (m_CurrentRankImage != null && MainLobbyHelper.GetRankIcon(m_PlayerRank, withPedestal: false) is { } icon) m_CurrentRankImage.Sprite = icon;
        if (m_NextRankImage != null)
        {
            m_NextRankImage.Object.SetActive(!isAtTop);
            if (!isAtTop && MainLobbyHelper.GetRankIcon(m_PlayerRank + 1, withPedestal: false) is { } next) m_NextRankImage.Sprite = next;
        }
        // The place counts from 0, so 0 is written as "#1". Without a place the text is emptied.
        if (m_PlayerRankIndexText != null) m_PlayerRankIndexText.Value = me.RankPosition is { } place ? "#" + (place + 1).ToString(CultureInfo.InvariantCulture) : "";
        if (m_PlayerRankNameText != null) m_PlayerRankNameText.Value = Localization.GetLocalizedText(m_PlayerRank.ToString());
        if (m_UsernameText != null) m_UsernameText.Value = ClientPlayFabManager.PlayerProfile.DisplayName ?? "";
        // The photo comes through a callback, so the image is tested once more before it is
        // written to.
        if (m_AvatarImage is { } frame && FashionGameDataManager.Instance.GetAvatarSkin() is { } skin) PhotoBooth.CreateAvatarPhotoBooth(skin, photo => { if (frame != null && photo != null) frame.Sprite = AvatarPortraits.Face(photo); });
    }

    void DisplayProgress(int points, bool isAtTop)
    {
        if (m_Slider == null) return;
        m_Slider.EnableText(!isAtTop);
        // At the top the gauge is simply full, 1 of 1, and its text is off.
        if (isAtTop) m_Slider.SetValue(1, 1);
        else if (League.GetRankData(m_PlayerRank)?.RankPointsFrom is { } from && League.GetRankData(m_PlayerRank + 1)?.RankPointsFrom is { } to)
        {
            // The gauge counts from the start of the rank, the text from zero. If the rank begins
            // at 200 and the next at 300, 250 points set the gauge to 50 of 100, while the text is
            // made from 250 and 300.
            m_Slider.SetValue(points - from, to - from);
            m_Slider.SetText(DisplayHelper.DisplayProgress(points, to));
        }
    }
}
