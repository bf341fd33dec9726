using PawBrawl.Desktop.Gallery;
using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Effects;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Programs;
using PawBrawl.Harness;

namespace PawBrawl.EndToEnd;

public sealed class GalleryTests : IDisposable
{
    readonly TestGame m_Game = new(new GameOptions { Headless = true, ContentFolder = ProgramOptions.FindContent() });

    public GalleryTests()
    {
        var assets = m_Game.Loop.Add(new Assets(World.Options.ContentFolder, new ContentTypes(typeof(World).Assembly, typeof(Exhibit).Assembly, System.Reflection.Assembly.Load("PawBrawl.Game"))));
        World.Scenes.Source = assets;
        m_Game.Loop.Add(new UserInterface());
    }

    public void Dispose() => m_Game.Dispose();

    [Fact]
    public void Every_exhibit_runs_without_a_window()
    {
        var gallery = m_Game.Loop.Add(new GalleryViewer(typeof(Exhibit).Assembly));
        Assert.True(gallery.Names.Count() > 100);
        var errors = new List<string>();
        foreach (string name in gallery.Names)
        {
            Assert.True(gallery.Show(name));
            m_Game.Frames(20);
            errors.AddRange(m_Game.TakeErrors().Select(error => $"{name}: {error}"));
        }
        Assert.True(errors.Count == 0, string.Join('\n', errors));
    }

    [Fact]
    public void Every_effect_shows_something_and_one_shots_end()
    {
        var canvas = new EffectCanvas();
        var camera = new SceneObject("Camera") { Position = new(0, 6, 8) }.Add<Camera>();
        foreach (var file in World.Assets.Files.Where(f => f.Address.StartsWith("PawBrawl/SkillSystem/Components/FX/")).ToList())
        {
            var effect = World.Assets.Load<SceneObject>(file.Address)!.Copy();
            float life = effect.Get<Lifetime>() is { } lifetime ? lifetime.Seconds : 0;
            int quads = 0;
            for (int i = 0; i < 30; i++)
            {
                m_Game.Frames();
                canvas.Begin(camera);
                foreach (var part in effect.GetAll<EffectRenderer>()) part.Draw(canvas);
                quads += canvas.Corners.Length / 4;
                Assert.All(canvas.Corners.ToArray(), c => Assert.True(float.IsFinite(c.Position.X + c.Position.Y + c.Position.Z), file.Address));
            }
            Assert.True(quads > 30, $"{file.Address} shows next to nothing.");
            if (life > 0) m_Game.Seconds(life);
            Assert.True(life == 0 || effect == null, $"{file.Address} does not end.");
            if (effect != null) effect.DestroyNow();
        }
    }
}
