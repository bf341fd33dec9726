using PawBrawl.Data.Saves;
using PawBrawl.Menus.Matching;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Session;

namespace PawBrawl.Game.Tests.Online;

/// <summary>Searching for a match while the services falter.</summary>
public sealed class SearchTests
{
    [Fact]
    public void A_search_that_fails_is_tried_again_ever_more_seldom_until_its_time_is_up()
    {
        using var services = new FakeServices();
        using var content = new ContentGame();
        var game = content.Game;
        var saves = new SceneObject("Saves");
        saves.Add<MainSave>();
        saves.Add<ProgressionSave>();
        new TQObject().AddTQComponent<GraphQLManagerPawBrawl>();
        FakeServices.SignIn(game);
        services.Answer("ListQosServers", FakeServices.c_Refused);

        var pauses = new List<double>();
        double failedAt = 0;
        bool isAsking = true, isOver = false;
        PlayFabQosHelper.OnListQosServerLatencyError += () => (failedAt, isAsking) = (World.Clock.RealTime, false);
        PlayFabMatchmaker.OnMatchmakingTicketExpired += () => isOver = true;
        PlayFabMatchmaker.OnMatchmakingStatusChanged += _ =>
        {
            if (failedAt > 0) pauses.Add(World.Clock.RealTime - failedAt);
            isAsking = true;
        };
        new SceneObject("Search").Add<PlayFabMatchmaker>();
        game.Frames(2);
        PlayFabMatchmaker.Instance!.StartMatchmaking("Main");
        while (!isOver)
        {
            // The services' time is not the game's.
            if (isAsking) game.Until(() => !isAsking, 0);
            game.Frames();
        }
        // Half a second, one, two, four and eight, each up to a half more or less; the last one is cut by the end.
        Assert.InRange(pauses.Count, 3, 12);
        Assert.All(pauses.Index(), static pause => Assert.InRange(pause.Item, 0, 0.8 * Math.Pow(2, pause.Index)));
        Assert.True(pauses[^2] > 2 * pauses[0], string.Join(' ', pauses));
        game.TakeErrors();
    }
}
