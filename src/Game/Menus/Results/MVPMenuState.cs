using PawBrawl.App.League;
using PawBrawl.Backend.Requests;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Screens;
using PawBrawl.Menus.Party;
using TQMulti.Data;

namespace PawBrawl.Menus.Results;

/// <summary>Won or lost in one word, one's own place, and who has won, or did most in a match of teams, with his three friends. Any press goes on, once that was seen.</summary>
[StateOf<PBEndGamePlayState>]
public sealed class MVPMenuState() : PBPlayMenuState(EPBPlaySubState.MVP)
{
    const float c_MVPScreenDuration = 12, c_TextDelay = 1, c_WordDelay = 0.5f, c_SoundDelay = 0.5f, c_Seen = 1.5f, c_ShortestBreath = 3, c_LongestBreath = 4.5f;
    const string c_BestPlayer = "TeamSetupAvatar";

    TQTimer m_Timer = null!;
    double m_SeenAt;
    bool m_MayGoOn;

    public override void Enter()
    {
        RequestZenithLeagueData();
        base.Enter();
        m_GuiPrefab.Live()?.Find(c_BestPlayer)?.SetActive(false);
        // An empty stage is left at once, and the results say it all.
        bool hasStar = PBPlayDataManager.Instance.GetStar() != null;
        if (hasStar)
        {
            SetInformationsText(IsWinning(PBPlayDataManager.Instance.GetMainPlayerData()));
            CoroutineManager.Delay(c_TextDelay, PlayTextAnimation);
        }
        Fade(toBlack: false, OnEndFadeOut);
        SFXManager.SendMusicParameter("MatchState", "score");
        SFXManager.SendResult(IsWinning(PBPlayDataManager.Instance.GetMainPlayerData()), PBPlayDataManager.Instance.IsDraw);
        m_Timer = AddTQComponent<TQTimer>();
        m_Timer.OnEnd = () => GoToNextState(EPBPlaySubState.ResultScreen);
        m_Timer.SetValue = part => { if (m_GuiPrefab.Live()?.Find("TimeLeft")?.Get<Image>() is { } ring) ring.FillAmount = 1 - part; };
        (m_MayGoOn, m_SeenAt) = (false, hasStar ? World.Clock.RealTime + c_Seen : double.MaxValue);
        m_Timer.StartTimer(c_MVPScreenDuration, ETimerStyle.Linear, growValue: true);
        if (!string.IsNullOrEmpty(FusionPartyManager.CurrentSessionName)) StartAfterParty();
    }

    /// <summary>The party meets right after the match, to say who plays again.</summary>
    public static void StartAfterParty() => PartyTrip.Meet();

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        // Whoever presses waits for nothing then.
        Fsm?.GetState(EPBPlaySubState.ResultScreen)?.GetReady();
        if (!m_MayGoOn && World.Clock.RealTime >= m_SeenAt)
        {
            m_MayGoOn = true;
            Play("GoOnShown");
        }
        else if (m_MayGoOn && World.Get<InputDevices>().AnyKeyDown) GoOn();
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (m_MayGoOn) GoOn();
        return true;
    }

    void GoOn()
    {
        if (m_Timer.OnEnd == null) return;
        if (PBEndGameManager.Instance.Live() is { } stage) stage.IsAskedToGoOn = true;
        GoToNextState(EPBPlaySubState.ResultScreen);
    }

    public override void Exit()
    {
        RemoveTQComponent(m_Timer);
        base.Exit();
    }

    /// <summary>Without teams the leading player wins.</summary>
    public static bool IsWinning(PlayerStatusData? player) => player != null && (player.Team == EPawBrawlTeam.None ? player.IsLeading : player.IsInLeadingTeam);

    /// <summary>The results tell what the match has changed.</summary>
    static void RequestZenithLeagueData()
    {
        MatchExperience.Ask();
        if (PBPlayFast.Instance.Live() == null && ZenithLeagueDataManager.IsInstanciated && ZenithLeagueDataManager.Instance is { SeasonData: not null } league && !league.IsPopUpSeasonAlreadyShown()) league.RefreshPlayerZenithRank();
    }

    void SetInformationsText(bool isWinning)
    {
        Standing.Show(m_GuiPrefab);
        if (m_GuiPrefab.Live()?.Find(isWinning ? "VictoryInformations" : "DefeatInformations") is not { } block) return;
        block.SetActive(true);
        if (block.Find("InformationsText")?.Get<Text>() is { } text) text.Value = Standing.Outcome(isWinning);
    }

    void PlayTextAnimation()
    {
        Play("StartShinyStarScaling");
        Play("StartShinyLineScaling");
        CoroutineManager.Delay(c_WordDelay, () => Play("StartInformationTextScaling"));
    }

    void OnEndFadeOut() => Play("FadeEnded", () =>
    {
        if (m_GuiPrefab == null) return;
        if (PBPlayDataManager.Instance.GetStar() is { } best) ShowBest(best);
        else GoToNextState(EPBPlaySubState.ResultScreen);
    });

    void ShowBest(PlayerStatusData best)
    {
        if (m_GuiPrefab!.Find(c_BestPlayer) is not { } place) return;
        place.SetActive(true);
        bool hasWon = best == PBPlayDataManager.Instance.GetWinner();
        place.Find("WinnerIcon")?.SetActive(hasWon);
        place.Find("BestIcon")?.SetActive(!hasWon);
        place.Find("CrystalIcon")?.SetActive(hasWon);
        if (hasWon) Standing.Write(place, "Title", Localization.GetLocalizedText("Ui_Winner"));
        Standing.Write(place, "BestCrystalText", hasWon ? Standing.Crystals(best) : PBPlayDataManager.Score(best));
        CreateAvatarRenderer(best, place);
        if (PBEndGameManager.Instance.Live() is not { } stage) return;
        stage.PlayMVPTextAnim(mirrored: false);
        stage.StartLightBackgroundAnim(mirrored: false);
    }

    /// <summary>His name is enough here: neither rank nor what he fought with.</summary>
    void CreateAvatarRenderer(PlayerStatusData best, SceneObject place)
    {
        var avatar = AddTQComponent<TeamSetupAvatarRenderer>();
        avatar.HasPedestal = false;
        avatar.BeforeDissolveEffectEvt += () =>
        {
            InitializeBuddyRenderer(0, best.Buddy1, best.BuddySkin1);
            InitializeBuddyRenderer(1, best.Buddy2, best.BuddySkin2);
            InitializeBuddyRenderer(2, best.Buddy3, best.BuddySkin3);
        };
        avatar.AfterDissolveEffectEvt += () =>
        {
            avatar.InitializeAnimation(winning: true);
            if (IsWinning(PBPlayDataManager.Instance.GetMainPlayerData())) Celebrate(avatar.AvatarGo);
        };
        avatar.SetRoot(place);
        avatar.SetPlayerData(best);
        avatar.ShowNameAndRank();
        avatar.HideRank();
        avatar.HideEquippedActionsPanel();
        CoroutineManager.Delay(c_SoundDelay, static () => SFXManager.CreateSFX(new SoundEvent(EFmodEvent.PawBrawl_Player_MVP)));
    }

    /// <summary>The effects of fights are no longer loaded as a package here, only this one.</summary>
    static void Celebrate(SceneObject? best)
    {
        if (best != null && World.Assets.Load<SceneObject>($"PawBrawl/SkillSystem/Components/FX/{ENetworkVFX.VictoryConfetti}")?.Copy() is { } confetti) confetti.Position = best.Position;
    }

    void InitializeBuddyRenderer(int index, FriendlyID? buddy, FriendlyID? skin)
    {
        if (m_GuiPrefab.Live()?.Find($"Buddy{index + 1}") is not { } place) return;
        var renderer = AddStateRenderer<BuddyRenderer>(place);
        renderer.AfterDissolveEffectEvt += () =>
        {
            renderer.SpecialIdle.Live()?.Stop();
            Cheer(renderer);
        };
        renderer.Initialize(buddy, skin);
    }

    /// <summary>Again and again, after random pauses, so that buddies do not cheer all at once.</summary>
    static void Cheer(BuddyRenderer buddy)
    {
        if (buddy.BuddyGo == null) return;
        buddy.PlayAnimation(BuddyRenderer.EAnimType.Victory);
        CoroutineManager.Delay(Lehmer.Range(c_ShortestBreath, c_LongestBreath), () => Cheer(buddy));
    }

    void GoToNextState(EPBPlaySubState state)
    {
        m_Timer.OnEnd = null;
        if (PBEndGameManager.Instance.Live() is { } stage)
        {
            stage.PlayMVPTextAnim(mirrored: true);
            stage.StartLightBackgroundAnim(mirrored: true);
        }
        CloseWithAnim(() => PBEndGamePlayState.Instance?.StateMachine?.ChangeState(state));
    }

    void Play(string name, Action? done = null) => UI.Motion.AnimActivator.PlayAnimations(m_GuiPrefab, name, onEndAnimation: done);
}
