using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Match.Rules;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Stage;

/// <summary>What belongs to a team and can be switched on and off for play: units, crystals, pickups.</summary>
public abstract partial class EntityNetworker : TQNetworker
{
    [Setting] bool m_IsProjectileBlocker;

    /// <summary>Spawned entities in the order of their spawn.</summary>
    public static List<EntityNetworker> Instances { get; } = [];

    /// <summary>On every peer, with the new team.</summary>
    public event Action<EPawBrawlTeam>? OnTeamChanged;

    [Networked] public partial bool IsActiveForGameplay { get; set; }
    [Networked(Changed = nameof(TeamChange))] public partial EPawBrawlTeam Team { get; set; }

    public bool IsProjectileBlocker => m_IsProjectileBlocker;

    /// <summary>Known to this peer only.</summary>
    [NotSetting] public bool IsTaunting { get; set; }

    public abstract EPBType PBType { get; }

    /// <summary>What is seen of the entity.</summary>
    public virtual SceneObject Geometrie => Object;

    /// <summary>Hangs an object on what is seen of the entity, where it is now, facing the same way.</summary>
    public virtual void AttachObjectToGeometrie(SceneObject o)
    {
        o.SetParent(Geometrie);
        o.LocalRotation = Quaternion.Identity;
    }

    /// <summary>Does nothing without state authority.</summary>
    public void ChangeTeam(EPawBrawlTeam team) => Team = team;

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        Instances.Add(this);
    }

    protected override void SpawnedRemote()
    {
        base.SpawnedRemote();
        IsActiveForGameplay = true;
    }

    protected override void DespawnedCommon()
    {
        base.DespawnedCommon();
        Instances.Remove(this);
    }

    void TeamChange() => OnTeamChanged?.Invoke(Team);
}
