using System.Reflection;
using PawBrawl.Backend.Client;
using PawBrawl.Backend.Hosted;
using PawBrawl.Engine;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Programs;
using PawBrawl.Framework.Sheets;
using PawBrawl.Harness;
using PawBrawl.LocalServices;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Sparring;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Services.Packages;
using PawBrawl.Services.Platform;

namespace PawBrawl.EndToEnd;

/// <summary>What a match pays, from its last second to the player's purse.</summary>
public sealed class SettlementTests
{
    const int c_Owed = 17;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]      // the services come back after the match is over
    public void A_match_on_a_server_pays_what_its_seats_say(bool servicesAreAway)
    {
        string folder = Directory.CreateTempSubdirectory("settlement").FullName;
        Assembly[] parts = [typeof(World).Assembly, Assembly.Load("PawBrawl.Game")];
        using (var server = LocalServer.Start(new LocalServerOptions { DataFolder = folder }))
        using (var game = new TestGame(new GameOptions { Headless = true, IsServer = true, ContentFolder = ProgramOptions.FindContent(), DataFolder = folder }))
        {
            World.Scenes.Source = game.Loop.Add(new Assets(World.Options.ContentFolder, new ContentTypes(parts)));
            game.Loop.Add(new InputDevices());
            game.Loop.Add(new UserInterface());
            ServiceAddress.Own = Task.FromResult(server.Address);
            string? player = null;
            new LoginWithDevice(Device.UniqueIdentifier).Send(login => player = login.PlayFabId, null);
            game.Until(() => player != null);
            PlayFabCredentials.Use("", server.RegisterMatchServer("arena-1"));
            // Another server has died before it could tell of its match.
            UnbookedBattle.Keep(new() { BattleId = "earlier", MatchEndTime = "2026-01-01T00:00:00Z", WinningTeam = "None", Characters = [], Players = [[new() { PlayerId = player, NumberOfCrystals = c_Owed, PerformanceScore = 1 }]] }).LetGo();

            RSD.SetRSDPath(SparringMatch.c_Sheets);
            var packages = SparringMatch.LoadPackages(EBundle.UI);
            game.Until(() => packages.IsCompleted);
            ServerSettings.Prepare("LD02", team: 1, bots: true);
            PBPlayFast.Prepare("LD02", team: 1, bots: 1);
            World.Scenes.Load("PBPlay");
            game.Until(() => PBPlayAppState.Instance?.StateMachine?.TopStateReference is EPBPlaySubState.Battlefield, 60);

            var avatar = VoduzNetworker.Players.First(p => p.NetworkPlayerStatus is { IsBot: false });
            avatar.NetworkPlayerStatus!.PlayFabID = player!;
            avatar.AddCrystal(130, harvested: false, ignoreStats: false);
            if (servicesAreAway) ServiceAddress.Own = Task.FromResult(new Uri("http://127.0.0.1:9"));
            NetworkTimer.JumpTimeForward(NetworkTimer.Instance!.Time - 1);
            game.Until(() => avatar.NetworkPlayerStatus.Live() is { RewardedCrystals: > 0 }, 20);
            int reward = avatar.NetworkPlayerStatus!.RewardedCrystals;
            Assert.InRange(reward, 130, 400);
            game.Until(() => World.Scenes.Get("PBPlay") == null, 20);
            ServiceAddress.Own = Task.FromResult(server.Address);
            BattleSettleState.SendLeftOver();
            game.Until(() => game.Lines.Count(line => line.Text.Contains("is settled")) == 2, 20);
            game.TakeErrors();

            ItemPage<BackendInventoryItem>? owned = null;
            new GetInventoryItems(null, 50, PlayFabId: player).Send(page => owned = page, null);
            game.Until(() => owned != null);
            Assert.Contains(owned!.Items, stack => stack.Amount == reward + c_Owed);
            ServiceAddress.Own = null;
        }
        Directory.Delete(folder, recursive: true);
    }
}
