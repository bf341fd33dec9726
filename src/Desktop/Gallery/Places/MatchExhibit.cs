using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Effects;

namespace PawBrawl.Desktop.Gallery.Places;

/// <summary>
/// The arena with everybody in it: "Fight" is one in full swing, "FullMatch" six avatars and six buddies apart,
/// "Crowd" forty characters in one view.
/// </summary>
public sealed class MatchExhibit : Exhibit
{
    const string c_Effects = "PawBrawl/SkillSystem/Components/FX/", c_Circles = "PawBrawl/Indicators/FloorCircles/";

    static readonly string[] s_Buddies =
        ["Vuzizo", "Duzod", "Reduruza", "Vuvavuvez", "Glidekin", "Ridazov", "Zuririr", "Verovo", "Viveruz", "Ravozu", "Ridev", "Fluffkin"];
    static readonly string[] s_Colors = ["2E9BFF", "FF4B5C", "FFC21F", "A45CFF", "10D9A8", "F6F2FF"];

    public override IEnumerable<string> Names => ["Fight", "FullMatch", "Crowd"];

    public override void Show(string name)
    {
        World.Scenes.Load("LD02", additive: true);
        if (name == "FullMatch")
        {
            Spread();
            return;
        }
        World.Find("BigDeposit")?.SetActive(false); // it opens late
        if (name == "Fight") Fight();
        else Crowd();
    }

    static void Fight()
    {
        Stand.Look(new(0.2f, 11.4f, 16.8f), new(0.2f, 0.2f, -1.2f));
        var hero = Put("Voduz", new(0, 0, -0.4f), 10, 0, "PlayerUnitFloorCircle");
        hero.Get<Animator>()!.SetTrigger("Ultimate");
        hero.Get<Animator>()!.SetBool("IsSkillLoop", true);
        var ring = new SceneObject("Ability") { Position = new(0, 0, -0.4f) };
        ring.Add<Sigil>(s => (s.Shape, s.Radius, s.Color, s.Turn) = (EShape.Rune, 2.5f, Color.Parse("4678FF"), 14));
        ring.Add<Shell>(s => (s.Radius, s.Color, s.Loop, s.Duration) = (2.3f, Color.Parse("3278FFAA"), true, 4));
        ring.Add<EffectLight>(l => (l.Color, l.Radius, l.Strength) = (Color.Parse("3F8CFF"), 2.3f, 0.4f));
        ring.Add<Particles>(p => (p.Shape, p.Rate, p.Area, p.Wide, p.Life, p.Speed, p.Spread, p.Tones, p.Radius) =
            (EShape.Chip, 26, EArea.Disc, 2.2f, new(0.8f, 1.6f), new(0.8f, 1.6f), 4, [Color.Parse("8FE3FF"), Color.Parse("FFFFFF"), Color.Parse("FFD95A")], new(0.04f, 0.08f)));

        var (knocked, thrown) = (Put("Reduruza", new(2.9f, 0, -1.9f), -46, 1, "EnemyUnitFloorCircle"), Put("Glidekin", new(-2.3f, 0, -3.6f), 20, 1, "EnemyUnitFloorCircle"));
        foreach (var (target, height) in new[] { (knocked, 0.8f), (thrown, 1.1f) })
        {
            target.Get<Animator>()!.SetBool("Stun", true);
            ring.Add<Line>(l => (l.Shape, l.Points, l.Width, l.Jitter, l.Color) =
                (EShape.Beam, [new(-0.35f, 2.35f, -0.45f), target.Position + new Vector3(0, height, 0)], 0.42f, 0.16f, Color.Parse("4FA0FF")));
            Effect("StunSwirl", target.Position + new Vector3(0, 1.2f, 0));
        }
        Run(Put("Vuzizo", new(-4.2f, 0, 1.5f), 60, 0, "PlayerBuddyUnitFloorCircle"));
        Put("Duzod", new(-2.4f, 0, 3.4f), 24, 0, "AllyUnitFloorCircle");
        var rival = Put("Voduz", new(4.6f, 0, 1.8f), -72, 1, "EnemyUnitFloorCircle");
        rival.Get<Animator>()!.SetTrigger("HammerAttack");
        var hurt = Put("Vuvavuvez", new(3.1f, 0, 1.5f), 70, 0, "AllyUnitFloorCircle");
        hurt.Get<Animator>()!.SetTrigger("Hit");
        Effect("OnHit_Hammer", hurt.Position + new Vector3(0.4f, 0.7f, 0.2f));
        Run(Put("Voduz", new(-6.4f, 0, -2.6f), 110, 2, "EnemyUnitFloorCircle"));
        Put("Fluffkin", new(6.8f, 0, -3.6f), -40, 3, "EnemyUnitFloorCircle");
        foreach (var (x, z) in new[] { (-5.3f, -0.6f), (-4.7f, 3.4f), (5.6f, -0.6f), (1.7f, 4.1f), (2.6f, -4.6f), (-0.9f, 4.6f), (6.6f, 3.2f) }) Thing("Crystal", x, z);
        foreach (var (x, z) in new[] { (-6.6f, 1.9f), (5.2f, -4.9f) }) Thing("BigCrystal", x, z);
        Thing("Life", 0.7f, 3.6f);
        Thing("UltimateCharge", 4, 4);
    }

    /// <summary>Places as in a match that goes on everywhere.</summary>
    static void Spread()
    {
        Stand.Look(new(17, 12.2f, 26.5f), new(17, 0, 9.5f));
        var random = new Random(4);
        for (int i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos((30 + 60 * i) * Angles.ToRadians);
            var at = new Vector3(cos, 0, sin) * 19.5f;
            for (int k = 0; k < 12; k++) Thing("Crystal", at.X + random.NextSingle() * 8 - 4, at.Z + random.NextSingle() * 8 - 4);
            Put("Voduz", at + new Vector3(1.7f, 0, 0.8f), -80, i, "PlayerUnitFloorCircle").Get<Animator>()!.SetTrigger("HammerAttack");
            Put(s_Buddies[i], at + new Vector3(-1.6f, 0, 1.1f), 60, i, "PlayerBuddyUnitFloorCircle");
            Effect("OnCrystalHit_Hammer", at + new Vector3(0.6f, 0.7f, 0.4f));
        }
    }

    static void Crowd()
    {
        Stand.Look(new(0, 12.5f, 13.6f), new(0, 0.2f, -0.6f), 38);
        var random = new Random(9);
        for (int i = 0; i < 40; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            float away = 7.6f * MathF.Sqrt((i + 0.5f) / 40);
            var character = Put(i % 7 == 0 ? "Voduz" : s_Buddies[i % s_Buddies.Length], new(cos * away, 0, sin * away * 0.85f), random.Next(360), i, "AllyUnitFloorCircle");
            if (i % 3 == 0) Run(character);
        }
    }

    static SceneObject Put(string name, Vector3 at, float yaw, int player, string circle)
    {
        var character = World.Assets.Load<SceneObject>($"Characters/{name}/{name}")!.Copy();
        (character.Position, character.LocalAngles) = (at, new(0, yaw, 0));
        var color = Color.Parse(s_Colors[player % s_Colors.Length]);
        foreach (var renderer in character.GetAll<MeshRenderer>(true)) renderer.Material.SetColor("_TeamColor", color);
        var ring = World.Assets.Load<SceneObject>(c_Circles + circle)!.Copy(character);
        foreach (var sigil in ring.GetAll<Sigil>()) sigil.Color = color.Faded(0.95f);
        return character;
    }

    static void Run(SceneObject character) => character.Get<Animator>()!.SetNumber("Speed", 1);

    static void Thing(string name, float x, float z)
    {
        var o = new SceneObject(name) { Position = new(x, 0, z), LocalAngles = new(0, x * 40, 0) };
        o.Add<MeshRenderer>(r => r.Model = "Pickups/" + name);
        o.Add<Sigil>(s => (s.Shape, s.Radius, s.Color) = (EShape.Spot, 0.32f, Color.Parse("143C3C80")));
    }

    static void Effect(string name, Vector3 at) =>
        new SceneObject(name) { Position = at }.Add<Repeater>(r => r.Template = c_Effects + name);
}
