using PawBrawl.Match.Units;

namespace PawBrawl.Match.Hud.Displays;

public static class UnitPlate
{
    extension(UnitNetworker unit)
    {
        /// <summary>Its name and life on this peer's screen; none before it has one.</summary>
        public PawBrawlStats? ArenaStats => unit.GetAbility<OverheadDisplay>()?.Stats.Live();
    }
}
