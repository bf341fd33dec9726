using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Bots;
using PawBrawl.Match.Bots.States;
using PawBrawl.Match.Fighters.States;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Summoning;
using PawBrawl.Match.Units;

namespace PawBrawl.Tutorials.Level;

/// <summary>Gives a rival of the training arena its head, and tells it what the lesson wants. On the host.</summary>
public sealed class BotFTUEHandler : TQNetworker
{
    const float c_CheckEvery = 1, c_LiesFor = 5;

    VoduzNetworker? m_VoduzNetworker;
    VoduzBotFTUEApp? m_VoduzBotFTUEApp;

    /// <summary>The bot is ready to be told what to do.</summary>
    public event Action<BotFTUEHandler>? OnInitialized;

    /// <summary>The missions that the bot chooses from.</summary>
    [NotSetting] public List<EBotMissionState> Missions { get; set; } = [];

    /// <summary>Number of the lesson that the bot belongs to.</summary>
    [NotSetting] public int StepIndex { get; set; } = -1;

    /// <summary>-1 for as much as everybody has.</summary>
    [NotSetting] public int BotMaxLife { get; set; } = -1;
    [NotSetting] public CrystalBaseNetworker? CrystalToMine { get; set; }

    /// <summary>What the bot may strike; empty for everything.</summary>
    [NotSetting] public EPBType[] Targets { get; set; } = [];

    /// <summary>From its next choice on. Missions that are to be done once leave the bot's own list.</summary>
    public void SetNewMission(params ReadOnlySpan<EBotMissionState> missions)
    {
        Missions = [.. missions];
        m_VoduzBotFTUEApp?.SetAvailableMission(Missions);
    }

    /// <summary>At once.</summary>
    public void SetMissionAvailable(params ReadOnlySpan<EBotMissionState> missions)
    {
        SetNewMission(missions);
        ReStartBot();
    }

    public void SetCrystalToMine(CrystalBaseNetworker? crystal)
    {
        CrystalToMine = crystal;
        if (m_VoduzBotFTUEApp is { } bot) bot.CrystalForcedTarget = crystal;
    }

    public void SetAvailableTarget(EPBType[] targets)
    {
        if (m_VoduzNetworker.Live()?.FighterStateMachine?.GetState(EFighterState.Fighting) is VoduzFightingState fighting) fighting.SetTargetAvailable(targets);
    }

    public void ReStartBot() => m_VoduzBotFTUEApp?.ChangeState(EVoduzBotState.PrepareMission);
    public void StopBot() => m_VoduzBotFTUEApp?.ChangeState(EVoduzBotState.StandBy);

    protected override void LateSpawned()
    {
        base.LateSpawned();
        m_VoduzNetworker = Get<VoduzNetworker>();
        if (HasStateAuthority) CheckHasBotLateSpawned();
    }

    void CheckHasBotLateSpawned()
    {
        if (m_VoduzNetworker == null || !InNetworkPipeline) return;
        if (VoduzNetworker.Players.Contains(m_VoduzNetworker)) InitBot(m_VoduzNetworker);
        else CoroutineManager.Delay(c_CheckEvery, CheckHasBotLateSpawned, m_VoduzNetworker.ActionWorldObject);
    }

    void InitBot(VoduzNetworker avatar)
    {
        if (PawBrawlHelper.ConstructBuddiesTeamFromGameManager() is { } team) avatar.SetBuddyTeams(team);
        avatar.Ultimate = nameof(EUltimate.Aegis);
        m_VoduzBotFTUEApp = avatar.VoduzManager.ComponentContainer.AddTQComponent<VoduzBotFTUEApp>();
        m_VoduzBotFTUEApp.SetupVoduzBotApp(avatar);
        SetMissionAvailable([.. Missions]);
        SetCrystalToMine(CrystalToMine);
        if (Targets.Length > 0) CoroutineManager.DelayOneFrame(() => SetAvailableTarget(Targets), avatar.ActionWorldObject);
        if (PBLevelFTUEManager.Instance != null) PBLevelFTUEManager.AddBot(BotMaxLife, avatar);
        avatar.OnKO += BotDespawn;
        OnInitialized?.Invoke(this);
    }

    void BotDespawn()
    {
        m_VoduzNetworker!.OnKO -= BotDespawn;
        StopBot();
        CoroutineManager.Delay(c_LiesFor, Despawn, m_VoduzNetworker.ActionWorldObject);
    }
}
