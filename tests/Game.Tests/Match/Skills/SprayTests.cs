using System.Numerics;
using PawBrawl.Engine.Graphics.Effects;
using PawBrawl.Match.Looks;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Game.Tests.Match.Skills;

public sealed class SprayTests
{
    [Fact]
    public void The_oldest_of_sixteen_sprays_makes_room_and_strange_names_paint_nothing()
    {
        using var arena = new ArenaGame(headless: false);
        var player = arena.AddPlayer(Vector3.Zero);
        var painter = player.Get<SprayPainter>()!;
        for (int i = 0; i < 17; i++)
        {
            painter.Object.Position = new(i, 0, 0);
            player.RPC_DisplayCommunicationDecal(i % 2 == 0 ? "SprayPaw" : "SprayCrown");
        }
        foreach (string strange in new[] { "", "SprayNobodyKnows", "../Voduz/VoduzPB" }) painter.PaintASpray(strange);

        var sprays = World.Scenes.Roots().Select(o => o.Get<DecalController>()).OfType<DecalController>().ToList();
        Assert.Equal(Enumerable.Range(1, 16), sprays.Select(s => (int)s.Object.Position.X).Order());
        Assert.Equal(2, sprays.Select(s => s.Object.Find("Decal")!.Get<DecalProjector>()!.SharedMaterials[0]).Distinct().Count());
        arena.Seconds(0.7);
        Assert.All(sprays, s => Assert.Equal(2, s.Object.Find("Decal")!.Get<DecalProjector>()!.Size.X, 0.01f));
    }
}
