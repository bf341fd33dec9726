using System.Numerics;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Effects;
using PawBrawl.Match.Fighters.Navigation;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Skills;
using PawBrawl.Match.Skills.Passives;
using PawBrawl.Match.Tools;

namespace PawBrawl.Match.Arena;

/// <summary>Throws things to collect into the arena, and gives them to who took them.</summary>
public static class PickupManager
{
    /// <summary>So many single crystals fall before larger ones do.</summary>
    const int c_MinSmallCrystalDrop = 11;
    const int c_Tries = 8;
    const float c_Nearest = 1.5f, c_Farthest = 3.3f, c_HighestStep = 1.5f;

    public static bool IsCrystalPickup(EPickup pickup) => GetCrystalPickupQuantity(pickup) > 0;

    public static int GetCrystalPickupQuantity(EPickup pickup) => pickup switch
    {
        EPickup.Crystal => 1,
        EPickup.Crystal10 => 10,
        EPickup.Crystal50 => 50,
        _ => 0,
    };

    /// <summary>For the host. None outside of a match.</summary>
    public static ItemNetworker? DropItem(EPickup pickup, Vector3 position)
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
            if (o.Get<ItemNetworker>() is { } item) (item.Item, item.Landing) = (pickup, FindLanding(position));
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

    /// <summary>On every peer.</summary>
    public static void CollectPickup(UnitNetworker collector, EPickup pickup)
    {
        PawBrawlRessourcesHelper.LoadPickup(pickup).Live()?.Collect(collector);
        if (IsCrystalPickup(pickup) && collector.UnitProperties.GetProperty(EUnitProperty.Excited, 0f) >= 1)
            PassiveEffectManager.ApplyPassiveEffect(collector, EPassiveEffect.Excited, PBGameplayRSD.Instance.ExcitedDuration);
    }

    /// <summary>Somewhere near that can be walked to; the same place where there is none.</summary>
    static Vector3 FindLanding(Vector3 from)
    {
        for (int i = 0; i < c_Tries; i++)
        {
            var (sin, cos) = MathF.SinCos(Lehmer.FloatValue * MathF.Tau);
            var way = new Vector3(cos, 0, sin) * float.Lerp(c_Nearest, c_Farthest, Lehmer.FloatValue);
            if (Cast.AboveGround(from + way, out var landing) && Math.Abs(landing.Y - from.Y) < c_HighestStep && !Cast.Ray(from, way, way.Length(), AWMask.NotReachable, out _)) return landing;
        }
        return from;
    }
}
