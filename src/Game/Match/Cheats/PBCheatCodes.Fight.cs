using System.Numerics;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Physics;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Skills;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl;

/// <summary>What the codes do to the fighters.</summary>
public static partial class PBCheatCodes
{
    public const float c_VoduzSpeedUpMax = 20, c_VoduzDefaultSpeed = 6;

    const int c_Crystals = 100, c_InvincibleLife = 9001;
    const float c_FullShare = 0.75f, c_CircleRadius = 4, c_Above = 10, c_StunDuration = 2;

    static void Everybody(Action<VoduzNetworker> change)
    {
        foreach (var avatar in VoduzNetworker.Players.ToArray()) change(avatar);
    }

    static void AddScore(VoduzNetworker player)
    {
        if (GameRules.Current?.Goal.Type == EGameRuleGoal.Kill) player.Kill++;
        else player.AddCrystal(c_Crystals, harvested: false, ignoreStats: false);
    }

    static void GroupAll()
    {
        if (GetAvailableCrystal() is not { } deposit)
        {
            TQLog.Error("Can't found a point to Group characters");
            return;
        }
        var avatars = VoduzNetworker.Players;
        var physics = World.Get<PhysicsWorld>();
        for (int i = 0; i < avatars.Count; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / avatars.Count);
            var place = deposit.Object.Position + new Vector3(cos, 0, sin) * c_CircleRadius;
            if (physics.Ray(place + Vector3.UnitY * c_Above, -Vector3.UnitY, 2 * c_Above, World.Layers.Mask("Ground", "Swimable"), out var ground)) place = ground.Point;
            avatars[i].RPC_Teleport(place);
        }
    }

    static void OnePunchMan()
    {
        foreach (var unit in EntityNetworker.Instances.OfType<UnitNetworker>()) unit.Life = unit.LifeMax = unit.ShieldMax = 1;
    }

    /// <summary>Who has less than most of what he can carry gets as much again.</summary>
    static void CollectCrystals() => Everybody(static avatar =>
    {
        int target = Math.Min((int)(avatar.CrystalCountMax * c_FullShare), c_Crystals);
        if (avatar.CrystalCount < target) avatar.AddCrystal(target, harvested: true, ignoreStats: false);
    });

    static void SuperSpeed() => Everybody(static avatar =>
    {
        if (avatar.Navigator is not { } navigator) return;
        bool isFast = navigator.NavConf.MoveSpeedMax + 1 >= c_VoduzSpeedUpMax;
        navigator.NavConf.MoveSpeedMax = navigator.MaxSpeed = isFast ? c_VoduzDefaultSpeed : c_VoduzSpeedUpMax;
        TQLog.Info(isFast ? "Disable SuperSpeed !" : "Enable SuperSpeed !");
    });

    static void ShareBuddies()
    {
        if (NetworkPlayerStatus.GetLocalNetworkPlayerStatus() is not { } own) return;
        foreach (var seat in NetworkPlayerStatus.GetAllNetworkPlayerStatus())
        {
            (seat.Buddy1, seat.Buddy2, seat.Buddy3) = (own.Buddy1, own.Buddy2, own.Buddy3);
            (seat.BuddySkin1, seat.BuddySkin2, seat.BuddySkin3) = (own.BuddySkin1, own.BuddySkin2, own.BuddySkin3);
        }
    }

    static void LaunchUltimate(VoduzNetworker player)
    {
        if (Enum.TryParse(player.Ultimate, out ESpell spell)) SkillSystemManager.ActionSpell(EDamageSource.VoduzUltimate, spell, player.Object.Position, player, null, 0);
    }

    static void ChangeUltimate(VoduzNetworker player) => TQLog.Info("New Ultimate: " + (player.Ultimate = Next(EItemContentType.Ultimate, player.Ultimate)));
    static void ChangeWeapon(VoduzNetworker player) => TQLog.Info("New Weapon: " + (player.Weapon = Next(EItemContentType.RangedWeapon, player.Weapon)));

    static string Next(EItemContentType type, string current)
    {
        var items = CatalogItemManager.Current?.GetItemsByType(type) ?? [];
        return items.Count == 0 ? current : items[(items.FindIndex(item => item.FriendlyID?.ToString() == current) + 1) % items.Count].FriendlyID?.ToString() ?? current;
    }

    static void SpawnDummy(VoduzNetworker player) => UnitSpecialManager.SpawnUnit(null, ESpecialUnit.PunchingBall, player.Object.Position, null).Live()?.ChangeTeam(EPawBrawlTeam.Black);

    static void StunAllUnits()
    {
        var stun = new SSControl { Type = EFighterSpecialState.Stun, Value = c_StunDuration };
        foreach (var unit in EntityNetworker.Instances.OfType<UnitNetworker>().ToArray()) unit.FighterStateMachine?.ApplyControl(stun, unit.Object.Position, null, Vector3.Zero);
    }
}
