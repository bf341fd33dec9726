using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Engine.Physics;
using PawBrawl.Match.Rules;
using PawBrawl.Netplay;
using PawBrawl.Online.Analytics;

namespace PawBrawl.Match.Units;

/// <summary>Blows, life and its end, and the crystals that may be lost by it.</summary>
public abstract partial class UnitNetworker
{
    const int c_ForceKillDamage = 1000;

    /// <summary>How far a blow pushes.</summary>
    const float c_RecoilDistance = 0.3f;

    /// <summary>On every peer: damage, attacker, source.</summary>
    public event Action<int, UnitNetworker?, EDamageSource>? OnDamaged;
    /// <summary>On the host, when nothing can hurt it.</summary>
    public event Action<int, UnitNetworker?, EDamageSource>? OnDamageBlocked;
    /// <summary>On the host: what the shield took.</summary>
    public event Action<int, UnitNetworker?, EDamageSource>? OnDamageAbsorbed;
    public event Action<float, float>? OnLifeChanged;
    public event Action<int, int>? OnCrystalChanged;
    public event Action<int>? OnHealReceived;
    public event Action? OnStatsChange, OnKilled;

    /// <summary>On the host: so many lie around that place now.</summary>
    internal event Action<Vector3, int>? OnCrystalsSpilled;

    /// <summary>On every peer, for the one who did it: the avatar that was hit or whose unit it was, what was knocked out, and by what.</summary>
    public event Action<VoduzNetworker?, EUnitType, EDamageSource>? OnKill;

    [Networked(Step = 0.1f, Changed = nameof(RefreshLife))] public partial float Life { get; set; }
    [Networked(Step = 0.1f, Changed = nameof(RefreshStats))] public partial float LifeMax { get; set; }
    [Networked(Step = 0.1f, Changed = nameof(RefreshStats))] public partial float Shield { get; set; }
    [Networked(Step = 0.1f, Changed = nameof(RefreshStats))] public partial float ShieldMax { get; set; }
    [Networked(Changed = nameof(RefreshCrystalCount))] public partial int CrystalCount { get; set; }
    [Networked(Changed = nameof(RefreshStats))] public partial int CrystalCountMax { get; set; }

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_GotAKill(string killedUid, EUnitType unit, EDamageSource source);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_DamageMe(int damage, string attackerUid, EDamageSource source);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_HealMe(int heal);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_ShowBlocked();

    /// <summary>Knocked out.</summary>
    public bool Killed { get; private set; }

    /// <summary>Only damage that ignores immortality hurts it.</summary>
    [NotSetting] public bool InsensibleForDamage { get; set; }

    public float GetLifeFillAmount() => Life / LifeMax;
    public float GetCrystalFillAmount() => (float)CrystalCount / CrystalCountMax;

    public void ChangeMaxLife(int max)
    {
        LifeMax = max;
        Life = Math.Min(Life, max);
    }

    /// <summary>What a blow does, from the attacker's strength to the last bit of life. For the host.</summary>
    public void ApplyDamage(int damage, UnitNetworker? attacker, EDamageSource source, params EDamageType[] types)
    {
        if (!HasStateAuthority)
        {
            TQLog.Error("Only StateAuthority can ApplyDamage", this);
            return;
        }
        if (!MayAct || Life <= 0) return;
        EngageInCombat();
        if (attacker != null) attacker.EngageInCombat();
        if (InsensibleForDamage && !Has(types, EDamageType.IgnoreImmortality)) return;
        int raw = damage;
        if (!Has(types, EDamageType.NoBuffAndDebuff))
        {
            if (attacker != null) damage = attacker.UnitProperties.GetProperty(EUnitProperty.Damage, damage);
            damage = UnitProperties.GetProperty(EUnitProperty.DamageReceived, damage);
        }
        PerformanceTracker?.Add(EPTStat.DamageAbsorbed, Math.Max(raw, damage), reportToVoduzMaster: true);
        AnalyticsNetworker.LogCount(VoduzMaster, Unit, ECountType.DamageAbsorbed, Math.Max(raw, damage), LastAlivePosition);
        if (damage < 1) return;
        if (!Has(types, EDamageType.IgnoreImmortality) && UnitProperties.GetProperty(EUnitProperty.Invulnerable, 0) >= 1)
        {
            OnDamageBlocked?.Invoke(damage, attacker, source);
            RPC_ShowBlocked();
            return;
        }
        float shielded = Has(types, EDamageType.IgnoreShield) ? 0 : Math.Min(Shield, damage), hurt = Math.Min(damage - shielded, Life);
        if (shielded > 0) OnDamageAbsorbed?.Invoke((int)shielded, attacker, source);
        Shield -= shielded;
        Life -= hurt;
        if (attacker != null) attacker.PerformanceTracker?.Add(EPTStat.DamageDealt, shielded + hurt, reportToVoduzMaster: true);
        TriggerAttackMalus(attacker);
        CheckKill(hurt, attacker, source);
        if (hurt > 0)
        {
            UnitHider.FireRevealAction();
            if (attacker != null) attacker.UnitHider.FireRevealAction();
        }
        RPC_DamageMe(damage, attacker != null ? attacker.UID : "", source);
    }

    /// <summary>Nothing saves it.</summary>
    public void ForceKill()
    {
        if (HasStateAuthority) ApplyDamage(c_ForceKillDamage, null, EDamageSource.World, EDamageType.IgnoreShield, EDamageType.IgnoreImmortality);
    }

    public void AddCrystal(int count, bool harvested, bool ignoreStats)
    {
        if (!HasStateAuthority || !MayAct) return;
        if (IsDespawned)
        {
            // A buddy's last shot may hit after it has gone home.
            if (VoduzMaster is { IsDespawned: false } master) master.AddCrystal(count, harvested, ignoreStats);
            return;
        }
        CrystalCount += count;
        if (ignoreStats) return;
        AnalyticsNetworker.LogCount(VoduzMaster, Unit, harvested ? ECountType.CrystalsHarvested : ECountType.CrystalsCollected, count, Object.Position);
        PerformanceTracker?.Add(EPTStat.CrystalsGainedFromAllSources, count, reportToVoduzMaster: true);
        VoduzMaster.Live()?.AddCrystalsGained(Unit, count);
    }

    public void ReduceCrystal(int count, bool dropOnGround)
    {
        if (count < 1) return;
        CrystalCount -= count;
        if (Unit != EUnitType.UnitSpecial) VoduzMaster.Live()?.LoseCrystals(count);
        AnalyticsNetworker.LogCount(VoduzMaster, Unit, ECountType.CrystalsDropped, count, LastAlivePosition);
        if (dropOnGround) OnCrystalsSpilled?.Invoke(Object.Position, count);
    }

    /// <summary>Who hits some units loses crystals by it.</summary>
    public void TriggerAttackMalus(UnitNetworker? attacker)
    {
        if (attacker == null || attacker.CrystalCount < 1 || CooldownController?.IsReady(c_CrystalReboundReference) != true) return;
        int lost = (int)UnitProperties.GetProperty(EUnitProperty.CrystalRebound, 0f);
        if (lost <= 0) return;
        CooldownController.StartCooldown(c_CrystalReboundReference);
        attacker.ReduceCrystal(Math.Min(attacker.CrystalCount, lost), dropOnGround: true);
    }

    /// <summary>Once for each knock-out, on every peer.</summary>
    protected virtual void FireKilled()
    {
        Interrupt();
        Animation.ShowBool("Faint", true);
        Animation.ShowBool("Stun", false);
        Navigator?.StopMoving(stopVelocity: false, turnKinematic: false);
        UnitProperties.FireDeath();
    }

    /// <summary>Its life is back, on every peer.</summary>
    protected virtual void FireRevived() => Animation.ShowBool("Faint", false);

    /// <summary>On every peer, for the one who did it.</summary>
    protected virtual void FireKillMade(VoduzNetworker killed, EUnitType unit, EDamageSource source) { }

    void CheckKill(float hurt, UnitNetworker? attacker, EDamageSource source)
    {
        if (Life > 0) return;
        float spilled = PBGameplayRSD.Instance.KillDropFactor * (GameRules.Current?.Gameplay.KnockOutSpillFactor is > 0 and var factor ? factor : 1);
        int lost = (int)MathF.Round(spilled * CrystalCount, MidpointRounding.ToEven);
        if (lost == 0) lost = Math.Min(1, CrystalCount);
        ReduceCrystal(lost, dropOnGround: false);
        OnCrystalsSpilled?.Invoke(Object.Position, UnitProperties.GetProperty(EUnitProperty.CrystalDrop, lost));
        FighterStateMachine?.KnockOut(hurt, attacker);
        PerformanceTracker?.Add(EPTStat.Deaths, 1, reportToVoduzMaster: false);
        if (this is VoduzNetworker fallen) fallen.AttackerPlayerRef = PlayerRef.None;
        if (attacker == null) return;
        // Whoever hears of it knows what it has paid.
        if (this is VoduzNetworker avatar && attacker.VoduzMaster is { } killer)
        {
            killer.Kill++;
            killer.ReceiveBounty(avatar);
            attacker.PerformanceTracker?.Add(EPTStat.Kills, 1, reportToVoduzMaster: true);
            avatar.AttackerPlayerRef = new PlayerRef(killer.GetPlayerRef());
        }
        attacker.RPC_GotAKill(VoduzMaster is { } master ? master.UID : "", Unit, source);
    }

    void RefreshLife(float was)
    {
        RefreshStats();
        OnLifeChanged?.Invoke(was, Life);
    }

    void RefreshCrystalCount(int was)
    {
        RefreshStats();
        OnCrystalChanged?.Invoke(was, CrystalCount);
    }

    void RefreshStats()
    {
        if (IsStoped || Killed && Life <= 0) return;
        if (Killed)
        {
            Killed = false;
            FireRevived();
        }
        OnStatsChange?.Invoke();
        if (Life > 0 || LifeMax <= 0 || Killed) return;
        FireKilled();
        Killed = true;
        OnKilled?.Invoke();
    }

    void RefreshUnderSkillControl()
    {
        if (IsUnderSkillControl) Interrupt();
        OnUnderSkillControlChange?.Invoke();
    }

    /// <summary>Units never stand in each other's way, nor do the walls of their own team.</summary>
    void RefreshLayerPhysics(UnitNetworker other)
    {
        if (Object.Get<Collider>() is not { } mine) return;
        if (other.Object.Get<Collider>() is { } theirs) PhysicsWorld.Current.Ignore(mine, theirs);
        if (!other.IsProjectileBlocker || other.Team != Team) return;
        foreach (var wall in other.Object.GetAll<Collider>(includeInactive: true)) PhysicsWorld.Current.Ignore(mine, wall);
    }

    void ReceiveGotAKill(string killedUid, EUnitType unit, EDamageSource source)
    {
        var killed = GetInstance<VoduzNetworker>(killedUid);
        if (killed != null) FireKillMade(killed, unit, source);
        OnKill?.Invoke(killed, unit, source);
    }

    void ReceiveDamageMe(int damage, string attackerUid, EDamageSource source)
    {
        var attacker = GetInstance<UnitNetworker>(attackerUid);
        if (attacker != null) m_Recoil?.Push(Object.Position - attacker.Object.Position, c_RecoilDistance);
        OnDamaged?.Invoke(damage, attacker, source);
    }

    void ReceiveShowBlocked() => UnitProperties.LaunchHitAnimations(EUnitProperty.Invulnerable);

    void ReceiveHealMe(int heal)
    {
        if (heal > 0) OnHealReceived?.Invoke(heal);
    }

    static bool Has(EDamageType[] types, EDamageType type) => Array.IndexOf(types, type) >= 0;
}
