namespace PawBrawl.Match.Rules;

/// <summary>All spells, each a template of its name.</summary>
public enum ESpell
{
    None = -1,
    Aegis, DuzodAllyShield, DuzodBubble, DuzodClaw, BasketBallAOE, CounterStrike, CounterStrikeNearDamage,
    EntrySkillDuzod, EntrySkillVerovo, EntrySkillVuvavuvez, EntrySkillRavozu, EntrySkillRidazov, EntrySkillReduruza, EntrySkillDireverid,
    EntrySkillGlidekin, EntrySkillRidev, EntrySkillVuzizo, EntrySkillViveruz, EntrySkillFluffkin, EntrySkillZuririr,
    HammerDamageReduction, KnockBack5Meters, MeateorCreator, MeateorCreatorSplashCrystal, MeateorCreatorSplashEnemy, SecondWind, TotemOfBlessing, TrashFog,
    Count,
}
