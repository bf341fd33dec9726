using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Engine;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Programs;
using PawBrawl.Harness;
using PawBrawl.Menus.Friends;
using PawBrawl.Services.Packages;
using PawBrawl.Services.Screens;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Benchmarks.Services;

/// <summary>A thousand players in a list: until the first can be seen, while it stands there, sorted and searched.</summary>
public sealed class PlayersBenchmark : Benchmark
{
    const int c_Players = 1000;

    sealed class ListState() : MenuState("FriendTab")
    {
        public FriendSlotListRenderer List = null!;

        public override void Enter()
        {
            (m_PrefabPath, m_LogUnregisteredObjects) = ("PawBrawl/Menu/MainLobby/FriendMenu/", false);
            LoadPrefab(EBundle.UI);
            base.Enter();
        }

        protected override void OnPrefabLoaded(string name)
        {
            m_GuiPrefab!.SetActive(true);
            List = AddStateRenderer<FriendSlotListRenderer>(m_GuiPrefab);
            List.Initialize([]);
        }
    }

    public override IEnumerable<Figure> Measure()
    {
        using var game = new TestGame(new GameOptions { Headless = true, ContentFolder = ProgramOptions.FindContent(), DataFolder = Environment.CurrentDirectory });
        game.AddContent();
        World.Loop.Add(new InputDevices());
        var ui = World.Loop.Add(new UserInterface());
        World.Scenes.Load("CoreSystemsPawBrawl");
        game.Until(() => GameAppState.ActiveSubFsm?.TopState is PlayState && !BlackFader.IsFading && !LoadingScreen.IsShowing, 4);
        var state = new ListState();
        GameAppState.ActiveSubFsm!.SetVolatileState(state);
        game.Until(() => state.List != null);
        var players = Enumerable.Range(0, c_Players).Select(static i => new PublicProfileData
        {
            PlayFabId = "P" + i, PlayFabDisplayName = $"Player{i * 7919 % c_Players}", Level = i % 50, LastSeenAt = DateTimeOffset.Now.AddMinutes(-i), ZenithLeagueCurrentRank = new() { RankType = (EZenithLeagueRankType)(i % 8), RankPoints = i },
        }).ToList();

        void Paint()
        {
            game.Frames();
            foreach (var _ in ui.Paint()) { }
        }
        string name = $"{c_Players} players in a list: ";
        yield return new(name + "longest frame while they come", Longest(() => state.List.Cards = [.. players], Paint), "ms", 40);
        for (int i = 0; i < 100; i++) Paint();
        yield return new(name + "frame with painting", Time(Paint, 50), "ms", 0.5);
        var scroll = World.Scenes.Roots().SelectMany(static root => root.GetAll<ScrollView>()).Single();
        float place = 1;
        yield return new(name + "longest frame after a jump", Longest(() => scroll.NormalizedPosition = new(0, place -= 0.1f), Paint), "ms", 40);
        yield return new(name + "longest frame after sorting", Longest(() => state.List.Sort(nameof(PublicProfileData.PlayFabDisplayName)), Paint), "ms", 40);
        yield return new(name + "longest frame after a letter of a search", Longest(() => state.List.ApplyFilterOnCards(static player => player.PlayFabDisplayName!.Contains("77"), recreate: false), Paint), "ms", 40);
    }

    /// <summary>Of the step itself and what follows from it: the middle of several times.</summary>
    static double Longest(Action step, Action frame) => Enumerable.Range(0, 5).Select(_ => LongestOnce(step, frame)).Order().ElementAt(2);

    static double LongestOnce(Action step, Action frame)
    {
        double longest = 0;
        for (int i = 0; i < 60; i++)
        {
            var clock = System.Diagnostics.Stopwatch.StartNew();
            if (i == 0) step();
            frame();
            longest = Math.Max(longest, clock.Elapsed.TotalMilliseconds);
        }
        return longest;
    }
}
