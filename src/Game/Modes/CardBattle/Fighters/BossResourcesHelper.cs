using System.Numerics;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Creatures;

namespace PawBrawl.Modes.CardBattle.Fighters;

/// <summary>Makes the bodies of raid bosses.</summary>
public static class BossResourcesHelper
{
    public static BattleRaidBoss? GenerateBoss(BossData bossData, Vector3 position = default, Quaternion? rotation = null)
    {
        if (bossData.Species != EBoss.None) return AssetLoader.LoadAsset<SceneObject>(EBundle.Bosses, $"{bossData.Species}/{bossData.Species}").Live()?.Copy(position, rotation ?? Quaternion.Identity, keepName: true).Get<BattleRaidBoss>();
        TQLog.Error("GenerateBoss fail cause bossData.species == EBuddy.None");
        return null;
    }
}
