using System.Numerics;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Bots.Missions;
using PawBrawl.Match.Bots.States;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Skills.Pickups;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Bots.Brain;

/// <summary>What a bot knows. Its senses write it, its missions and actions read it and tell each other here what they are about.</summary>
public sealed class PBBotBlackboard(VoduzNetworker avatar) : TQObject
{
    const float c_LetsGoFor = 6, c_ComesBack = 5;

    EntityNetworker? m_LetGo;
    double m_LetGoUntil;

    public VoduzNetworker VoduzNetworker => avatar;
    public string BotUID { get; } = avatar.UID;
    public EPawBrawlTeam Team => avatar.Team;

    /// <summary>From 0, the gentlest, to 1.</summary>
    public float BotDifficulty { get; set; } = 0.5f;
    public float BotViewRange { get; set; }

    /// <summary>Radius of what its ultimate reaches.</summary>
    public float UltimateRange { get; } = SkillSystemManager.GetSSUltimateRanged(avatar);

    /// <summary>Seconds since the scene was loaded at which its ultimate was charged.</summary>
    public double UltimateReadySince { get; set; }

    /// <summary>Seconds since the scene was loaded at which it was last hit.</summary>
    public double HitAt { get; set; } = double.NegativeInfinity;

    /// <summary>All other avatars.</summary>
    public List<VoduzNetworker> AllAllies { get; } = [];
    public List<VoduzNetworker> AllOpponents { get; } = [];

    /// <summary>In sight. The lists stay the same and are filled anew.</summary>
    public List<EntityNetworker> AlliesInSight { get; } = [];
    public List<EntityNetworker> OpponentsInSight { get; } = [];
    public List<EntityNetworker> OpponentPlayersInSight { get; } = [];
    public List<EntityNetworker> OpponentsBuddiesInSight { get; } = [];
    public Dictionary<EPickup, List<ItemNetworker>> ItemInSight { get; } = [];

    /// <summary>Opposing avatars that its weapon reaches.</summary>
    public List<EntityNetworker> VoduzInProximity { get; } = [];

    public EVoduzBotState BotState { get; set; } = EVoduzBotState.None;

    /// <summary>All that it can set out to do.</summary>
    public IReadOnlyList<BotMissionState> Missions
    {
        get;
        set
        {
            field = value;
            OnMissionsChange?.Invoke();
        }
    } = [];

    public EBotMissionState BotMission
    {
        get;
        set
        {
            field = value;
            OnCurrentMissionChange?.Invoke();
        }
    } = EBotMissionState.None;

    /// <summary>Name of what it is doing for its mission.</summary>
    public string BotAction { get; set; } = "";
    public EBotParallelAction BotParallelAction { get; set; } = EBotParallelAction.NoParallelAction;

    /// <summary>Where it goes; none for nowhere.</summary>
    public Vector3? GoToTarget { get; set; }

    /// <summary>Whom its mission is about; nobody any more once he is knocked out or has left.</summary>
    public EntityNetworker? BotTarget { get => field.Live() is { InNetworkPipeline: true, IsActiveForGameplay: true } present ? present : null; set; }

    /// <summary>Nobody runs for ever after who is as quick as he is.</summary>
    public void LetGo(EntityNetworker target) => (m_LetGo, m_LetGoUntil) = (target, World.Clock.SinceSceneLoad + c_LetsGoFor);
    public bool IsLetGo(EntityNetworker target) => target == m_LetGo && World.Clock.SinceSceneLoad < m_LetGoUntil && Vector3.Distance(target.Object.Position, avatar.Object.Position) > c_ComesBack;

    /// <summary>Seconds that the step after an attack lasts.</summary>
    public float ActionCooldown { get; set; }

    /// <summary>Seconds until it may call a buddy: the first of this mission, and the next one.</summary>
    public float MissionSpawnBuddyDelay { get; set; }
    public float SpawnBuddiesCoolDown { get; set; }

    /// <summary>Seconds since the scene was loaded at which its mission began.</summary>
    public float TimeInMission { get; set; }
    public bool IsGameOver { get; set; }

    public Action? OnMissionsChange { get; set; }
    public Action? OnMissionsRevaluated { get; set; }

    /// <summary>Also when it chose the same again.</summary>
    public Action? OnCurrentMissionChange { get; set; }

    public Action? OnVoduzAllyEnterSight { get; set; }
    public Action? OnVoduzAllyExitSight { get; set; }
    public Action? OnBuddyAllyEnterSight { get; set; }
    public Action? OnBuddyAllyExitSight { get; set; }
    public Action? OnVoduzOpponentEnterSight { get; set; }
    public Action? OnVoduzOpponentExitSight { get; set; }
    public Action? OnBuddyOpponentEnterSight { get; set; }
    public Action? OnBuddyOpponentExitSight { get; set; }
    public Action? OnItemEnterSight { get; set; }
    public Action? OnItemExitSight { get; set; }

    /// <summary>An opposing avatar has come within reach of its weapon.</summary>
    public Action<EntityNetworker>? OnVoduzOpponentEnterProximity { get; set; }
    public Action? OnVoduzOpponentExitProximity { get; set; }

    /// <summary>At each change of its life while that is low.</summary>
    public Action? OnLowLife { get; set; }
    public Action? OnRespawn { get; set; }

    /// <summary>By a buddy.</summary>
    public Action? OnBeingTargetted { get; set; }
    public Action? OnBeingDamage { get; set; }
    public Action<CrystalBaseNetworker>? OnCrystalRespawn { get; set; }
    public Action<CrystalBaseNetworker>? OnCrystalDespawn { get; set; }

    public int Count(EPickup item) => ItemInSight.GetValueOrDefault(item)?.Count ?? 0;
}
