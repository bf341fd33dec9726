/*
 * Checks which area colliders a circle touches, and in which order they are reported. Boxes are
 * laid out on a Screen's canvas, and Touch converts canvas units to world units before it asks
 * Overlap.
 */
using System.Numerics;
using PawBrawl.Engine.Physics;
using Screen = PawBrawl.Engine.Tests.Interface.Screen;

namespace PawBrawl.Engine.Tests.Physics;

public sealed class AreaColliderTests
{
    [Fact]
    public void A_circle_touches_what_it_reaches_in_order()
    {
        using var screen = new Screen();
        var (wall, goal) = (screen.Box<AreaCollider>("Wall", 80, 80, 40, 40), screen.Box<AreaCollider>("Goal", 180, 80, 40, 40));
        var found = new AreaCollider[3];
        // The canvas's scale is the world size of one canvas unit.
        float pixels = screen.Canvas.Object.Scale.X;
        int Touch(float x, float radius) => AreaCollider.Overlap(new Vector2(x, 100) * pixels, radius * pixels, found);
        // Wall ends at 120 and Goal begins at 180, so 150 is 30 away from both: 29 misses, 31
        // touches the two.
        Assert.Equal(0, Touch(150, 29));
        Assert.Equal(2, Touch(150, 31));
        Assert.Equal([wall, goal], found[..2]);
        wall.Enabled = false;
        Assert.Equal(1, Touch(150, 31));
        Assert.Same(goal, found[0]);
        Assert.Equal(1, Touch(240, 30));
        // At 0.4 Goal spans 180 to 196, which leaves 44 to the circle's centre, more than its
        // radius of 30.
        goal.Object.LocalScale = new(0.4f); // shrinks towards its corner
        Assert.Equal(0, Touch(240, 30));
    }
}
