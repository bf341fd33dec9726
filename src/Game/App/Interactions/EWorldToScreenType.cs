namespace PawBrawl.App.Interactions;

/// <summary>Elements of the interface that float over something in the world.</summary>
public enum EWorldToScreenType
{
    ImpossibleIcon, SpeechBubble, BuddyStats, CharacterDialogue, OutDoorFacility, CrystalPopupText, DamagePopupText, VoduzAllyStats, PlayerStats,
    BuddyAllyStats, VoduzEnemyStats, BuddyEnemyStats, ExpeditionLocation, DeployedBuddy, Poop, AboveBuddyHeadUI, ExpeditionNest, SmallDamagePopupText,
    MediumDamagePopupText, BigDamagePopupText, SmallHealPopupText, MediumHealPopupText, BigHealPopupText, Count,
}
