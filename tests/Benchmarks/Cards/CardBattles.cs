using PawBrawl.App.Flow;
using PawBrawl.Data.Collection;
using PawBrawl.Engine;
using PawBrawl.Engine.Programs;
using PawBrawl.Framework.Extensions;
using PawBrawl.Framework.Logs;
using PawBrawl.Framework.Machines;
using PawBrawl.Framework.Maths;
using PawBrawl.Framework.Sheets;
using PawBrawl.Harness;
using PawBrawl.Match.Sparring;
using PawBrawl.Modes.CardBattle.Fighters;
using PawBrawl.Modes.CardBattle.Flow;
using PawBrawl.Modes.CardBattle.Teams;
using PawBrawl.Services.Packages;

namespace PawBrawl.Benchmarks.Cards;

/// <summary>Card battles that the computer plays against itself or the boss, one after the other on the same field.</summary>
public sealed class CardBattles : IDisposable
{
    const double c_Frame = 1.0 / 30;
    const float c_Late = 10;

    /// <summary>Frames in which somebody without life must have left the field.</summary>
    const int c_LongestFall = 10;

    readonly TestGame m_Game = new(new GameOptions { Headless = true, ContentFolder = ProgramOptions.FindContent(), DataFolder = Directory.CreateTempSubdirectory("cards").FullName });

    public CardBattles()
    {
        World.Clock.FixedStep = c_Frame;
        m_Game.AddContent();
        RSD.SetRSDPath(SparringMatch.c_Sheets);
        var packages = SparringMatch.LoadPackages(EBundle.Battle, EBundle.Bosses, EBundle.Skills, EBundle.Status);
        m_Game.Until(() => packages.IsCompleted);
        DataManager.InitFakeDatabase();
    }

    /// <summary>One battle to its end.</summary>
    /// <param name="pace">Seconds between two cards of the player; 0 for those of the computer.</param>
    /// <returns>Whether the player won, the seconds, the boss's life, the hearts of both sides, ultimates used, and both teams.</returns>
    public string Play(int mode, int seed, float pace)
    {
        Lehmer.Seed = seed;
        FSMState.WriteValue(EStateExchange.BattleMode, (EBattleMode)mode);
        FSMState.WriteValue(BattleManager.c_TeamID, DrawTeam());
        var field = AssetLoader.LoadAsset<SceneObject>(EBundle.Battle, "Rules")!.Copy();
        var manager = BattleManager.Instance;
        manager.PlaysItself = true;
        if (pace > 0) manager.Pace = (pace * 0.5f, pace * 1.5f);
        m_Game.Frames(1);
        var fsm = BattlePlayState.CreateBattle();
        fsm.Initialize();
        var battle = manager.BattleData!;
        var fallen = new Dictionary<string, int>();
        for (double time = 0; !battle.Ended; time += c_Frame)
        {
            if (time > battle.BattleStartTimer.TotalSeconds + c_Late) throw new TimeoutException($"Battle {seed} of kind {(EBattleMode)mode} does not end.");
            m_Game.Loop.Frame(c_Frame);
            fsm.Update();
            foreach (var (id, fighter) in battle.BattleArea.DeployedBuddies)
            {
                if (fighter.HP > 0) fallen.Remove(id);
                else if ((fallen[id] = fallen.GetValueOrDefault(id) + 1) == c_LongestFall) TQLog.Error($"Battle {seed} of kind {(EBattleMode)mode}: a {fighter.Buddy.Species} fights on without life.");
            }
        }
        var (own, other) = (battle.Teams[0], battle.Teams[1]);
        string result = FormattableString.Invariant($"{(battle.Winner == own ? 1 : 0)};{battle.ElapsedTime.TotalSeconds:0.0};{battle.RaidBoss?.HP ?? 0:0};{own.HP};{other.HP};{own.TotalUltimateUsed};{Species(own)};{Species(other)}");
        for (int i = 0; i < 5; i++) m_Game.Loop.Frame(c_Frame);
        fsm.Shutdown();
        // Who is left would stand in the way of the next battle.
        foreach (var fighter in World.Scenes.Roots().Where(static o => o.Get<BattleController>() != null).ToArray()) fighter.DestroyNow();
        field.DestroyNow();
        m_Game.Loop.Frame(c_Frame);
        return result;
    }

    /// <summary>Those that the battles so far have left in the log.</summary>
    public string[] Errors() => [.. m_Game.TakeErrors()];

    public void Dispose()
    {
        m_Game.TakeErrors();
        m_Game.Dispose();
    }

    static string Species(TeamBattleData team) => string.Join(',', team.Players.Values.SelectMany(static player => player.Deck.Buddies).Select(static buddy => buddy.Species));

    /// <summary>Four different buddies by lot.</summary>
    static string DrawTeam()
    {
        const string c_Team = "Drawn";
        DataManager.SetData(new TeamData { ID = c_Team, OwnerID = DataManager.MyPlayerID, DisplayName = c_Team });
        var buddies = DataManager.MyPlayerBuddies.OrderBy(static buddy => buddy.Species).ToList();
        buddies.Randomize();
        for (int i = 0; i < 4; i++) DataManager.SetData(new TeamBuddyLinkData { ID = c_Team + i, TeamID = c_Team, BuddyID = buddies[i].ID, BuddyOrder = i });
        return c_Team;
    }
}
