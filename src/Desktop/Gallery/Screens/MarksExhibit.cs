using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Effects;

namespace PawBrawl.Desktop.Gallery.Screens;

/// <summary>What the game draws on the ground and behind things: decals with a picture, aiming lines, zones, trails.</summary>
public sealed class MarksExhibit : Exhibit
{
    public override void Show(string name)
    {
        Stand.Build(new(0, 9, 10), new(0, 0, 0.2f), 32);

        var picture = new Texture(64, 64);
        for (int y = 0; y < 64; y++)
            for (int x = 0; x < 64; x++)
                picture[x, y] = new Vector2(x - 32, y - 32).Length() < 30 ? (x / 8 + y / 8) % 2 == 0 ? Color.Parse("FF4FC0") : Color.Parse("FFD24A") : Color.Clear;
        var spray = new Material { Name = "Spray" };
        spray.SetTexture("_BaseMap", picture);
        new SceneObject("Decal") { Position = new(-3.6f, 0.5f, 1.6f), LocalAngles = new(0, 30, 0) }
            .Add<DecalProjector>(d => (d.SharedMaterials, d.Size) = ([spray], new(1.6f, 1, 1.6f)));

        var aim = new SceneObject("Aim") { Position = new(-1, 0.07f, 2.6f) };
        aim.Add<Line>(l => (l.Shape, l.Points, l.Width, l.Flat, l.Local, l.Color) = (EShape.Dashes, [Vector3.Zero, new(0, 0, -4)], 0.3f, true, true, Color.Parse("FFFFFF")));
        aim.Add<Sigil>(s => (s.Shape, s.Radius, s.Color, s.Offset) = (EShape.Zone, 0.8f, Color.Parse("FFC21F"), new(0, 0, -4.6f)));
        new SceneObject("Direction") { Position = new(1.2f, 0, 1.6f), LocalAngles = new(0, 150, 0) }
            .Add<Sigil>(s => (s.Shape, s.Radius, s.Color, s.Stretch) = (EShape.Arrow, 0.55f, Color.Parse("2E9BFF"), 1.6f));
        new SceneObject("Cell") { Position = new(3.4f, 0, 2.2f) }
            .Add<Sigil>(s => (s.Shape, s.Radius, s.Color, s.Duration, s.Loop) = (EShape.Hexagon, 1, Color.Parse("7FF2FF"), 1.2f, true));

        var ball = new SceneObject("Ball") { Position = new(2.4f, 0.9f, -1) };
        ball.Add<MeshRenderer>(r => r.Model = "Weapons/Shots/TennisBall");
        ball.Add<Trail>(t => (t.Colors, t.Life, t.Width) = (Gradient.Parse("0:E8FF7A 1:9BE05C00"), 0.5f, 0.34f));
        ball.Add<Circling>();
    }
}

/// <summary>Goes round and round its first place.</summary>
public sealed class Circling : Component
{
    Vector3 m_Middle;

    protected override void OnStart() => m_Middle = Object.Position;

    protected override void OnUpdate()
    {
        var (sin, cos) = Math.SinCos(World.Clock.Time * 5);
        Object.Position = m_Middle + new Vector3((float)cos, 0.25f * (float)sin, (float)sin) * 1.2f;
    }
}
