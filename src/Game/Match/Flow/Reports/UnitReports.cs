using PawBrawl.Match.Units;

namespace PawBrawl.Match.Flow;

/// <summary>Each unit's blows and knock-outs, for the reports.</summary>
[AbilityOf<UnitNetworker>]
sealed class UnitReports : TQObject
{
    public UnitReports(UnitNetworker unit)
    {
        unit.OnKill += (victim, kind, source) => MatchReports.TellKill(unit, victim, kind, source);
        unit.OnDamaged += (damage, attacker, source) => MatchReports.TellDamage(unit, damage, attacker, source);
    }
}
