/*
 * Counts one weapon's uses, knock-outs and damage and adds them to the report of the match.
 * LogWeaponInfo must name the slot before PackEvent, since the slot decides which entries are
 * written. The totals only add up; nothing in the class sets them back.
 */
namespace PawBrawl.Online.Analytics;

/// <summary>One of the player's weapons in a match.</summary>
public sealed class WeaponAnalyticsData
{
    EWeapon m_WeaponEnum = EWeapon.None;
    int m_WeaponCount, m_WeaponKOCount, m_WeaponTotalDamage;
    string m_WeaponName = "";

    public void LogWeaponInfo(EWeapon weapon, string name) => (m_WeaponEnum, m_WeaponName) = (weapon, name);
    public void LogWeaponCount() => m_WeaponCount++;
    public void LogWeaponKOCount() => m_WeaponKOCount++;
    public void LogWeaponDamage(int damage) => m_WeaponTotalDamage += damage;

    public void PackEvent(Dictionary<string, object?> report)
    {
        // A weapon whose slot was never set matches no case and adds nothing.
        switch (m_WeaponEnum)
        {
            case EWeapon.Melee:
                // Knock-outs and damage may have been counted for melee too, but only the attacks
                // are reported.
                report["avatar_melee_attacks"] = m_WeaponCount;
                break;
            case EWeapon.Weapon1 or EWeapon.Weapon2:
                // The slot becomes part of each name so that the two weapons do not collide:
                // Weapon1 gives avatar_weapon1_attacks and weapon1_damage.
                string weapon = m_WeaponEnum.ToString().ToLowerInvariant();
                report["avatar_equipped_" + weapon] = m_WeaponName;
                report[$"avatar_{weapon}_attacks"] = m_WeaponCount;
                report[weapon + "_KO_count"] = m_WeaponKOCount;
                report[weapon + "_damage"] = m_WeaponTotalDamage;
                break;
            // Reports knock-outs under a name with the avatar_ prefix, unlike the two weapons, and
            // leaves the damage out.
            case EWeapon.Ultimate:
                report["avatar_equipped_ultimate"] = m_WeaponName;
                report["avatar_ultimate_attacks"] = m_WeaponCount;
                report["avatar_ultimate_KO_count"] = m_WeaponKOCount;
                break;
        }
    }
}
