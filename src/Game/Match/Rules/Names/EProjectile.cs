namespace PawBrawl.Match.Rules;

/// <summary>All that flies, each a template of its name.</summary>
public enum EProjectile
{
    None = -1,
    DuzodDash, BasketBall, Boomrang, VuvavuvezDash, GlidekinRoot, MeateorCreatorProjectileCrystal, MeateorCreatorProjectileEnemy, VuzizoBlitz, ViveruzRushIn,
    ZuririrRoll, RubberArrows, TennisBall, GlidekinSpark,
    Count,
}
