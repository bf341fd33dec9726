using System.Numerics;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Skills;

/// <summary>
/// Starts skills. The fighter's host tells the other peers first; each of them comes here again and runs the same skill
/// for what is seen of it.
/// </summary>
public static partial class SkillActions
{
    extension(SkillSystemManager)
    {
        /// <summary>The fighter's own attack.</summary>
        /// <param name="forward">Where it goes without a target; ahead by default.</param>
        public static SSAttack? ActionAttack(UnitNetworker? fighter, EntityNetworker? target, EDamageSource source, Vector3? forward = null)
        {
            if (fighter == null) return null;
            var direction = forward ?? fighter.Object.Forward;
            if (fighter.HasStateAuthority) SSSkillNetworkManager.Instance.Live()?.RPC_CreateAttack(fighter.UID, target != null ? target.UID : "", source, direction);
            return SkillSystemManager.ActionAttack(SkillSystemManager.GetAttackEnum(fighter), fighter, target, source, direction);
        }

        public static SSAttack? ActionAttack(ESSAttack attack, UnitNetworker? fighter, EntityNetworker? target, EDamageSource source, Vector3? forward)
        {
            if (fighter == null || PawBrawlRessourcesHelper.LoadSSAttack(attack) is not { } asset) return null;
            var copy = asset.Copy();
            copy.LaunchAttack(asset, fighter, target, source, forward);
            return copy;
        }
    }
}
