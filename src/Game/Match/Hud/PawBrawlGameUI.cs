using PawBrawl.App.Flow;
using PawBrawl.App.Panels;
using PawBrawl.App.Screens;
using PawBrawl.Backend.Client;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Interface;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Hud.Markers;
using PawBrawl.Match.Hud.Talk;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Match.Hud;

/// <summary>Everything on the screen during a match.</summary>
public sealed class PawBrawlGameUI : GameUI, IMatchScreen
{
    const float c_MarginMultiplier = 100;

    /// <summary>The player wants to leave the match.</summary>
    public event Action? OnGameStopped;

    public static PawBrawlGameUI? Instance { get; private set; }

    UIMarkers m_Markers = null!;
    SceneObject m_CommsWheelObj = null!;
    CommsWheelInGameRenderer? m_CommsWheelRenderer;
    VoduzNetworker? m_Avatar;

    public SceneObject CommsWheel => m_CommsWheelObj;
    internal CommsWheelInGameRenderer? Wheel => m_CommsWheelRenderer;

    /// <summary>Of the controls.</summary>
    public Area? RectTransform { get; private set; }

    public void Show() => Object.SetActive(true);
    public void Hide() => Object.SetActive(false);
    public void StopCurrentGame() => OnGameStopped?.Invoke();

    /// <summary>How far the controls stand from the sides, as the player has chosen.</summary>
    public void SetInterfaceMargin()
    {
        if (RectTransform is not { } controls) return;
        float x = MainSave.GameplayInterfaceMargin * c_MarginMultiplier - c_MarginMultiplier / 2;
        (controls.OffsetMin, controls.OffsetMax) = (new(x, 0), new(-x, 0));
    }

    /// <summary>What Escape does: closes what is open, or else opens the settings.</summary>
    internal void GoBack()
    {
        if (Wheel is { IsOpen: true } wheel) wheel.CancelKey();
        else OpenSettings();
    }

    /// <param name="senderUID">Of a teammate's avatar that is out of sight.</param>
    public void DisplayCommunicationOnTopOfMarker(string senderUID, FriendlyID friendlyID, float duration) => m_Markers.Live()?.DisplayCommunicationOnTopOfMarker(senderUID, friendlyID, duration);
    public void DisplayCommunicationNextToMarker(string senderUID, FriendlyID friendlyID, float duration) => m_Markers.Live()?.DisplayCommunicationNextToMarker(senderUID, friendlyID, duration);

    /// <summary>The player has said something too soon.</summary>
    public void CommunicationRollback(float remainingTime) => m_CommsWheelRenderer?.CommunicationRollback(remainingTime);

    /// <summary>The last whistle. Nothing lies over it.</summary>
    public void LaunchFinishUI()
    {
        if (GameAppState.ActiveSubFsm?.GetState(EAppState.Settings) is GenericAppState { Active: true } settings) settings.CloseWithAnim();
        SFXManager.SendMusicParameter("MatchState", "MatchEnd");
        if (VoduzNetworker.IsMainPlayerSet && VoduzNetworker.MainPlayer.Team is not EPawBrawlTeam.None and var own && GlobalScoreManager.Instance.Live() is { } scores) SFXManager.SendResult(scores.CurrentLeadingTeam == own, scores.CurrentLeadingTeam == EPawBrawlTeam.None);
        m_CommsWheelRenderer?.CloseAndLockOpenButton();
        if (PawBrawlRessourcesHelper.LoadFinishUI() is { } template) template.Copy(Object);
        else TQLog.Error("FinishUI not found");
    }

    protected override void OnCreate()
    {
        // Its parts look for it while they are made.
        MatchScreens.All = Instance = this;
        base.OnCreate();
        if (FindComponent<Area>(out var controls, "PawBrawlUI")) RectTransform = controls;
        SetInterfaceMargin();
        FindComponent(out m_Markers, "Markers");
        if (FindGameObject(out m_CommsWheelObj, "CommsWheelUI"))
        {
            m_CommsWheelRenderer = AddStateRenderer<CommsWheelInGameRenderer>(m_CommsWheelObj);
            m_CommsWheelRenderer.WheelOpened += OnCommsWheelOpened;
            m_CommsWheelRenderer.WheelClosed += OnCommsWheelClosed;
        }
        VoduzNetworker.OnMainPlayerSpawn += OnMainPlayerSpawned;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        VoduzNetworker.OnMainPlayerSpawn -= OnMainPlayerSpawned;
        Leave();
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    void OnMainPlayerSpawned()
    {
        Leave();
        m_Avatar = VoduzNetworker.MainPlayer;
        m_Avatar.OnKilled += OnMainPlayerKO;
        m_Avatar.OnRespawn += OnMainPlayerRespawn;
        if (m_Avatar.HasStateAuthority && PawBrawlGameManager.Instance.Live() is { BotCount: > 0 } && TQSettings.Instance is { Environment: not EBuildVersionEnvironment.Production }) AddMissionEvaluationScreen();
    }

    /// <summary>For developers; it stays hidden until they ask for it.</summary>
    void AddMissionEvaluationScreen()
    {
        if (!World.Options.Headless) PawBrawlRessourcesHelper.LoadMissionEvaluationScreen().Live()?.Copy(Object.Parent, keepName: true).SetActive(false);
    }

    void Leave()
    {
        if (m_Avatar is not { } avatar) return;
        avatar.OnKilled -= OnMainPlayerKO;
        avatar.OnRespawn -= OnMainPlayerRespawn;
    }

    void OnMainPlayerKO() => m_CommsWheelRenderer?.CloseAndLockOpenButton();
    void OnMainPlayerRespawn() => m_CommsWheelRenderer?.LockOpenButton(false);
    static void OnCommsWheelOpened() => PawBrawlUI.Instance.Live()?.HideRightHand(EUnitType.Count, EButtonInput.Count);
    static void OnCommsWheelClosed() => PawBrawlUI.Instance.Live()?.StopHidingRightHand(EUnitType.Count, EButtonInput.Count);

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains("SettingsButton")) return false;
        OpenSettings();
        return true;
    }

    static void OpenSettings() => GameAppState.ActiveSubFsm?.SetState(EAppState.Settings);
}
