using PawBrawl.Engine.Interface;
using PawBrawl.Match.Hud.Displays;
using PawBrawl.Services.Screens;

namespace PawBrawl.Game.Tests.Match.Screens;

public sealed class PlateTests
{
    [Fact]
    public void Names_of_fighters_who_stand_close_together_do_not_cover_each_other()
    {
        using var arena = new ArenaGame(headless: false);
        arena.OpenScreen();
        arena.AddPlayer(new(0, 0, 2));
        arena.AddEnemy(new(0.3f, 0, 2.3f));
        arena.AddEnemy(new(-0.3f, 0, 1.8f));
        var canvas = Finder.FindRoot(ERoot.Canvas)!;
        arena.Until(() => canvas.GetAll<StackedPlate>().Count() == 3);
        arena.Seconds(1);
        var plates = canvas.GetAll<StackedPlate>().Select(static p => p.Get<Area>()!.AnchoredPosition).ToArray();
        for (int i = 0; i < plates.Length; i++)
            for (int j = 0; j < i; j++)
                Assert.True(MathF.Abs(plates[i].X - plates[j].X) > 90 || MathF.Abs(plates[i].Y - plates[j].Y) > 30, $"{plates[i]} {plates[j]}");
    }
}
