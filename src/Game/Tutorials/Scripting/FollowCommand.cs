using System.Collections;
using System.Numerics;
using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Scripting;
using PawBrawl.Match.Bots;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;
using PawBrawl.Menus.Lobby;
using PawBrawl.Services.Screens;
using PawBrawl.Tutorials.Hand;
using PawBrawl.Tutorials.Level;
using PawBrawl.UI.Events;
using PawBrawl.UI.Layout;

namespace PawBrawl.Tutorials.Scripting;

/// <summary>
/// Somebody who has never played does what he is told, from wherever he is until that part is behind him: taps on words, presses what a hand lies
/// on, learns in the training arena. Bots play his matches. Wrongly: each time he is told something new he presses everything else first.
/// </summary>
sealed class FollowCommand : ScriptCommand
{
    /// <summary>Seconds for one part, and between two deeds.</summary>
    const double c_Patience = 400, c_Looks = 0.5;

    static readonly (string Name, Func<bool> IsDone)[] s_Parts =
    [
        ("Avatar", static () => PBFTUEManager.PlayerProgression is { AvatarCreated: true }), ("Level", static () => PBFTUEManager.PlayerProgression is { FTUELevelDone: true }),
        ("FirstMatch", static () => PBFTUEManager.CurrentBotGame > 0), ("Adventure", static () => PBFTUEManager.CurrentStepUI > 0), ("Loadout", static () => PBFTUEManager.CurrentStepUI > 1),
        ("SecondMatch", static () => PBFTUEManager.AllGameBotDone), ("End", static () => PBFTUEManager.IsFTUECompleted),
    ];

    /// <summary>Nothing points at these, since there is nothing else to do.</summary>
    static readonly string[] s_Ways = ["AgreeButton", "GuestLoginButton", "NextButton", "ReadyButton", "HomeButton"];
    /// <summary>He wants to play as a guest, and else goes on with what he does.</summary>
    static readonly string[] s_Yes = ["Validate"], s_No = ["NextRewardButton", "Close", "Cancel", "Validate"];
    static readonly EKey[] s_Keys = [EKey.Escape, EKey.Return, EKey.Space, EKey.Tab, EKey.DownArrow, EKey.LeftArrow, EKey.Q, EKey.Alpha1, EKey.JoystickButton0 + (int)EPadButton.East];

    /// <summary>What he is about, and the parts of it.</summary>
    readonly Stack<IEnumerator> m_Deeds = [];

    readonly HashSet<string> m_Told = [];

    Pupil m_Pupil = new();
    bool m_IsWrong;
    int m_Part, m_Until;
    double m_Since;

    public override string Usage => $"follow {string.Join('|', s_Parts.Select(static part => part.Name))} [wrongly]";

    string WhatHeIsTold => $"{m_Part} {Lobby} {PBPlayAppState.Instance?.StateMachine?.TopStateReference} {World.Find("Instruction(Clone)")?.Find("Text")?.Get<Text>()?.Value} {World.Scenes.Get<TutorialInput>() != null}";
    static InputDevices Devices => World.Get<InputDevices>();
    static Vector2 Screen => UserInterface.Current!.ScreenSize;

    public override void Begin(string[] args)
    {
        m_Until = Array.FindIndex(s_Parts, part => part.Name == args[0]);
        if (m_Until < 0) throw new ArgumentException(Usage);
        m_IsWrong = args.Length > 1;
        m_Pupil = m_IsWrong ? new FoolishPupil() : new Pupil();
        (m_Part, m_Since) = (-1, World.Clock.Time);
        m_Deeds.Clear();
        m_Told.Clear();
    }

    public override bool IsDone()
    {
        int part = Array.FindIndex(s_Parts, static part => !part.IsDone());
        if (part != m_Part && PBFTUEManager.PlayerProgression != null)
        {
            if (m_Part >= 0) TQLog.Info($"{s_Parts[m_Part].Name} was done in {World.Clock.Time - m_Since:0} s.");
            (m_Part, m_Since) = (part, World.Clock.Time);
        }
        if (World.Clock.Time - m_Since > c_Patience) throw new TimeoutException($"The player does not get through {s_Parts[part].Name}: he is at {Lobby ?? PBPlayAppState.Instance?.StateMachine?.TopStateReference ?? GameManager.Instance.Live()?.GameScene}.");
        if (part < 0 || part > m_Until)
        {
            Devices.Tell(EKey.Mouse0, false);
            return true;
        }
        if (IsBusy()) return false;
        if (PBLevelFTUEManager.Instance.Live() is { } level)
        {
            if (level.Step is { } step) m_Pupil.Learn(level, step);
        }
        else if (!RegisterUI.IsLockedUIEvents && !BlackFader.IsFading && !LoadingScreen.IsShowing) m_Deeds.Push(m_IsWrong && m_Told.Add(WhatHeIsTold) ? PressEverything() : DoAsTold());
        return false;
    }

    bool IsBusy()
    {
        while (m_Deeds.TryPeek(out var deed))
        {
            if (!deed.MoveNext()) m_Deeds.Pop();
            else if (deed.Current is IEnumerator part) m_Deeds.Push(part);
            else return true;
        }
        return false;
    }

    static IEnumerator DoAsTold()
    {
        if (Main.TopState is not GameAppState) Buttons(EPBAppState.TitleMenu.Equals(Lobby) ? s_Yes : s_No).FirstOrDefault().Live()?.Click();
        else if (Buttons("DisableInputWords").Any()) yield return Press(Screen / 2);
        else if (World.Scenes.Get<TutorialInput>() is { } hand) yield return Press(CanvasUtility.WorldToScreenPoint(hand.Object.Position) is var at ? new Vector2(at.X, at.Y) : default);
        else if (PBPlayAppState.Instance?.StateMachine?.TopStateReference is EPBPlaySubState.Battlefield)
        {
            // On a server of its own nobody plays for him, and he looks on.
            if (VoduzNetworker.IsMainPlayerSet && VoduzNetworker.MainPlayer is { HasStateAuthority: true, ControllerPilot: EPBControllerPilot.InputPlayer } avatar) avatar.ReplaceAsBot();
        }
        else if (Buttons(s_Ways).FirstOrDefault() is { } way) way.Click();
        // Wherever he has got to, or was told to look around, he goes back to the lobby.
        else if (Lobby is not (null or EPBAppState.MainMenuLobby) || IsAstray) yield return Push(EKey.Escape);
        for (double until = World.Clock.Time + c_Looks; World.Clock.Time < until;) yield return null;
    }

    /// <summary>Pressing everything has led him into another scene, where nobody has anything to tell him.</summary>
    static bool IsAstray => GameManager.Instance.Live()?.GameScene is { } scene && (scene == EGameScene.PBVivuvevIvovaruva ? !PBFTUEManager.FTUEVivuvevIvovaruvasEnabled : scene is EGameScene.ActionWorld or EGameScene.Overworld);

    static object? Lobby => PBMainLobbyPlayAppState.Instance?.StateMachine?.TopStateReference;

    /// <summary>All over the screen but on the way out of the lessons, and keys and the pad besides.</summary>
    static IEnumerator PressEverything()
    {
        foreach (var key in s_Keys) yield return Push(key);
        for (int i = 0; i < 15; i++) yield return Press(Screen * new Vector2((i % 5 + 0.3f) / 5, (i / 5 + 0.4f) / 3));
    }

    static IEnumerator Press(Vector2 point)
    {
        Devices.TellMouse(point);
        yield return null;
        yield return Push(EKey.Mouse0);
    }

    static IEnumerator Push(EKey key)
    {
        Devices.Tell(key, true);
        for (int i = 0; i < 3; i++) yield return null;
        Devices.Tell(key, false);
        for (int i = 0; i < 3; i++) yield return null;
    }

    static IEnumerable<Button> Buttons(params string[] names) =>
        World.Scenes.Roots().SelectMany(static root => root.GetAll<Button>()).Where(button => names.Contains(button.Name) && button.IsInteractable).OrderBy(button => Array.IndexOf(names, button.Name));
}
