using System.Diagnostics;
using PawBrawl.Engine;
using PawBrawl.Engine.Interface;
using PawBrawl.Framework;
using PawBrawl.Services.Screens;

namespace PawBrawl.Desktop;

/// <summary>Writes into the log how long the program took to its first picture and to its first screen.</summary>
sealed class StartTimes : LoopSystem
{
    int m_Told;

    protected override void EndFrame()
    {
        if (m_Told == 0 && UserInterface.Current!.Canvases.Count > 0) Tell("First picture");
        else if (m_Told == 1 && IsOnFirstScreen) Tell("First screen");
    }

    /// <summary>A scene's state runs, and nothing covers it any more.</summary>
    static bool IsOnFirstScreen =>
        App.Flow.GameAppState.ActiveSubFsm?.TopState is App.Flow.PlayState && !LoadingScreen.IsShowing && !BlackFader.IsFading;

    void Tell(string what)
    {
        m_Told++;
        using var me = Process.GetCurrentProcess();
        Log.Info($"{what} after {(DateTime.Now - me.StartTime).TotalSeconds:0.00} s");
    }
}
