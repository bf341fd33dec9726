using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.PopUps;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Game.Tests.App;
using PawBrawl.Services.Screens;

namespace PawBrawl.Game.Tests.Modes;

/// <summary>The older way to sign in.</summary>
public sealed class OldEntryTests : IDisposable
{
    readonly ShellGame m_Shell = new();

    public void Dispose() => m_Shell.Dispose();

    [Fact]
    public void What_was_refused_is_not_tried_again_when_the_player_comes_back()
    {
        Open();
        Assert.False(IsRefused());
        foreach (string field in (string[])["EmailInputfield", "PasswordInputfield"]) Named<InputField>(field).Value = "wren@example.org";
        m_Shell.Press("LoginEmailButton");
        m_Shell.Game.Until(IsRefused);
        m_Shell.Press("Close");
        m_Shell.Press("Back");
        m_Shell.Game.Until(() => m_Shell.Fsm.TopStateReference is EAppState.MainMenu);
        m_Shell.Press("Back");
        m_Shell.Game.TakeErrors();
        Open();
        Assert.False(IsRefused());
    }

    [Fact]
    public void Words_beside_a_box_tick_it_too()
    {
        m_Shell.Fsm.SetState(EAppState.Register, FSM.EStack.Push);
        m_Shell.Game.Until(() => m_Shell.Fsm.TopStateReference is EAppState.Register && !BlackFader.IsFading);
        m_Shell.Game.Seconds(1);
        var (words, devices) = (Named<Text>("ToSAndPPLabel"), World.Loop.Get<InputDevices>());
        var at = words.Object.ToWorld(new(words.TextRect.X + 4, words.TextRect.Y + words.TextRect.Height - 8, 0));
        devices.TellMouse(new(at.X, at.Y));
        foreach (bool isDown in (bool[])[true, false])
        {
            devices.Tell(EKey.Mouse0, isDown);
            m_Shell.Game.Seconds(0.1);
        }
        Assert.True(Named<Toggle>("ToSAndPPToggle").IsOn);
    }

    void Open()
    {
        m_Shell.Fsm.SetState(EAppState.Login, FSM.EStack.Push);
        m_Shell.Game.Until(() => m_Shell.Fsm.TopStateReference is EAppState.Login && !LoadingScreen.IsShowing && !BlackFader.IsFading);
        m_Shell.Game.Seconds(1);
    }

    static bool IsRefused() => Main.Fsm!.TopState is ErrorPopUp;
    static T Named<T>(string name) where T : Component => World.Scenes.Roots().SelectMany(static root => root.GetAll<T>()).First(found => found.Name == name);
}
