using PawBrawl.Data.Collection;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Saves;
using PawBrawl.Match.Fighters;
using PawBrawl.Modes.ActionWorld.Wild;

namespace PawBrawl.Modes.ActionWorld.Bag;

/// <summary>Laid down out in a land, it lures one of those who live there: whom the player looks for, and a star older than his.</summary>
public static class Treat
{
    const string c_Puff = "FX/CaptureFXEscaped";

    /// <summary>Who would come here. None when he has found all.</summary>
    public static (EBuddy Species, int Age)? Guest =>
        World.Scenes.Find("WildBuddies")?.Get<WildBuddiesPopulator>() is { } land && NextWish.Youngest(species => land.CountOf(species) > 0) is { } wanted ? (wanted.Species, wanted.Age + 1) : null;

    /// <summary>It is gone once somebody has come.</summary>
    public static void LayDown()
    {
        if (BuddyMarket.Treats < 1 || Guest is not { } guest || VoduzManager.Player.Live() is not { } player || WildBuddySpawner.SpawnNear(player, guest.Species, guest.Age) is not { } buddy) return;
        BuddyMarket.UseTreat();
        ProgressionSave.ApplySave();
        AssetLoader.LoadAsset<SceneObject>(EBundle.ActionWorld, c_Puff).Live()?.Copy(buddy.Object.Position, System.Numerics.Quaternion.Identity);
    }
}
