namespace PawBrawl.LocalServices.World;

/// <summary>A number that stays with an islander for good; everything about them follows from it.</summary>
static class Habit
{
    public static int Of(string islander) => (int)(islander.Aggregate(2166136261u, (hash, c) => (hash ^ c) * 16777619) >> 4);

    /// <summary>From 0 to 1.</summary>
    public static double Talent(string islander) => Of(islander) % 1009 / 1008.0;
}
