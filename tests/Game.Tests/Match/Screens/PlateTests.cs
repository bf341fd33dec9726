/*
 * Checks that name plates stay readable when fighters crowd together or stand under the score and
 * the leader's banner. Each test builds its own arena, places the fighters, gives the plates a
 * second to settle and compares rectangles measured on the canvas. These are shrunk by c_Air where
 * text is involved, so that empty margins do not count as covering.
 */
using System.Numerics;
using PawBrawl.App.Interactions;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Hud.Displays;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Layout;

namespace PawBrawl.Game.Tests.Match.Screens;

public sealed class PlateTests
{
    /// <summary>Letters do not fill their boxes.</summary>
    const float c_Air = 2;

    /// <summary>
    /// Not each plate has all of these; the tests skip the parts they do not find.
    /// </summary>
    static readonly string[] s_Parts = ["Ground", "LifeSlider", "NameText", "CrystalText"];

    /// <summary>
    /// The numbers are x and z in turns, the first pair for the player and the others for enemies.
    /// The first row puts him at (0, 2) and two foes at (0.3, 2.3) and (-0.3, 1.8).
    /// </summary>
    [Theory]
    [InlineData(0f, 2f, 0.3f, 2.3f, -0.3f, 1.8f)]
    [InlineData(0f, 2f, 1.2f, 2.2f, -1.4f, 1.9f, 0.6f, 0.9f, -0.8f, 3.1f, 2.3f, 1.2f)]
    [InlineData(0f, 2f, 2f, 2.2f, -2f, 2.2f)]
    [InlineData(0f, 0.6f, 0.3f, 6f, -0.3f, 6.2f)] // below the score
    [InlineData(0f, 0.8f, -1f, 4.5f, 1.2f, -0.5f, -1.6f, 0.2f, 0f, 5.6f, -1.5f, 2.9f)] // no room is left between both
    [InlineData(0f, 0.8f, -1f, 3.4f, 1.3f, 0.3f, 2f, 0.1f, -2.8f, -0.2f, 1.5f, 5f)]
    public void Names_of_fighters_who_stand_close_together_do_not_cover_each_other(params float[] places)
    {
        using var arena = new ArenaGame(headless: false);
        arena.OpenScreen();
        arena.AddPlayer(new(places[0], 0, places[1]));
        // Starts behind the player's pair. The crystals make the foes' plates carry a number as
        // well, which needs room too.
        for (int i = 2; i < places.Length; i += 2) arena.AddEnemy(new(places[i], 0, places[i + 1])).AddCrystal(480, harvested: false, ignoreStats: true);
        var canvas = Finder.FindRoot(ERoot.Canvas)!;
        // Two numbers make one fighter, so six numbers mean three plates. Checking earlier could
        // miss one that is still to come.
        arena.Until(() => canvas.GetAll<StackedPlate>().Count() == places.Length / 2);
        arena.Seconds(1);
        var seen = canvas.GetAll<StackedPlate>().Select(plate => s_Parts.Select(plate.Object.Find).OfType<SceneObject>().Select(part => CanvasUtility.RectOn(canvas.Get<Area>()!, part.Get<Area>()!).Grow(-c_Air)).ToArray()).ToArray();
        // Compares each pair of plates once and never a plate with itself, as the parts of one
        // plate may lie on each other.
        for (int i = 0; i < seen.Length; i++)
            for (int j = 0; j < i; j++)
                Assert.DoesNotContain(seen[i], part => seen[j].Any(part.Overlaps));
    }

    [Theory]
    [InlineData("Own", 4.2f, 5.4f)]
    [InlineData("Own", 4.2f, 6.4f)]      // at the very top of the picture
    [InlineData("Goal", 0, 5.4f)]
    [InlineData("Goal", 0, 6.4f)]
    public void A_name_below_the_score_stays_clear_of_what_hangs_from_it(string sign, float x, float z)
    {
        using var arena = new ArenaGame(headless: false);
        arena.OpenScreen();
        arena.AddPlayer(new(0, 0, 2));
        var rival = arena.AddEnemy(new(x, 0, z));
        var canvas = Finder.FindRoot(ERoot.Canvas)!;
        var hangs = canvas.Find("AnchorTopCenter")!.Find(sign)!;
        // The sign is switched on by hand, so that the plate has something to avoid without the
        // match having to reach that state.
        hangs.SetActive(true);
        arena.Seconds(1);
        var plate = rival.ArenaStats!.Object;
        Assert.DoesNotContain(s_Parts, part => plate.Find(part) is { } seen && Seen(seen).Overlaps(Seen(hangs)));

        Rect Seen(SceneObject part) => CanvasUtility.RectOn(canvas.Get<Area>()!, part.Get<Area>()!).Grow(-c_Air);
    }

    [Fact]
    public void A_sign_finds_its_way_past_a_plate_from_every_place_behind_it_however_that_is_rounded()
    {
        const float reach = 20;
        using var arena = new ArenaGame(headless: false);
        arena.OpenScreen();
        arena.AddPlayer(new(0, 0, -2.2f));
        var canvas = Finder.FindRoot(ERoot.Canvas)!;
        arena.Until(() => canvas.GetAll<StackedPlate>().Any());
        arena.Seconds(1);
        var area = canvas.Get<Area>()!;
        var covered = CanvasUtility.RectOn(area, canvas.GetAll<StackedPlate>().Single().Get<Area>()!).Grow(reach);
        // Tries a thousand heights from the lower edge of the covered area to just under its top,
        // since a rounding error may show at only a few of them.
        for (int i = 0; i < 1000; i++)
        {
            var place = new Vector2(covered.Center.X, covered.Y + covered.Height * i / 1000);
            // The lifted point must never end below the top, not even by a fraction, and may lie
            // at most 3 units above it.
            Assert.InRange(place.Y + StackedPlate.LiftOverOwn(area, place, reach), covered.Top, covered.Top + 3);
        }
    }

    [Fact]
    public void A_name_below_the_leaders_banner_moves_down_until_it_can_be_read()
    {
        using var arena = new ArenaGame(headless: false);
        arena.OpenScreen();
        arena.AddPlayer(new(0, 0, 2));
        arena.AddEnemy(new(9.6f, 0, 5.2f));
        var canvas = Finder.FindRoot(ERoot.Canvas)!;
        var leader = canvas.Find("MVPLeader")!;
        leader.SetActive(true);
        leader.Find("LeaderContainer")!.SetActive(true);
        arena.Seconds(1);
        var banner = TopBanner.Shown.Single(static b => b.Object.Name == "Ribbon").RectOn(canvas.Get<Area>()!);
        var plate = canvas.GetAll<WorldToScreenUI>().Single(static p => p.UIType == EWorldToScreenType.VoduzEnemyStats);
        // Makes sure that the case is a real one: without its shift the plate would lie inside the
        // banner.
        Assert.True(banner.Contains(plate.Place), $"{banner} {plate.Place}");
        // Shift is what moves the plate away. With the banner's lower edge at 500 it must end
        // between 440 and 466, clear of the banner but still near its fighter.
        Assert.InRange(plate.Place.Y + plate.Shift.Y, banner.Y - 60, banner.Y - 34);
    }
}
