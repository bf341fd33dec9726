namespace PawBrawl.Data.Creatures;

/// <summary>The ultimate abilities.</summary>
public enum EUltimate
{
    None = -1, Aegis, TotemOfBlessing, MeateorCreator, CounterStrike, SecondWind, Count,
}
