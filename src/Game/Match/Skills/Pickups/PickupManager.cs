using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Fighters.Passives;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Match.Walking;
using PawBrawl.Online.Analytics;

namespace PawBrawl.Match.Skills.Pickups;

/// <summary>Throws things to collect into the arena, and gives them to who took them.</summary>
public static class PickupManager
{
    /// <summary>So many single crystals fall before larger ones do.</summary>
    const int c_MinSmallCrystalDrop = 11;
    const int c_Tries = 8;
    const float c_Nearest = 1.5f, c_Farthest = 3.3f, c_HighestStep = 1.5f;

    /// <summary>Nothing vanishes by itself.</summary>
    public static bool NoDespawn { get; private set; }

    public static void SetPickupDespawn(bool noDespawn) => NoDespawn = noDespawn;

    public static bool IsCrystalPickup(EPickup pickup) => GetCrystalPickupQuantity(pickup) > 0;

    public static int GetCrystalPickupQuantity(EPickup pickup) => pickup switch
    {
        EPickup.Crystal => 1,
        EPickup.Crystal10 => 10,
        EPickup.Crystal50 => 50,
        _ => 0,
    };

    /// <summary>For the host. None outside of a match.</summary>
    /// <param name="bouncePower">How far it is thrown; 0 puts it down.</param>
    /// <param name="dispatcherItem">It stays until somebody takes it.</param>
    public static ItemNetworker? DropItem(EPickup pickup, Vector3 position, float bouncePower = 1, bool dispatcherItem = false)
    {
        if (SSSkillNetworkManager.Instance.Live() is not { Runner: { } runner } match) return null;
        if (!match.HasStateAuthority)
        {
            TQLog.Error("Pickup can't be created on client side");
            return null;
        }
        if (pickup is EPickup.None or EPickup.Count || PawBrawlRessourcesHelper.LoadItemNetworker() is not { } template) return null;
        Cast.AboveGround(position, out position);
        return runner.Spawn(template, position, input: runner.LocalPlayer, before: (_, o) =>
        {
            if (o.Get<ItemNetworker>() is not { } item) return;
            (item.Item, item.DispatcherItem, item.DroppedAt) = (pickup, dispatcherItem, runner.Tick);
            item.Landing = bouncePower > 0 ? FindLanding(position, bouncePower) : position;
        }).Get<ItemNetworker>();
    }

    /// <summary>Spills so many crystals around a place.</summary>
    public static void CreateCrystalDrop(Vector3 position, int count)
    {
        if (count < 1) return;
        int left = count;
        for (int dropped = 0; left > 0; dropped++)
        {
            var pickup = dropped < c_MinSmallCrystalDrop || left < 10 ? EPickup.Crystal : left < 50 ? EPickup.Crystal10 : EPickup.Crystal50;
            DropItem(pickup, position);
            left -= GetCrystalPickupQuantity(pickup);
        }
        FXNetworkManager.Instance.Live()?.RPC_CreateSFX(nameof(EFmodEvent.PawBrawl_Pickup_CrystalPickupSpawn), position, "CrystalSpawnQty", count);
    }

    /// <summary>Swaps two elements by chance, so many times for each element.</summary>
    public static List<T> Shuffle<T>(List<T> list, int shuffleCount)
    {
        for (int i = shuffleCount * list.Count; i > 0; i--)
        {
            int a = Lehmer.Range(0, list.Count), b = Lehmer.Range(0, list.Count);
            (list[a], list[b]) = (list[b], list[a]);
        }
        return list;
    }

    /// <summary>On every peer.</summary>
    public static void CollectPickup(UnitNetworker collector, EPickup pickup)
    {
        PawBrawlRessourcesHelper.LoadPickup(pickup).Live()?.Collect(collector);
        if (collector.HasStateAuthority && CounterOf(pickup) is var counter and not ECountType.None)
        {
            AnalyticsNetworker.LogCount(collector.VoduzMaster, EUnitType.Avatar, ECountType.PowerUpCollected, 1, collector.Object.Position);
            AnalyticsNetworker.LogCount(collector.VoduzMaster, EUnitType.Avatar, counter, 1, collector.Object.Position);
        }
        if (IsCrystalPickup(pickup) && collector.UnitProperties.GetProperty(EUnitProperty.Excited, 0f) is >= 1 and < float.PositiveInfinity)
            PassiveEffectManager.ApplyPassiveEffect(collector, EPassiveEffect.Excited, PBGameplayRSD.Instance.ExcitedDuration);
    }

    extension(SSPickup pickup)
    {
        /// <summary>Everything comes from the collector and goes to it.</summary>
        public void Collect(UnitNetworker? collector)
        {
            if (collector == null) return;
            foreach (var effect in pickup.Effects) effect.ApplyEffectIfTargeted(collector, collector, pickup.Object, collector.Object.Position, EDamageSource.Pickup, null);
        }
    }

    static ECountType CounterOf(EPickup pickup) => pickup switch
    {
        EPickup.AttackBoost => ECountType.AttackPowerUpCount,
        EPickup.HarvestBoost => ECountType.HarvestPowerUpCount,
        EPickup.Life => ECountType.HealthPowerUpCount,
        EPickup.ShieldUp => ECountType.ShieldPowerUpCount,
        EPickup.SpeedBoost => ECountType.SpeedPowerUpCount,
        EPickup.UltimateCharge => ECountType.UltimatePowerUpCount,
        _ => ECountType.None,
    };

    /// <summary>Somewhere near that can be walked to; the same place where there is none.</summary>
    static Vector3 FindLanding(Vector3 from, float bouncePower)
    {
        for (int i = 0; i < c_Tries; i++)
        {
            var (sin, cos) = MathF.SinCos(Lehmer.FloatValue * MathF.Tau);
            var way = new Vector3(cos, 0, sin) * float.Lerp(c_Nearest, c_Farthest, Lehmer.FloatValue) * bouncePower;
            if (Cast.AboveGround(from + way, out var landing) && Math.Abs(landing.Y - from.Y) < c_HighestStep && !Cast.Ray(from, way, way.Length(), AWMask.NotAutoJumpable, out _)) return landing;
        }
        return from;
    }
}
