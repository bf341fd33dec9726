namespace PawBrawl.App.Flow;

/// <summary>How the last card battle went, for the pop-ups that end it. All 0 without one.</summary>
/// <param name="Knowledge">What it has brought.</param>
/// <param name="Wish">What the player may want next.</param>
public readonly record struct BattleResult(float BossHealth, float BossMaxHealth, int UltimatesUsed, int TotalCombo, TimeSpan Time, IReadOnlyList<string>? Team = null, int Knowledge = 0, string Wish = "")
{
    public static BattleResult Current { get; set; }

    public bool HasBoss => BossMaxHealth > 0;
    public float DamageDone => BossMaxHealth - BossHealth;
}
