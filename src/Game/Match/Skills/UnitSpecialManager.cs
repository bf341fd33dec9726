using System.Numerics;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Skills;

/// <summary>Puts the things that skills create into the arena: barriers, totems, punching balls.</summary>
public static class UnitSpecialManager
{
    /// <summary>For the host. None outside of a match.</summary>
    /// <param name="owner">It fights for his team, and for nobody without him.</param>
    public static UnitSpecialNetworker? SpawnUnit(UnitNetworker? owner, ESpecialUnit kind, Vector3 position, EntityNetworker? target)
    {
        if (SSSkillNetworkManager.Instance.Live() is not { Runner: { } runner } match) return null;
        if (!match.HasStateAuthority)
        {
            TQLog.Error("UnitSpecial can't be created on client side");
            return null;
        }
        if (kind is ESpecialUnit.None or ESpecialUnit.Count || PawBrawlRessourcesHelper.LoadUnitSpecialNetworker(kind) is not { } template) return null;
        Cast.AboveGround(position, out position);
        var spawned = runner.Spawn(template, position, input: runner.LocalPlayer, before: (_, o) =>
        {
            if (o.Get<UnitSpecialNetworker>() is not { } unit) return;
            (unit.Team, unit.SpecialUnit) = (owner != null ? owner.Team : EPawBrawlTeam.Black, kind);
            (unit.OwnerUID, unit.TargetUID) = (owner != null ? owner.UID : "", target != null ? target.UID : "");
        });
        var made = spawned.Get<UnitSpecialNetworker>();
        if (made == null) TQLog.Error("UnitSpecial UnitSpecialNetworker component not found");
        return made;
    }
}
