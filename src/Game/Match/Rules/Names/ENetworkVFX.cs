namespace PawBrawl.Match.Rules;

/// <summary>Effects that can be shown on all peers, each a template of its name.</summary>
public enum ENetworkVFX
{
    None = -1,
    NoEffect, AegisCharge, DuzodBubblePop, DuzodSkillFire, VoduzKO, Bam, VerovoImpact, BuddyCollectEnd, BuddyHit, BuddyInvocation, BuddyKO, BuddyRecalling,
    VuvavuvezImpact, RavozuActivateVFX, CounterStrike, CounterStrikeCharge, CounterStrikeFire, CrystalCollect, CrystalFall, CrystalRespawn, ExplodeStun,
    RidazovShieldBreakNoKB, ForceShieldEffect, FXPickupAttackBoost, FXPickupHarvestBoost, HealCircle, HealReceived, HitWater, InvulnerabilityShield,
    InvulnerabilityShieldEnd, ItemCollected, KnockBack, KnockBackVerovo, KnockBackRidazov, KnockBackTrail, RidevSkillBurst, RidevTargetBurst, LoopCharmed,
    Meateor, MeateorCreatorCharge, MeateorCreatorExplosion, MeateorCreatorExplosionSmall, OnCrystalHit_Buddy, OnCrystalHit_Hammer, OnHit_Hammer, OnHit_Ranged,
    ViveruzImpact, PuffSmoke, ZuririrImpact, RootEnd, RootStart, SecondWindFire, ShieldBoost, SmokeMiss, SpawnerEffect, SpeedBoost, StartStunned, Stunned,
    StunSwirl, Taunt, TazerArrowChargeCompleteIdle, TazerArrowCharging, TotemOfBlessingAppear, TotemOfBlessingBurst, TotemOfBlessingCharge,
    TotemOfBlessingDisappear, VictoryConfetti, VictoryShine,
    Count,
}
