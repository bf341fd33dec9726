using PawBrawl.Data.Creatures;
using PawBrawl.Engine;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Programs;
using PawBrawl.Framework.Extensions;
using PawBrawl.Framework.Maths;
using PawBrawl.Framework.Sheets;
using PawBrawl.Harness;
using PawBrawl.Match.Bots;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Sparring;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;
using PawBrawl.Netplay.Sessions;
using PawBrawl.Services.Packages;

namespace PawBrawl.Benchmarks.Bots;

/// <summary>A match that bots play among themselves, each with weapon, ultimate and buddies drawn by lot.</summary>
public sealed class BotMatch : IDisposable
{
    const float c_LastMinutes = 120;
    const int c_FramesALook = 15;

    static readonly EVoduzWeapon[] s_Weapons = [EVoduzWeapon.Hammer, EVoduzWeapon.TennisBall, EVoduzWeapon.BasketBall, EVoduzWeapon.Boomrang, EVoduzWeapon.RubberArrows];

    readonly TestGame m_Game = new(new GameOptions { Headless = true, ContentFolder = ProgramOptions.FindContent(), DataFolder = Directory.CreateTempSubdirectory("match").FullName });

    readonly CrystalBook m_Book = new();
    readonly BotDiary m_Diary = new();
    readonly BotStory m_Story = new();
    readonly List<(int Team, int Ahead)> m_Leaders = [];
    string[] m_Errors = [];
    EPlan m_Plan;
    VoduzNetworker m_First = null!;
    Strategist? m_Strategist;
    int m_FirstFell;

    /// <summary>To be called before the start: the first player sticks to a plan, the others are bots.</summary>
    public void Follow(string plan) => m_Plan = Enum.Parse<EPlan>(plan);

    /// <param name="team">Players on each side; 1 when everybody fights for himself.</param>
    /// <param name="difficulty">Of all bots; below 0 each has his own.</param>
    public void Start(string map, int team, int seed, float difficulty)
    {
        m_Game.AddContent();
        m_Game.Loop.Add(new InputDevices());
        m_Game.Loop.Add(new UserInterface());
        RSD.SetRSDPath(SparringMatch.c_Sheets);
        Networking.Current.Directory = new LocalDirectory([]);
        var packages = SparringMatch.LoadPackages(EBundle.UI);
        m_Game.Until(() => packages.IsCompleted);
        Lehmer.Seed = seed;
        PBPlayFast.Prepare(map, team, bots: null, EGameMode.Single);
        var quick = PBPlayFast.Instance!;
        (quick.Player, quick.Bots) = (Draw(), [.. Enumerable.Range(0, quick.BotCount).Select(_ => Draw())]);
        World.Scenes.Load("PBPlay");
        m_Game.Until(() => PBPlayAppState.Instance is { IsGameStarted: true } && VoduzBotBaseApp.Instances.Count > 0, 60);
        m_First = VoduzNetworker.MainPlayer;
        m_First.OnKilled += () => m_FirstFell++;
        if (m_Plan == EPlan.Bot) m_First.ReplaceAsBot();
        else (m_First.ControllerPilot, m_Strategist) = (EPBControllerPilot.InputBot, new Strategist(m_First, m_Plan));
        foreach (var bot in VoduzBotBaseApp.Instances) bot.BotBlackboard.BotDifficulty = difficulty >= 0 ? difficulty : Lehmer.Range(0.3f, 0.8f);
    }

    /// <summary>To its end. Numbers of the match first, then a line for each player: place, score, knock-outs, and what he played with.</summary>
    public string[] Play()
    {
        int changes = 0, leader = -1, looks = 0;
        double start = World.Clock.SinceSceneLoad, idle = 0;
        var watch = new IdleWatch();
        while (PBPlayAppState.Instance is { IsGameOver: false })
        {
            for (int frame = 0; frame < c_FramesALook && PBPlayAppState.Instance is { IsGameOver: false }; frame++)
            {
                m_Strategist?.Act(World.Clock.SinceSceneLoad);
                m_Game.Frames();
                if (PBPlayAppState.Instance is { IsGameOver: false }) m_Book.Look();
            }
            idle = Math.Max(idle, watch.Look(0.25));
            m_Diary.Look(0.25);
            if (++looks % 4 == 0)
            {
                m_Story.Look();
                m_Leaders.Add(Leader());
            }
            if (NetworkTimer.Instance!.Time > c_LastMinutes) continue;
            var best = Ranking()[0];
            int team = best.CrystalCount > 0 ? (int)best.Team : -1;
            if (team != leader && leader >= 0) changes++;
            leader = team;
        }
        var order = Ranking();
        m_Errors = [.. m_Game.TakeErrors()];
        return
        [
            FormattableString.Invariant($"{changes};{World.Clock.SinceSceneLoad - start:0};{idle:0.0};{watch.Places}"),
            .. order.Select((avatar, i) => $"{i};{avatar.CrystalCount};{avatar.Kill};{avatar.Weapon};{avatar.Ultimate};{string.Join(';', avatar.BuddyTeam.Values.Select(slot => slot.IDBuddy))}"),
        ];
    }

    /// <summary>The team that had the most crystals, in each second. Who has won comes last.</summary>
    public int[] Leaders() => [.. m_Leaders.Append(Leader()).Select(static leader => leader.Team)];

    /// <summary>By how many crystals they were ahead of the second.</summary>
    public int[] Leads() => [.. m_Leaders.Append(Leader()).Select(static leader => leader.Ahead)];

    /// <summary>How it ended for the first player: his team's place, his crystals, how many he knocked out and how often he fell.</summary>
    public int[] FollowersResult() =>
        [1 + Ranking().Select(static avatar => avatar.Team).Distinct().ToList().IndexOf(m_First.Team), m_First.CrystalCount, m_First.Kill, m_FirstFell];

    /// <summary>Those that the match just played has left in the log.</summary>
    public string[] Errors() => m_Errors;

    /// <summary>What the bots did all the match long.</summary>
    public string[] Diary() => m_Diary.Lines;

    /// <summary>What each of them did, second by second.</summary>
    public string[] Story() => [.. m_Story.Lines];

    /// <summary>Mined, lost, collected and vanished.</summary>
    public int[] Crystals() => [m_Book.Mined, m_Book.Lost, m_Book.Collected, m_Book.Vanished];

    /// <summary>Crystals that do not add up.</summary>
    public string[] CrystalFaults() => [.. m_Book.Faults];

    /// <summary>The team that leads has as many points as any other: among equals, who was first.</summary>
    public bool HasWinner() => GlobalScoreManager.Instance is { CurrentLeadingTeam: > EPawBrawlTeam.None } scores && VoduzNetworker.Players.All(avatar => scores.GetTeamScore(avatar.Team) <= scores.LeaderScore);

    public void Dispose()
    {
        m_Game.TakeErrors();
        m_Game.Dispose();
    }

    public void Frames(int count) => m_Game.Frames(count);

    static (int Team, int Ahead) Leader()
    {
        var teams = VoduzNetworker.Players.Select(static avatar => avatar.Team).Distinct().Select(static team => (Team: (int)team, Score: GlobalScoreManager.Instance!.GetTeamScore(team))).OrderByDescending(static team => team.Score).ToArray();
        return (teams[0].Team, teams[0].Score - teams[1].Score);
    }

    /// <summary>Teams by their score, and in them the players by theirs.</summary>
    static List<VoduzNetworker> Ranking() =>
        [.. VoduzNetworker.Players.OrderByDescending(avatar => GlobalScoreManager.Instance!.GetTeamScore(avatar.Team)).ThenBy(avatar => avatar.Team).ThenByDescending(avatar => avatar.CrystalCount)];

    static PBPlayerSet Draw()
    {
        var species = Enum.GetValues<EBuddy>().Except([EBuddy.None, EBuddy.Count]).ToList();
        species.Randomize();
        return new()
        {
            Weapon = s_Weapons[Lehmer.Range(0, s_Weapons.Length)], Ultimate = (EUltimate)Lehmer.Range(0, (int)EUltimate.Count),
            Buddy1 = species[0], Buddy2 = species[1], Buddy3 = species[2],
        };
    }
}
