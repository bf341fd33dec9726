using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Fighters.Navigation;
using PawBrawl.Match.Skills.Passives;
using PawBrawl.Match.Skills.States;

namespace PawBrawl.Match.Networked;

/// <summary>A creature that fights for an avatar. The host moves it.</summary>
public sealed class BuddyNetworker : UnitNetworker
{
    const string c_Tag = "Buddy";
    const float c_DetectionRadius = 1;

    BuddyPassiveEffectIniter? m_PassiveEffectIniter;
    VoduzNetworker? m_VoduzMaster;

    public BuddyManager BuddyManager { get; private set; } = null!;

    /// <summary>A copy of its own, which passive effects change. None for a species without a row.</summary>
    public BuddyStatsRSD? BuddyStats { get; private set; }

    public override EPBType PBType => EPBType.Buddy;
    public override EUnitType Unit => EUnitType.Buddy1;
    public override ECharacter Character => Enum.Parse<ECharacter>(BuddyManager.BuddyType.ToString());
    public override VoduzNetworker? VoduzMaster => m_VoduzMaster.Live();
    public override AWCollider? DetectorCollider => BuddyManager.DetectorCollider;
    public override Navigator? GetNavigator() => BuddyManager != null ? BuddyManager.Navigator : null;
    public override FighterStateMachine? GetFighterStateMachine() => BuddyManager != null ? BuddyManager.IA?.Brain.StateArena?.FighterStateMachine : null;

    /// <summary>Sends it into the fight. For the host.</summary>
    public void Serve(VoduzNetworker master)
    {
        m_VoduzMaster = master;
        ChangeTeam(master.Team);
        BuddyManager.IA!.Brain.StartArenaState(master);
        foreach (var effect in master.UnitProperties.GetAllActivePassiveEffect())
            if (master.UnitProperties.IsApplyToBuddies(effect)) PassiveEffectManager.ApplyPassiveEffect(this, effect, master.UnitProperties.GetTimeLeft(effect));
    }

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        BuddyManager = Get<BuddyManager>()!;
        BuddyManager.BuildDetectorCollider(c_Tag, c_DetectionRadius);
        BuddyManager.Navigator.DisableAutoUpdate();
        BuddyManager.IA!.DisableAutoUpdate();
        BuddyStats = BuddyStatsRSD.GetConf(FriendlyID.Get(BuddyManager.BuddyType.ToString()));
        m_PassiveEffectIniter = new BuddyPassiveEffectIniter(UnitProperties, this);
    }

    protected override void SpawnedRemote()
    {
        base.SpawnedRemote();
        Life = LifeMax = BuddyStats?.HP ?? 1;
    }

    protected override void OnStoped()
    {
        base.OnStoped();
        BuddyManager.IA!.Brain.Stop();
    }

    protected override void OnResumed()
    {
        base.OnResumed();
        BuddyManager.IA!.Brain.Resume();
    }

    /// <summary>First the way it goes, then its thoughts, whose pushes come on top.</summary>
    protected override void FixedUpdateRemote()
    {
        base.FixedUpdateRemote();
        if (!IsLateSpawned || IsDespawned || IsStoped) return;
        BuddyManager.Navigator.FireUpdate();
        BuddyManager.IA!.FireUpdate(World.Clock.Delta);
    }
}
