using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Engine;
using PawBrawl.Engine.Programs;
using PawBrawl.Framework.Maths;
using PawBrawl.Framework.Sheets;
using PawBrawl.Harness;
using PawBrawl.Match.Bots;
using PawBrawl.Match.Fighters.Abilities;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Sparring;
using PawBrawl.Match.Summoning;
using PawBrawl.Match.Units;
using PawBrawl.Netplay;

namespace PawBrawl.Benchmarks.Bots;

/// <summary>A bot against an average player, with the same weapon and buddies, until one lies on the ground.</summary>
public sealed class Duel : IDisposable
{
    const float c_Longest = 90, c_HealsAfter = 5;
    const int c_HealPerSecond = 10;

    readonly TestGame m_Game = new(new GameOptions { Headless = true, ContentFolder = ProgramOptions.FindContent() });
    SparringMatch m_Match = null!;

    public void Start(int seed)
    {
        m_Game.AddContent();
        RSD.SetRSDPath(SparringMatch.c_Sheets);
        Lehmer.Seed = seed;
        World.Scenes.Load("LD02");
        m_Game.Frames(3);
        var start = SparringMatch.Start(new StartArguments(EGameMode.Single, "duel"));
        m_Game.Until(() => start.IsCompleted);
        m_Match = start.Result!;
    }

    /// <summary>1 when the bot wins, 0 when the player does, -1 when nobody falls.</summary>
    public int Fight(float difficulty, string weapon)
    {
        var player = Add(EPawBrawlTeam.Red, new(-6, 0, 5), weapon);
        var avatar = Add(EPawBrawlTeam.Blue, new(6, 0, 5), weapon);
        var bot = avatar.VoduzManager.ComponentContainer.AddTQComponent<VoduzBotApp>();
        bot.SetupVoduzBotApp(avatar);
        bot.BotBlackboard.BotDifficulty = difficulty;
        var script = new ScriptedPlayer(player, avatar);
        double start = World.Clock.SinceSceneLoad, time = 0;
        for (; !player.Killed && !avatar.Killed && time < c_Longest; time = World.Clock.SinceSceneLoad - start)
        {
            script.Act(time);
            m_Game.Frames();
        }
        int winner = player.Killed ? 1 : avatar.Killed ? 0 : -1;
        player.Despawn();
        avatar.Despawn();
        m_Game.Seconds(0.5);
        m_Game.TakeErrors();
        return winner;
    }

    public void Dispose() => m_Game.Dispose();

    VoduzNetworker Add(EPawBrawlTeam team, Vector3 position, string weapon)
    {
        var avatar = m_Match.AddPartner(team, position, weapon);
        m_Game.Until(() => avatar.IsLateSpawned);
        avatar.Get<SparringPartner>()!.DestroyNow();
        avatar.Ultimate = nameof(EUltimate.CounterStrike);
        avatar.HealWhenNotHit(c_HealsAfter, c_HealPerSecond);
        avatar.SetBuddyTeams(new() { [EUnitType.Buddy1] = new BuddySlot("Ridev"), [EUnitType.Buddy2] = new BuddySlot("Vuzizo"), [EUnitType.Buddy3] = new BuddySlot("Reduruza") });
        return avatar;
    }
}
