using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Field;
using PawBrawl.Modes.CardBattle.Flow;

namespace PawBrawl.Modes.CardBattle.Fighters;

/// <summary>
/// Who would come to stand before or behind another fighter steps aside as he walks, so that the player sees both. He stays in his
/// lane and gets past no foe there, but steps into the way. Works on top of how the fighter walks, so it runs after its navigator.
/// </summary>
public sealed class SideStep : TQObject
{
    /// <summary>Less than two reach who fight.</summary>
    const float c_Apart = 1.1f;

    /// <summary>Along the lane. It begins before they meet.</summary>
    const float c_Near = 4.5f;
    const float c_Eagerness = 4, c_Fastest = 2.5f;

    [NotSetting] public BuddyBattleController Fighter { get; set; } = null!;

    public override void FixedUpdate()
    {
        base.FixedUpdate();
        if (InGameBattleState.BattleData?.BattleArea is not { } area || Fighter.Navigator is not { } navigator) return;
        if (Fighter.GetCurrentState() != ECharacterBattleState.Move) return;
        var (here, ahead) = (Fighter.Object.Position, Fighter.Object.Forward.Z);
        float aside = 0, nearest = c_Near, toFoe = 0;
        foreach (var other in area.DeployedBuddies.Values)
        {
            if (other == Fighter.BattleCharacterData || Lanes.MiddleOf(other.Position.X) != Lanes.MiddleOf(here.X)) continue;
            var way = other.Position - here;
            float along = Math.Abs(way.Z), tooNear = c_Apart - Math.Abs(way.X);
            if (along > c_Near) continue;
            // Of two in one line the nearer one goes one way, the farther one the other.
            if (tooNear > 0) aside -= tooNear * MathF.Sign(way.X != 0 ? way.X : way.Z);
            if (other.Team != Fighter.BattleCharacterData!.Team && way.Z * ahead > 0 && along < nearest) (nearest, toFoe) = (along, -Math.Min(0, tooNear) * MathF.Sign(way.X));
        }
        aside += toFoe;
        if (aside == 0) return;
        float speed = Math.Clamp(aside * c_Eagerness, -c_Fastest, c_Fastest), step = (float)World.Clock.FixedStep;
        navigator.RigidBody.AddVelocity(new((Lanes.KeepInside(here.X + speed * step) - here.X) / step, 0, 0));
    }
}
