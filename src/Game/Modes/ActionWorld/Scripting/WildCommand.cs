using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Scripting;
using PawBrawl.Match.Fighters;
using PawBrawl.Modes.ActionWorld.Wild;

namespace PawBrawl.Modes.ActionWorld.Scripting;

/// <summary>Out in a land: a wild creature appears in reach of the player, of an age from 1 to 5. "alone" sends all others away first.</summary>
sealed class WildCommand : ScriptCommand
{
    public override string Usage => "wild SPECIES [AGE] [alone]";

    public override void Begin(string[] args)
    {
        if (!Enum.TryParse(args[0], out EBuddy species)) throw new FormatException($"'{args[0]}' is no species.");
        if (VoduzManager.Player.Live() is not { } player) throw new InvalidOperationException("The player is in no land.");
        if (args[^1] == "alone")
            foreach (var other in World.Scenes.Roots().SelectMany(static root => root.GetAll<WildBuddy>()).ToArray()) other.Object.Destroy();
        int? age = args.Length > 1 && args[1] != "alone" ? Number(args[1]) : null;
        if (WildBuddySpawner.SpawnBefore(player, species, age) == null) throw new InvalidOperationException("Nobody can live here.");
    }
}
