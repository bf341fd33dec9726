using System.Numerics;
using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Fighters;

namespace PawBrawl.Modes.CardBattle.Skills;

/// <summary>Makes the projectiles of a skill.</summary>
public static class ProjectileResourcesHelper
{
    const float c_LongestDelay = 1;

    /// <param name="positions">Taken in turn, and again from the first.</param>
    /// <param name="delay">Each comes after a wait of its own, up to a second.</param>
    public static void SpawnProjectiles(BattleCharacterData character, SkillsProjectileRSD row, IReadOnlyList<Vector3> positions, Quaternion rotation, BattleCharacterData? target, bool delay)
    {
        for (int i = 0; i < row.NumberOfProjectiles; i++)
        {
            var position = positions.Count > 0 ? positions[i % positions.Count] : Vector3.Zero;
            CoroutineManager.Delay(delay ? Lehmer.Range(0, c_LongestDelay) : 0, () => Spawn(character, row, position, rotation, target));
        }
    }

    static void Spawn(BattleCharacterData character, SkillsProjectileRSD row, Vector3 position, Quaternion rotation, BattleCharacterData? target) =>
        AssetLoader.LoadAsset<SceneObject>(EBundle.Skills, $"{row.Name}/{row.Name}").Live()?.Copy(position, rotation).Get<Projectile>()?.Init(character, row, target);
}
