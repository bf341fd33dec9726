/*
 * Plays the capture games with a simulated hand, and works out from the shares won how often a
 * whole capture succeeds. The constructor sets up a headless game with a floor and opens the
 * practice that Play uses for game after game. Play measures wins, flawless wins and time for one
 * kind and difficulty. Catch plays nothing: it draws lots by the shares passed to it and applies
 * the rules of the sheets.
 */
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Physics;
using PawBrawl.Engine.Programs;
using PawBrawl.Framework.Maths;
using PawBrawl.Framework.Sheets;
using PawBrawl.Harness;
using PawBrawl.Match.Sparring;
using PawBrawl.Modes.ActionWorld.Capture;
using PawBrawl.Modes.ActionWorld.Capture.Practice;
using PawBrawl.Modes.ActionWorld.Capture.States;

namespace PawBrawl.Benchmarks.Catching;

/// <summary>An average hand plays the small games by which creatures are caught.</summary>
public sealed class CaptureGames : IDisposable
{
    const double c_Patience = 60;

    readonly TestGame m_Game = new(new GameOptions { Headless = true, ContentFolder = ProgramOptions.FindContent(), DataFolder = Directory.CreateTempSubdirectory("catching").FullName });
    readonly CapturePractice m_Practice;

    /// <summary>
    /// The order counts: content and the path of the sheets come first, then the parts of the loop,
    /// and the practice is opened last. Its Result is read only once it is completed.
    /// </summary>
    public CaptureGames()
    {
        m_Game.AddContent();
        RSD.SetRSDPath(SparringMatch.c_Sheets);
        m_Game.Loop.Add(new Visuals());
        m_Game.Loop.Add(new InputDevices());
        m_Game.Loop.Add(new UserInterface { ScreenSize = new(1280, 720) });
        new SceneObject("Floor") { Position = new(0, -1, 0) }.Add<BoxCollider>(static floor => floor.Size = new(80, 2, 80));
        var open = CapturePractice.Open();
        m_Game.Until(() => open.IsCompleted);
        m_Practice = open.Result!;
        m_Game.Frames(3);
    }

    /// <returns>How many were won, how many of them flawlessly, and the seconds of all.</returns>
    public double[] Play(int game, int difficulty, int count, int seed)
    {
        // Seeded once a call and not once a game, so the random numbers run on from one game to
        // the next.
        Lehmer.Seed = seed;
        double[] result = new double[3];
        var hand = new SceneObject("Hand").Add<PracticeHand>(hand => hand.Seed = seed);
        for (int i = 0; i < count; i++)
        {
            var capture = m_Practice.Play((ECaptureQTE)game, (EDifficultyQTE)difficulty);
            m_Game.Frames(2);
            capture.StateMachine.ChangeState(ECaptureState.QTE);
            // The change of state does not yet give a game, so frames run until the state on top
            // has one.
            m_Game.Until(() => capture.StateMachine.TopState is CaptureStateQTE { Game: not null });
            var played = ((CaptureStateQTE)capture.StateMachine.TopState!).Game!;
            // Only a success is counted here; a lost game shows up in the seconds alone.
            played.OnSuccess += perfect => (result[0], result[1]) = (result[0] + 1, result[1] + (perfect ? 1 : 0));
            double began = World.Clock.RealTime;
            m_Game.Until(() => played.IsOver, c_Patience);
            // Taken as soon as the game is over, so the wait for it to go away does not count as
            // playing time.
            result[2] += World.Clock.RealTime - began;
            // The local is never set to null, so this relies on the type's own comparison with
            // null.
            m_Game.Until(() => played == null, c_Patience);
            // Kept before StopCapture because it still has to be destroyed afterwards.
            var buddy = capture.Buddy;
            capture.StopCapture();
            buddy.Destroy();
            m_Game.Frames(3);
        }
        hand.Object.Destroy();
        return result;
    }

    /// <summary>The share of captures that succeed, by the sheets' rules.</summary>
    /// <param name="won">By game and difficulty, 0 to 1; the next one of all, not of those won.</param>
    public double Catch(int net, int age, double[] won, double[] perfect)
    {
        const int captures = 20000;
        var (row, rules, random) = (CaptureNetRSD.GetNetInfo((ENetType)net)!, SettingsRSD.Instance, new Random(1));
        var difficulty = row.GetBuddyDifficulty(age);
        if (difficulty == EDifficultyQTE.Impossible) return 0;
        int caught = 0;
        for (int i = 0; i < captures; i++)
        {
            double strength = rules.CapturePointLifeMultiplier * age;
            // A game won takes from the strength, a game lost takes one try. The capture succeeds
            // if the strength is used up before the tries are.
            for (int tries = CaptureTryCountRSD.GetTryCount(0) + row.TryCount; strength > 0 && tries > 0;)
            {
                // Each game is equally likely. The index is game times number of difficulties plus
                // difficulty, the layout in which CapturesBenchmark fills the arrays.
                int at = random.Next((int)ECaptureQTE.Count) * (int)EDifficultyQTE.Count + (int)difficulty;
                double drawn = random.NextDouble();
                // One draw decides both questions, which is why perfect must be a share of all
                // games. With 0.6 won and 0.2 flawless, a draw below 0.2 is flawless, one from 0.2
                // up to 0.6 a plain win, and the rest cost a try.
                if (drawn >= won[at]) tries--;
                else strength -= (drawn < perfect[at] ? rules.CapturePerfectMultiplier : rules.CaptureDefaultMultiplier) * row.Abilty;
            }
            if (strength <= 0) caught++;
        }
        return (double)caught / captures;
    }

    public string[] Errors() => [.. m_Game.TakeErrors()];

    public void Dispose()
    {
        m_Game.TakeErrors();
        m_Game.Dispose();
    }
}
