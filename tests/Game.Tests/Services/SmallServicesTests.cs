/*
 * Checks a handful of small services against one running TestGame: record copying, swaying,
 * texture scrolling, static scenery, the pause behind an overlay and asset auditing. The tests
 * that depend on time set up a component, let the game run for some seconds and then read the
 * result. The others call the service and look at its effect straight away. Clock and visuals are
 * reached through World and Visuals.Current, so m_Game must exist before a test body runs.
 */
using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Effects;
using PawBrawl.Services;
using PawBrawl.Services.Auditing;
using PawBrawl.Services.Platform;
using PawBrawl.Services.Props;

namespace PawBrawl.Game.Tests.Services;

public sealed class SmallServicesTests : IDisposable
{
    readonly TestGame m_Game = new();

    public void Dispose() => m_Game.Dispose();

    sealed class Row
    {
        public string Name { get; set; } = "";
        public int Level { get; set; }
        public List<int> Hits { get; set; } = [];
    }

    /// <summary>
    /// A target that matches Row only in part: Level is wider, name differs from Name in case, and
    /// Hits has no counterpart.
    /// </summary>
    sealed class OtherRow
    {
        public long Level { get; set; }
        public string name { get; set; } = "kept";
    }

    [Fact]
    public void A_copied_record_is_its_own_but_shares_what_it_holds()
    {
        var row = new Row { Name = "Ann", Level = 3, Hits = [1] };
        var copy = Helpers.Copy<Row>(row);
        copy.Level = 4;
        Assert.Equal(("Ann", 3), (copy.Name, row.Level));
        Assert.Same(row.Hits, copy.Hits);
        var other = Helpers.Copy<OtherRow>(row);
        // The int 3 arrives in a long, while "Ann" does not reach name because member names are
        // matched by case.
        Assert.Equal((3, "kept"), (other.Level, other.name));
    }

    [Fact]
    public void Swaying_goes_to_and_fro_and_stops_when_switched_off()
    {
        var sway = new SceneObject("Lamp").Add<FloatingSway>(s => (s.X, s.TravelDistance, s.Speed) = (true, 1, 3));
        float At() => sway.Object.Position.X;
        m_Game.Seconds(1);
        Assert.Equal(.5f, At(), .02f);
        m_Game.Seconds(2);
        Assert.Equal(.5f, At(), .05f);
        sway.Enabled = false;
        var there = At();
        m_Game.Seconds(1);
        // Compared without tolerance: switching off must freeze the position where it is, neither
        // drifting on nor returning to the start.
        Assert.Equal(there, At());
        Assert.Equal(Vector3.Zero, sway.Object.Position with { X = 0 });
    }

    [Fact]
    public void A_texture_runs_over_its_surface()
    {
        var sign = new SceneObject("Sign").Add<DecalProjector>(decal => decal.SharedMaterials = [new()]);
        sign.Material.SetTexture("_MainTex", new Texture(8, 8));
        sign.Object.Add<UVscroll>(scroll => (scroll.ScrollSpeedX, scroll.ScrollSpeedY) = (.5f, 1));
        m_Game.Seconds(1);

        var canvas = new EffectCanvas();
        canvas.Begin(new SceneObject("Eye").Add<Camera>());
        sign.Draw(canvas);
        var time = (float)World.Clock.Time;
        // Scaled by the clock's own time and not by a plain 1, so the whole frames that make up
        // the second cannot cause a mismatch.
        Assert.Equal(new Vector2(.5f, 1) * time, canvas.Corners[0].Uv);
        // Opposite corners stay exactly one texture apart, so scrolling shifts the image without
        // stretching it.
        Assert.Equal(Vector2.One, canvas.Corners[2].Uv - canvas.Corners[0].Uv);
    }

    [Fact]
    public void What_is_made_static_is_drawn_with_the_scenery()
    {
        var land = new SceneObject("Land");
        var tree = new SceneObject("Tree", land).Add<MeshRenderer>();
        // Called on the parent, which has no renderer itself; the child's renderer must move from
        // Renderers to Scenery.
        Helpers.MakeStaticHierarchy(land);
        Assert.Equal([tree], Visuals.Current.Scenery);
        Assert.Empty(Visuals.Current.Renderers);
    }

    [Fact]
    public void An_overlay_stops_the_game_and_gives_it_back_as_it_was()
    {
        var service = new SceneObject("Social").Add<TQService_Facebook>();
        service.OnHideUnity(isGameShown: true);
        Assert.Equal(1, World.Clock.TimeScale);
        World.Clock.TimeScale = .5;
        service.OnHideUnity(isGameShown: false);
        // Hiding twice is deliberate: the second call finds a time scale of 0, and if it stored
        // that as the value to restore, showing the game would leave it stopped instead of
        // returning to .5.
        service.OnHideUnity(isGameShown: false);
        Assert.Equal(0, World.Clock.TimeScale);
        service.OnHideUnity(isGameShown: true);
        Assert.Equal(.5, World.Clock.TimeScale);
    }

    [Fact]
    public void An_audit_looks_at_what_its_rules_keep()
    {
        var seen = new List<string>();
        string Note(AssetDescription asset)
        {
            seen.Add(asset.FullPath);
            return "seen";
        }
        var handler = new CustomAssetHandler("Audit", EAssetProcessingFiles.MovedAssets, filecontains: "He", path: "Art", extensions: "png,jpg");
        int heard = 0;
        handler.OnProcessFile += _ => $"{++heard}";
        // Has the right name and extension but lies outside Art, so neither Note nor the event
        // hears of it.
        handler.PostProcessAssets(["Assets/Hero.png"], [], [], [], "import", Note);
        // Two paths pass: the first, in spite of backslashes and an upper-case extension, and
        // He2.jpg from the third list. Hero.txt fails on extension, Assets/Hero.png on path, and
        // He1.png would match the filters but stands in the second list, which is not looked at.
        handler.PostProcessAssets([@"Assets\Art\Hero.PNG", "Assets/Art/Hero.txt", "Assets/Hero.png"], ["Art/He1.png"], ["Art/He2.jpg"], [], "import", Note);
        Assert.Equal([@"Assets\Art\Hero.PNG", "Art/He2.jpg"], seen);
        Assert.Equal(2, heard);
        Assert.True(m_Game.HasLogged(@"Audit.process import Assets\Art\Hero.PNG seen"));
        // The description turns backslashes into slashes and lowers the extension, but keeps the
        // case of the name.
        Assert.Equal(("Hero.PNG", "Assets/Art", "png"), new AssetDescription(@"Assets\Art\Hero.PNG") is var a ? (a.Name, a.AssetPath, a.Extension) : default);
    }
}
