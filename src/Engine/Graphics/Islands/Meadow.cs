/*
 * Adds grass and flowers as single triangles to a mesh draft that the caller owns and finishes. A
 * tuft is four blades and, now and then, three flowers, and their corners all pass through one
 * helper that sets normal and sway. Chance comes from the caller's generator, so the order of
 * draws decides what grows.
 */
using System.Numerics;
using PawBrawl.Engine.Models;
using PawBrawl.Engine.Models.Meshing;

namespace PawBrawl.Engine.Graphics.Islands;

/// <summary>Plants tufts of grass and flowers into a mesh. Tips sway, roots stay.</summary>
sealed class Meadow(MeshDraft into, Random random, Island island)
{
    static readonly Vector3[] s_Petals = [Rgb("FFFFFF"), Rgb("FFE27A"), Rgb("FFB3D2")];
    static readonly Vector3 s_Heart = Rgb("FFB52E"), s_Tip = Rgb("D2F584"), s_OtherTip = Rgb("B4E86E");

    readonly Vector3 m_Root = Rgb(island.Grass) * 1.04f;

    public void Tuft(Vector2 at, float drift)
    {
        float height = 0.16f + 0.17f * random.NextSingle();
        var tip = Vector3.Lerp(s_Tip, s_OtherTip, random.NextSingle());
        // Steps of 2.4 radians, about 137 degrees, spread the blades around the tuft.
        for (int i = 0; i < 4; i++) Blade(at, height, i * 2.4f + random.NextSingle(), tip);
        // Flowers need a drift of at least 0.5, so their share counts only among those tufts.
        if (drift < 0.5f || random.NextSingle() > island.Flowers) return;
        // Noise stays within 0 to 1, so 2.99 keeps the index at 2 or below. It changes slowly over
        // the ground, so flowers close together mostly share a colour.
        var petal = s_Petals[(int)(ValueNoise.At(at.X * 0.21f, at.Y * 0.21f) * 2.99f)];
        for (int i = 0; i < 3; i++) Flower(at + new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * 0.8f, petal);
    }

    void Blade(Vector2 at, float height, float angle, Vector3 tip)
    {
        var (sin, cos) = MathF.SinCos(angle);
        var away = new Vector3(cos, 0, sin);
        // Blades always show some width to the camera, which looks along z.
        var side = new Vector3(MathF.Abs(sin) * 0.15f + 0.08f, 0, cos * 0.06f) * height;
        var foot = new Vector3(at.X, 0, at.Y) + away * (height * 0.22f * random.NextSingle());
        var top = foot + away * (height * (0.25f + 0.35f * random.NextSingle())) + Vector3.UnitY * (height * (0.75f + 0.4f * random.NextSingle()));
        int first = Corner(foot - side, m_Root, 0);
        Corner(foot + side, m_Root, 0);
        Corner(top, tip, 0.8f);
        into.Triangle(first, first + 1, first + 2);
    }

    void Flower(Vector2 at, Vector3 petal)
    {
        const float c_Size = 0.085f;
        var middle = new Vector3(at.X, 0.10f + 0.08f * random.NextSingle(), at.Y);
        float turn = random.NextSingle() * 6;
        for (int i = 0; i < 5; i++)
        {
            // Petals stand 72 degrees apart and are 48 wide, which leaves gaps between them.
            float a = turn + i * MathF.Tau / 5;
            int first = Corner(middle, Vector3.Lerp(petal, s_Heart, 0.35f), 0.4f);
            Corner(At(a - 0.42f, 1, 0.012f), petal, 0.4f);
            Corner(At(a + 0.42f, 1, 0.012f), petal, 0.4f);
            // The last two corners are swapped so that the petal faces up, wound like the ground.
            into.Triangle(first, first + 2, first + 1);
        }
        // The heart lies 0.03 above the middle and the petal tips only 0.012, so it shows on top.
        int heart = Corner(At(turn, 0.4f, 0.03f), s_Heart, 0.4f);
        Corner(At(turn + 2.1f, 0.4f, 0.03f), s_Heart, 0.4f);
        Corner(At(turn + 4.2f, 0.4f, 0.03f), s_Heart, 0.4f);
        into.Triangle(heart, heart + 2, heart + 1);

        Vector3 At(float angle, float share, float up) => middle + new Vector3(MathF.Cos(angle) * share * c_Size, up, MathF.Sin(angle) * share * c_Size);
    }

    /// <summary>
    /// Normals point straight up whatever way a blade leans, so light falls on it as on flat lawn.
    /// </summary>
    int Corner(Vector3 at, Vector3 tone, float sway) => into.Add(at, Vector3.UnitY, tone, 1, 0, ETint.None, new(0, 0, 1, sway));

    static Vector3 Rgb(string hex) => Rgb(Color.Parse(hex));
    static Vector3 Rgb(Color c) => new(c.R, c.G, c.B);
}
