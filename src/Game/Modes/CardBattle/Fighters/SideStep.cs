using System.Numerics;
using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Field;
using PawBrawl.Modes.CardBattle.Flow;

namespace PawBrawl.Modes.CardBattle.Fighters;

/// <summary>
/// Who would stand before or behind another fighter steps aside, so that the player sees both. They stay in their lane, and foes
/// in each other's reach. Works on top of how the fighter walks, so it runs after its navigator.
/// </summary>
public sealed class SideStep : TQObject
{
    /// <summary>Less than two reach who fight.</summary>
    const float c_Apart = 1.1f;

    /// <summary>Along the lane. It begins before they meet.</summary>
    const float c_Near = 3.5f;
    const float c_Eagerness = 3, c_Fastest = 1.5f;

    [NotSetting] public BuddyBattleController Fighter { get; set; } = null!;

    public override void FixedUpdate()
    {
        base.FixedUpdate();
        if (InGameBattleState.BattleData?.BattleArea is not { } area || Fighter.Navigator is not { } navigator) return;
        if (Fighter.GetCurrentState() is ECharacterBattleState.Stun or ECharacterBattleState.Death or ECharacterBattleState.End or ECharacterBattleState.Victory) return;
        var here = Fighter.Object.Position;
        float aside = 0;
        foreach (var other in area.DeployedBuddies.Values)
            if (other != Fighter.BattleCharacterData) aside += WayFrom(other.Position, here);
        if (aside == 0) return;
        float speed = Math.Clamp(aside * c_Eagerness, -c_Fastest, c_Fastest), step = (float)World.Clock.FixedStep;
        navigator.RigidBody.AddVelocity(new((Lanes.KeepInside(here.X + speed * step) - here.X) / step, 0, 0));
    }

    /// <summary>How far they are too close, to the side on which this one stands already; of two in one line the nearer one goes one way, the farther one the other.</summary>
    static float WayFrom(Vector3 other, Vector3 here)
    {
        var way = here - other;
        float missing = c_Apart - Math.Abs(way.X);
        if (missing <= 0 || Math.Abs(way.Z) > c_Near || Lanes.MiddleOf(other.X) != Lanes.MiddleOf(here.X)) return 0;
        return missing * MathF.Sign(way.X != 0 ? way.X : way.Z);
    }
}
