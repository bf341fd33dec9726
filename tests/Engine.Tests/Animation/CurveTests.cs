/*
 * Checks curves, colour gradients and easings by comparing values at chosen times with numbers
 * worked out by hand. Curves and gradients are also written to text and read again, which must not
 * change their values.
 */
using System.Numerics;
using PawBrawl.Engine.Animation;

namespace PawBrawl.Engine.Tests.Animation;

public sealed class CurveTests
{
    /// <summary>
    /// A key is time:value, then optional slopes in and out, then optional weights for both.
    /// Without slopes the ends are flat: at 0.1 that gives 3 * 0.01 - 2 * 0.001 = 0.028. With slope
    /// 4 out of the first key, 0.25 gives 0.15625 + 4 * 0.140625 = 0.71875. Times outside the keys
    /// take the nearest key's value.
    /// </summary>
    [Theory]
    [InlineData("", 0.5f, 0)]
    [InlineData(".5:3", 0.1f, 3)]
    [InlineData("0:0 1:1", 0.5f, 0.5f)]
    [InlineData("0:0 1:1", 0.1f, 0.028f)]                  // gentle start without given slopes
    [InlineData("0:0:1 1:1:1", 0.1f, 0.1f)]                // a straight line
    [InlineData("0:0:0:4 1:1:0", 0.25f, 0.71875f)]        // slopes in and out
    [InlineData("0:1:0:0:0:.24 .5:1.1:0:0:.24:.24", 0.25f, 1.05f)]
    [InlineData("0:2 1:5", -3, 2)]
    [InlineData("0:2 1:5", 9, 5)]
    public void A_curve_runs_through_its_keys(string text, float time, float value)
    {
        var curve = Curve.Parse(text);
        Assert.Equal(value, curve.At(time), 4);
        Assert.Equal(value, Curve.Parse(curve.ToString()).At(time), 4);
    }

    /// <summary>
    /// Five numbers leave a weight without its partner. Six are a full key, but 4 and 5 are refused
    /// as weights where the test above takes 0 and .24.
    /// </summary>
    [Theory]
    [InlineData("0")]
    [InlineData("0:x")]
    [InlineData("0:1 0:2")]
    [InlineData("0:NaN")]
    [InlineData("0:1:2:3:4")]
    [InlineData("0:1:2:3:4:5:6")]
    [InlineData("0:1:2:3:4:5")]
    public void A_text_that_is_no_curve_is_refused(string text) => Assert.False(Curve.TryParse(text, null, out _));

    [Fact]
    public void Smooth_curves_never_leave_the_range_of_their_keys()
    {
        var curve = Curve.Parse("0:0 .2:.9 .3:1 .8:1 .9:-.5 1:0");
        // Only the keys from 0.8 on reach below 0, so the lower bound changes there.
        for (float t = 0; t <= 1; t += 0.01f) Assert.InRange(curve.At(t), t < 0.8f ? 0 : -0.5f, 1.0001f);
    }

    [Fact]
    public void Joined_cubic_curves_keep_their_shape()
    {
        // After the first point, each three points are two handles and an end. The second half
        // mirrors the first about 0.5, so one formula checks both.
        var bump = Curve.Bezier(new(0, 0), new(0.12f, 0), new(0.38f, 1), new(0.5f, 1), new(0.62f, 1), new(0.88f, 0), new(1, 0));
        foreach (float s in new[] { 0.1f, 0.3f, 0.5f, 0.8f })
        {
            float r = 1 - s;
            // The cubic Bezier formula without its first term, which is zero because the curve
            // starts at (0, 0). For s = 0.5 the point is (0.25, 0.5).
            var point = 3 * r * r * s * new Vector2(0.12f, 0) + 3 * r * s * s * new Vector2(0.38f, 1) + s * s * s * new Vector2(0.5f, 1);
            Assert.Equal(point.Y, bump.At(point.X), 3);
            Assert.Equal(point.Y, bump.At(1 - point.X), 3);
        }
    }

    [Fact]
    public void A_gradient_blends_its_colours()
    {
        var gradient = Gradient.Parse("0:000000 .5:FF0000 1:FF000000");
        // Halfway from black to red; the next check is halfway from opaque to clear red, since the
        // last two digits of eight are alpha.
        Assert.Equal(new Color(0.5f, 0, 0), gradient.At(0.25f));
        Assert.Equal(new Color(1, 0, 0, 0.5f), gradient.At(0.75f));
        Assert.Equal(gradient.At(0.3f), Gradient.Parse(gradient.ToString()).At(0.3f));
        Assert.False(Gradient.TryParse("0:red", null, out _));
    }

    /// <summary>
    /// The numbers are pinned, so moving a member of the enum fails here even if its form stays
    /// right.
    /// </summary>
    [Theory]
    [InlineData(EEasing.Linear, 0, 0.25f)]
    [InlineData(EEasing.InOutQuad, 3, 0.125f)]
    [InlineData(EEasing.OutQuint, 11, 0.7627f)]
    [InlineData(EEasing.InSine, 13, 0.0761f)]
    [InlineData(EEasing.InBounce, 16, 0.0273f)]
    [InlineData(EEasing.InBack, 19, -0.0641f)]
    [InlineData(EEasing.OutExpo, 23, 0.8232f)]
    [InlineData(EEasing.OutElastic, 26, 0.9116f)]
    [InlineData(EEasing.InCirc, 28, 0.0318f)]
    [InlineData(EEasing.OutCirc, 29, 0.6614f)]
    [InlineData(EEasing.AntiLinear, 31, 0.75f)]
    [InlineData(EEasing.AlmostIdentity, 32, 0.1094f)]
    public void Easings_keep_number_and_form(EEasing easing, int number, float atQuarter)
    {
        Assert.Equal(number, (int)easing);
        Assert.Equal(atQuarter, easing.At(0.25f), 3);
    }

    [Fact]
    public void Every_easing_begins_and_ends_where_it_should()
    {
        Assert.Equal(33, Enum.GetValues<EEasing>().Length);
        // AntiLinear is left out because it runs the other way, with 0.75 at a quarter.
        foreach (var easing in Enum.GetValues<EEasing>().Where(e => e != EEasing.AntiLinear))
        {
            Assert.Equal((0, 1), (easing.At(0), easing.At(1)));
            Assert.InRange(easing.At(0.001f), -0.02f, 0.1f); // no jump at the start
            Assert.InRange(easing.At(0.999f), 0.9f, 1.02f);
            // Easings made of two halves must meet in the middle without a jump.
            Assert.Equal(easing.At(0.4999f), easing.At(0.5001f), 0.03f);
        }
        // The longer call blends between two values: halfway from 4 to 8 is 6.
        Assert.Equal(6, EEasing.Linear.At(0.5f, 4, 8));
    }
}
