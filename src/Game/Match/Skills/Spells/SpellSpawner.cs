using PawBrawl.App.Timing;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Skills.Spells;

/// <summary>
/// For trying out spells: casts one again and again where it stands, in the name of the player at this program. Waits for its
/// first user.
/// </summary>
public sealed class SpellSpawner : TQBehaviour
{
    const float c_MinTimeInterval = 0.01f;

    public ESpell Spell { get; set; } = ESpell.None;
    public bool Activated { get; set; }

    /// <summary>Seconds.</summary>
    public float TimeInterval { get; set => field = Math.Max(value, c_MinTimeInterval); } = 1;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!Activated || Spell == ESpell.None || !TimeLimiter.IsNotLimited(TimeInterval, this)) return;
        if (VoduzNetworker.IsMainPlayerSet) SkillSystemManager.ActionSpell(EDamageSource.World, Spell, Object.Position, VoduzNetworker.MainPlayer, null, 0);
        else TQLog.Error("SpellSpawner are not fully implemented, you can't use it for now");
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        TimeLimiter.Clear(this);
    }
}
