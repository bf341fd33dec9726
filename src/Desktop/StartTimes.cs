using System.Diagnostics;
using PawBrawl.App.Flow;
using PawBrawl.Engine;
using PawBrawl.Services.Screens;

namespace PawBrawl.Desktop;

/// <summary>Writes into the log how long the program took to its first screen.</summary>
sealed class StartTimes : LoopSystem
{
    bool m_HasTold;

    protected override void EndFrame()
    {
        if (m_HasTold || !IsOnFirstScreen) return;
        m_HasTold = true;
        using var me = Process.GetCurrentProcess();
        Log.Info($"First screen {(DateTime.Now - me.StartTime).TotalSeconds:0.00} s after the start.");
    }

    /// <summary>A scene's state runs, and nothing covers it any more.</summary>
    static bool IsOnFirstScreen =>
        App.Flow.GameAppState.ActiveSubFsm?.TopState is App.Flow.PlayState && !LoadingScreen.IsShowing && !BlackFader.IsFading;
}
