using Newtonsoft.Json.Linq;
using PawBrawl.Data.Creatures;
using PawBrawl.Engine;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Programs;
using PawBrawl.Framework.Maths;
using PawBrawl.Framework.Sheets;
using PawBrawl.Harness;
using PawBrawl.Match.Bots;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Sparring;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;
using PawBrawl.Netplay.Sessions;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Services.Packages;

namespace PawBrawl.Benchmarks.Bots;

/// <summary>A newcomer's first match, with the rules and rivals that he meets, but nobody who talks to him; or the one after it, alone against three.</summary>
public sealed class FirstMatch : IDisposable
{
    const int c_Rivals = 3, c_FramesALook = 15;

    readonly TestGame m_Game = new(new GameOptions { Headless = true, ContentFolder = ProgramOptions.FindContent(), DataFolder = Directory.CreateTempSubdirectory("match").FullName });

    /// <summary>To its end: the player's place, his crystals and those of the best rival, how often he fell and how often he made others fall, and the tenths of a second that a rival stood at most.</summary>
    public int[] Play(int seed, bool isFirst)
    {
        m_Game.AddContent();
        m_Game.Loop.Add(new InputDevices());
        m_Game.Loop.Add(new UserInterface());
        RSD.SetRSDPath(SparringMatch.c_Sheets);
        GameRules.ServerTable = ReadRules(isFirst);
        Networking.Current.Directory = new LocalDirectory([]);
        var packages = SparringMatch.LoadPackages(EBundle.UI);
        m_Game.Until(() => packages.IsCompleted);
        Lehmer.Seed = seed;
        PBPlayFast.Prepare(nameof(EPawBrawlMap.LD02), 1, c_Rivals, EGameMode.Single);
        World.Scenes.Load("PBPlay");
        m_Game.Until(() => NetworkPlayerStatus.GetAllNetworkPlayerStatus().Length == c_Rivals + 1, 60);
        foreach (var seat in NetworkPlayerStatus.GetAllNetworkPlayerStatus()) (seat.Weapon, seat.Ultimate) = ("Hammer", nameof(EUltimate.Aegis));
        m_Game.Until(() => PBPlayAppState.Instance is { IsGameStarted: true } && VoduzBotBaseApp.Instances.Count == c_Rivals, 60);
        var avatar = VoduzNetworker.MainPlayer;
        foreach (var bot in VoduzBotBaseApp.Instances)
        {
            bot.BotBlackboard.BotDifficulty = isFirst ? BotBalancingHelper.c_FirstMatchDifficulty : BotDifficultyHelper.ComputeDifficultyForNewcomer(1);
            // They call no buddies.
            if (isFirst) bot.BotBlackboard.SpawnBuddiesCoolDown = float.MaxValue;
        }
        avatar.ControllerPilot = EPBControllerPilot.InputBot;
        var player = new Beginner(avatar);
        int fallen = 0, frames = 0;
        double stood = 0;
        var watch = new IdleWatch();
        avatar.OnKilled += () => fallen++;
        while (PBPlayAppState.Instance is { IsGameOver: false })
        {
            player.Act(World.Clock.SinceSceneLoad);
            m_Game.Frames();
            if (++frames % c_FramesALook == 0 && PBPlayAppState.Instance is { IsGameOver: false }) stood = Math.Max(stood, watch.Look(0.25));
        }
        var rivals = VoduzNetworker.Players.Where(other => other != avatar).ToList();
        return [1 + rivals.Count(other => other.CrystalCount >= avatar.CrystalCount), avatar.CrystalCount, rivals.Max(other => other.CrystalCount), fallen, avatar.Kill, (int)(10 * stood)];
    }

    /// <summary>Those that the match has left in the log.</summary>
    public string[] Errors() => [.. m_Game.TakeErrors()];

    /// <summary>Those of a first match, for everybody.</summary>
    static JArray ReadRules(bool isFirst)
    {
        var table = (JArray)JObject.Parse(File.ReadAllText(Path.Combine(World.Options.ContentFolder, "Services", "titledata.json")))["GameRulesTab"]!;
        if (!isFirst) return table;
        var target = table.Select(static rules => rules["TargetMode"]!).Single(static target => (bool)target["IsFTUEVsBot"]!);
        target["IsFTUEVsBot"] = false;
        return [target.Parent!.Parent!];
    }

    public void Dispose()
    {
        m_Game.TakeErrors();
        m_Game.Dispose();
    }
}
