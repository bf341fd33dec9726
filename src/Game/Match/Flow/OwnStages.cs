using PawBrawl.Data.Creatures;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;
using PawBrawl.UI.Helpers;

namespace PawBrawl.Match.Flow;

/// <summary>The player's own program goes to another stage when his avatar falls, and when it is back. His device shakes for whom he knocks out, too.</summary>
[AbilityOf<VoduzNetworker>(EAbilityPlace.Player)]
sealed class OwnStages : TQObject
{
    public OwnStages(VoduzNetworker avatar)
    {
        avatar.OnKO += static () => GoTo(EPBPlaySubState.VoduzKO);
        avatar.OnRespawn += static () => GoTo(EPBPlaySubState.Battlefield);
        avatar.OnKill += static (_, unit, _) =>
        {
            if (unit == EUnitType.Avatar) VibrationManager.Vibrate();
        };
    }

    /// <summary>Does nothing before the fight has begun on this program: a player who loads slowly still has to go through its start, whatever happens to his avatar meanwhile.</summary>
    static void GoTo(EPBPlaySubState stage)
    {
        if (PBPlayAppState.Instance is { IsGameStarted: true } match) match.ChangeState(stage);
    }
}
