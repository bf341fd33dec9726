using System.Diagnostics;
using PawBrawl.App.Flow;
using PawBrawl.Engine;
using PawBrawl.Engine.Input;
using PawBrawl.Menus.Lobby;
using PawBrawl.Services.Screens;

namespace PawBrawl.Desktop;

/// <summary>Writes into the log how long the player waited for the first screen that wants something of him, and from his last press there to the lobby, where new players first make an avatar.</summary>
sealed class StartTimes : LoopSystem
{
    bool m_HasTold, m_IsInLobby;
    long m_LastPress;

    static object? Screen => PBMainLobbyPlayAppState.Instance?.StateMachine?.TopStateReference;

    protected override void EndFrame()
    {
        if (m_IsInLobby) return;
        if (World.Get<InputDevices>().AnyKey) m_LastPress = Stopwatch.GetTimestamp();
        if (Screen is not (EPBAppState.TermsOfService or EPBAppState.TitleMenu or EPBAppState.AvatarCreationMenu or EPBAppState.MainMenuLobby) || LoadingScreen.IsShowing || BlackFader.IsFading) return;
        if (!m_HasTold)
        {
            m_HasTold = true;
            using var me = Process.GetCurrentProcess();
            Log.Info($"First screen {(DateTime.Now - me.StartTime).TotalSeconds:0.00} s after the start.");
        }
        if (Screen is not (EPBAppState.AvatarCreationMenu or EPBAppState.MainMenuLobby)) return;
        m_IsInLobby = true;
        if (m_LastPress > 0) Log.Info($"In the lobby {Stopwatch.GetElapsedTime(m_LastPress).TotalSeconds:0.00} s after the last press.");
    }
}
