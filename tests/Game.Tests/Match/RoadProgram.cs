using System.Collections.Concurrent;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Programs;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Sparring;
using PawBrawl.Netplay;
using PawBrawl.Netplay.Sessions;

namespace PawBrawl.Game.Tests.Match;

/// <summary>A program that goes through a whole match, alone or with others.</summary>
public sealed class RoadProgram : IDisposable
{
    readonly TestGame m_Game = new(new GameOptions { Headless = true, ContentFolder = ProgramOptions.FindContent() });

    /// <param name="open">A simulated line; none for a match alone.</param>
    public void Start(int mode, int team, ConcurrentDictionary<string, string> sessions, Func<string, Action<string, byte[]>, Action<string, byte[]>>? open = null)
    {
        World.Scenes.Source = m_Game.Loop.Add(new Assets(World.Options.ContentFolder, new ContentTypes(typeof(World).Assembly, typeof(TQObject).Assembly)));
        m_Game.Loop.Add(new InputDevices());
        m_Game.Loop.Add(new UserInterface());
        RSD.SetRSDPath(SparringMatch.c_Sheets);
        Networking.Current.Directory = new LocalDirectory(sessions);
        if (open != null) Networking.Current.NewTransport = () => new SimulatedTransport(open, $"program {mode}");
        PBPlayFast.Prepare("LD02", team, bots: null, (EGameMode)mode);
        World.Scenes.Load("PBPlay");
    }

    public void Frame() => m_Game.Frames();
    public void Until(Func<bool> holds) => m_Game.Until(holds, 60);

    public string Stage() => PBPlayAppState.Instance?.StateMachine?.TopStateReference?.ToString() ?? "";
    public int TimeLeft() => NetworkTimer.Instance!.Time;
    public string Rules() => GameRules.Current?.Name ?? "";
    public bool IsOver() => PBPlayAppState.Instance is { IsGameOver: true };
    public void JumpTo(int secondsLeft) => NetworkTimer.JumpTimeForward(TimeLeft() - secondsLeft);
    public string Teams() => string.Join(' ', VoduzNetworker.Players.Select(p => p.Team).Order());
    public void KnockOut(int avatar) => VoduzNetworker.Players[avatar].ForceKill();
    public float Life(int avatar) => VoduzNetworker.Players[avatar].Life;
    public void Give(int avatar, int crystals) => VoduzNetworker.Players[avatar].AddCrystal(crystals, harvested: false, ignoreStats: false);
    public string Scores() => string.Join(' ', VoduzNetworker.Players.Select(GlobalScoreManager.Instance!.GetScore));

    public void Dispose() => m_Game.Dispose();
}
