using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Fighters.Buddies;
using PawBrawl.Match.Fighters.Passives;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Match.Fighters.States;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Walking;
using PawBrawl.Netplay;
using PawBrawl.Online.Analytics;

namespace PawBrawl.Match.Units;

/// <summary>A creature that fights for an avatar. The host thinks for it and moves it.</summary>
public sealed partial class BuddyNetworker : UnitNetworker
{
    const string c_Tag = "Buddy", c_Model = "Model";
    const float c_DetectionRadius = 1, c_DamageToInfluence = 15, c_FlyingHeight = 1;
    const int c_InfluenceRadius = 4;

    static readonly List<BuddyNetworker> s_Buddies = [];

    BuddyPassiveEffectIniter? m_PassiveEffectIniter;
    VoduzNetworker? m_VoduzMaster;
    ECharacter m_Character;

    /// <summary>All in the field, also those that lie on the ground.</summary>
    public static IReadOnlyList<BuddyNetworker> Buddies => s_Buddies;

    [Networked] public partial int OwnerPlayerNumber { get; private set; }

    /// <summary>Which of its master's three places it fills.</summary>
    [Networked] public partial EUnitType UnitSlot { get; set; }
    [Networked(Cap = 32)] public partial string BuddyId { get; set; }

    /// <summary>Empty for its own looks.</summary>
    [Networked(Cap = 32)] public partial string BuddySkin { get; set; }

    /// <summary>How many came with the same call, and the number of this one from 0 on.</summary>
    [Networked] public partial int HordeCount { get; set; }
    [Networked] public partial int HordeID { get; set; }

    /// <summary>What others than the host see and hear of its arrival.</summary>
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.Proxies)] public partial void RPC_ShowEntrySkill(EDamageSource source, Vector3 forward);

    public BuddyManager BuddyManager { get; private set; } = null!;

    /// <summary>On the host; shared by all that came with the same call.</summary>
    [NotSetting] public PBBuddyData BuddyData { get; set; } = null!;

    /// <summary>What passive effects have made of its row. None for a species without one.</summary>
    public BuddyStatsRSD? BuddyStats => BuddyData.BuddyStats;

    /// <summary>What it does by itself.</summary>
    public IBuddyMind Mind { get; private set; } = null!;

    public override EPBType PBType => EPBType.Buddy;

    /// <summary>Strong ones hold more.</summary>
    public override SInfluenceSpreaderSettings InfluenceSpreaderSetting =>
        new(c_InfluenceRadius, EInfluencePropagationMethod.Linear, BuddyStats is { } stats ? stats.Damage * stats.Damage / c_DamageToInfluence : 0);

    public override EUnitType Unit => UnitSlot;
    public override ECharacter Character => m_Character;
    public override VoduzNetworker? VoduzMaster => m_VoduzMaster != null ? m_VoduzMaster : m_VoduzMaster = GetVoduzMaster();
    public override AWCollider? DetectorCollider => BuddyManager.DetectorCollider;
    public override Navigator? GetNavigator() => BuddyManager != null ? BuddyManager.Navigator : null;
    public override FighterStateMachine? GetFighterStateMachine() => BuddyManager != null ? Mind.FighterStateMachine : null;

    /// <summary>For the host: brings a buddy into the field, where it begins with its entry skill.</summary>
    /// <param name="before">Fills in who it is, its <see cref="BuddyData"/> included.</param>
    public static BuddyNetworker GenerateBuddyPawBrawl(VoduzNetworker master, SceneObject template, Vector3 place, Action<BuddyNetworker> before)
    {
        var buddy = master.Runner!.Spawn(template, place, before: (_, o) =>
        {
            var made = o.Get<BuddyNetworker>()!;
            (made.m_VoduzMaster, made.OwnerPlayerNumber, made.Team) = (master, master.PlayerNumber, master.Team);
            before(made);
        }).Get<BuddyNetworker>()!;
        buddy.Mind.Begin(buddy.BuddyData, master);
        foreach (var effect in master.UnitProperties.GetAllActivePassiveEffect())
            if (master.UnitProperties.IsApplyToBuddies(effect)) PassiveEffectManager.ApplyPassiveEffect(buddy, effect, master.UnitProperties.GetTimeLeft(effect));
        return buddy;
    }

    /// <param name="ofFirst">What it is for the first of the three; the others have their own.</param>
    public EDamageSource GetDamageSource(EDamageSource ofFirst) => UnitSlot is >= EUnitType.Buddy1 and <= EUnitType.Buddy3 ? ofFirst + 3 * (UnitSlot - EUnitType.Buddy1) : EDamageSource.None;

    /// <summary>Takes it from the field. For the host.</summary>
    public void Recall()
    {
        if (!InNetworkPipeline) return;
        // What it has mined in this very moment goes home with it.
        GiveToMaster();
        FighterStateMachine?.SpecialStateMachine.End();
        Despawn();
    }

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        s_Buddies.Add(this);
        (BuddyManager, Mind) = (Get<BuddyManager>()!, Get<IBuddyMind>()!);
        m_Character = BuddyManager.BuddyType.ToECharacter();
        BuddyManager.BuildDetectorCollider(c_Tag, c_DetectionRadius);
        BuddyManager.Navigator.DisableAutoUpdate();
        BuddyManager.IA!.DisableAutoUpdate();
        m_PassiveEffectIniter = new BuddyPassiveEffectIniter(UnitProperties, this);
    }

    protected override void SpawnedRemote()
    {
        base.SpawnedRemote();
        IsEntrySkillState = true;
        CrystalCountMax = 1;
        BuddyManager.Navigator.NavConf.FlyingHeight = c_FlyingHeight;
        float factor = GameRules.Current?.Gameplay.BuddyLifeFactor is > 0 and var life ? life : 1;
        Life = LifeMax = Math.Max(1, (BuddyStats?.HP ?? 1) * factor);
        OnCrystalChanged += (_, _) => GiveToMaster();
    }

    protected override void SpawnedReady()
    {
        base.SpawnedReady();
        SFXManager.CreateSFX(new SoundEvent(EFmodEvent.PawBrawl_Player_SummonBuddy), Object.Position, "Buddy", BuddyManager.BuddyType.ToString(), hero: Hero);
        if (!World.Options.Headless && BuddySkin.Length > 0 && BuddySkin != BuddyId) Object.Find(c_Model)?.Add<BuddyAvatarSkin>(static skin => skin.UseLobbyModel = false).LoadSkin(BuddySkin);
    }

    protected override void DespawnedCommon()
    {
        base.DespawnedCommon();
        s_Buddies.Remove(this);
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

    /// <summary>The sound with which its species does something; none for one that has no such sound.</summary>
    internal string? VoiceOf(string deed) => $"PawBrawl_Buddy_{BuddyManager.BuddyType}_{deed}" is var name && EFmodEvent.Find(name) != null ? name : null;

    /// <summary>Nobody can hit who lies on the ground, and its place at its master's side is free.</summary>
    protected override void FireKilled()
    {
        base.FireKilled();
        VFXManager.CreateFX(ENetworkVFX.BuddyKO, LastAlivePosition);
        if (VoiceOf("Knockout") is { } voice) SFXManager.CreateSFX(new SoundEvent(EFmodEvent.Find(voice)!.Value), LastAlivePosition, hero: Hero);
        if (BuddyManager.DetectorCollider != null) BuddyManager.DetectorCollider.Object.Destroy();
        if (!HasStateAuthority) return;
        IsActiveForGameplay = false;
        VoduzMaster.Live()?.AddBuddyDeath(this);
        AnalyticsNetworker.LogCount(VoduzMaster, Unit, ECountType.KOReceived, 1, LastAlivePosition);
        IsEntrySkillState = false;
        FighterStateMachine?.SpecialStateMachine.StopAllControl();
        FXNetworkManager.Instance.Live()?.RPC_CreateFX(ENetworkVFX.StartStunned, Object.Position, 1);
        FXNetworkManager.Instance.Live()?.RPC_CreateLoopFX(ENetworkVFX.Stunned, Object.Position, UID, FxKey.New(UID).FXId);
    }

    protected override void FireKillMade(VoduzNetworker killed, EUnitType unit, EDamageSource source)
    {
        base.FireKillMade(killed, unit, source);
        VoduzMaster.Live()?.AddBuddyKill(this, killed, unit, source);
    }

    /// <summary>First the way it goes, then its thoughts, whose pushes come on top.</summary>
    protected override void FixedUpdateRemote()
    {
        base.FixedUpdateRemote();
        if (!IsLateSpawned || IsDespawned || IsStoped) return;
        BuddyManager.Navigator.FireUpdate();
        BuddyManager.IA!.FireUpdate(World.Clock.Delta);
    }

    VoduzNetworker? GetVoduzMaster()
    {
        foreach (var avatar in VoduzNetworker.Players)
            if (avatar.PlayerNumber == OwnerPlayerNumber) return avatar;
        return null;
    }

    /// <summary>It keeps no crystals: its master gets them at once, also while it lies on the ground and its last shot hits.</summary>
    void GiveToMaster()
    {
        if (CrystalCount < CrystalCountMax || VoduzMaster is not { InNetworkPipeline: true } master) return;
        // Crystals that arrive after the end of the match count for nobody.
        if (master.IsStoped) master.LoseCrystals(CrystalCount);
        else master.AddCrystal(CrystalCount, harvested: true, ignoreStats: true);
        CrystalCount = 0;
        FXNetworkManager.Instance.Live()?.RPC_CreateFX(ENetworkVFX.BuddyCollectEnd, Object.Position, 1);
    }

    void ReceiveShowEntrySkill(EDamageSource source, Vector3 forward) => Mind.ShowEntrySkill(source, forward);
}
