/*
 * Checks the size, place and fading that two kinds of shadow give to their decal projector. Both
 * tests build the shadow through Add, let two frames pass so that it can work, and compare exact
 * values.
 */
using System.Numerics;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Effects;
using PawBrawl.Match.Looks;
using PawBrawl.UI.Effects;

namespace PawBrawl.Game.Tests.Match.Screens;

public sealed class ShadowTests : IDisposable
{
    readonly ArenaGame m_Arena = new();

    public void Dispose() => m_Arena.Dispose();

    [Fact]
    public void A_creatures_shadow_is_never_long_and_fades_with_its_height()
    {
        var (shadow, decal) = Add<BuddyShadow>(static _ => { });
        var body = new SceneObject("Body");
        body.Add<MeshRenderer>();
        shadow.Object.SetParent(body);
        // The flying height is what weakens the shadow: at 3 the fade factor is expected to be
        // 0.5.
        shadow.SetBuddyNavConf(new NavConfRSD { AerialEnable = true, FlyingHeight = 3 });
        m_Arena.Frames(2);
        // A body 4 long would ask for a shadow of the same length, but it is cut to 1.5, while the
        // other two sides stay at 1.
        shadow.Fit(new(4, 1, 1));
        Assert.Equal((new Vector3(1.5f, 1, 1), 0.5f), (decal.Size, decal.FadeFactor));
    }

    [Fact]
    public void A_stretched_shadow_reaches_from_one_thing_to_the_other()
    {
        // The points differ by 4 in x and 3 in height, so the length is the root of 16 + 9, which
        // is 5. The middle lies at x = 3, while the height stays at the shadow's own 0.2.
        SceneObject from = new("From") { Position = new(1, 3, 0) }, to = new("To") { Position = new(5, 0, 0) };
        var (shadow, decal) = Add<StretchableShadow>(s => (s.StartPoint, s.EndPoint) = (from, to));
        m_Arena.Frames(2);
        Assert.Equal((new Vector3(3, 0.2f, 0), 5), (shadow.Object.Position, decal.Size.Z));
        // Either direction along x will do, hence the absolute value, compared to three decimals.
        Assert.Equal(1, MathF.Abs(shadow.Object.Forward.X), 3);
    }

    /// <summary>
    /// The projector is added before the shadow, so that the object already has it when the shadow
    /// component arrives and is set up.
    /// </summary>
    static (T, DecalProjector) Add<T>(Action<T> setUp) where T : DecalShadow, new()
    {
        var shadow = new SceneObject("Shadow") { Position = new(0, 0.2f, 0) };
        var decal = shadow.Add<DecalProjector>();
        return (shadow.Add(setUp), decal);
    }
}
