/*
 * Turns enum values and names into asset paths under the skills folder and loads them from the
 * PawBrawl bundle. Enum members double as file names, so renaming one without its file breaks the
 * lookup.
 */
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using static PawBrawl.Match.Stage.PawBrawlRessourcesHelper;

namespace PawBrawl.Match.SkillFiles;

/// <summary>Where the skills' files lie.</summary>
public static class SkillAssets
{
    /// <summary>
    /// Keeps only the paths, not the assets, so the text is built once per attack.
    /// </summary>
    static readonly Dictionary<ESSAttack, string> s_AttackPaths = [];

    /// <summary>
    /// Callers reach these as static members of PawBrawlRessourcesHelper, not of this class.
    /// </summary>
    extension(PawBrawlRessourcesHelper)
    {
        public static SSProjectile? LoadProjectile(EProjectile projectile) => LoadAsset<SSProjectile>(EBundle.PawBrawl, projectile.ToString(), c_Skills + "Projectiles/");
        public static SSSpell? LoadSpell(string name) => LoadAsset<SSSpell>(EBundle.PawBrawl, name, c_Skills + "Spells/");
        public static SSPassiveEffect? LoadPassiveEffect(EPassiveEffect effect) => LoadAsset<SSPassiveEffect>(EBundle.PawBrawl, effect.ToString(), c_Skills + "PassiveEffects/");

        /// <summary>Nothing for none.</summary>
        public static SSAttack? LoadSSAttack(ESSAttack attack)
        {
            if (attack == ESSAttack.None) return null;
            // A double underscore stands for a folder: a member named Cat__Bite would be looked
            // for as Cat/Bite under Attack.
            if (!s_AttackPaths.TryGetValue(attack, out var path)) s_AttackPaths[attack] = path = attack.ToString().Replace("__", "/");
            return LoadAsset<SSAttack>(EBundle.PawBrawl, path, c_Skills + "Attack/");
        }

        public static SSPickup? LoadPickup(EPickup pickup) => LoadAsset<SSPickup>(EBundle.PawBrawl, pickup.ToString(), c_Skills + "Pickups/");

        /// <summary>What is seen of a pickup.</summary>
        public static SceneObject? LoadItemModel(EPickup pickup) => LoadPickup(pickup).Live()?.FindModel();
    }
}
