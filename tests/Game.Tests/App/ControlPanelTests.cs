using System.Numerics;
using PawBrawl.App.Flow;
using PawBrawl.App.Panels;
using PawBrawl.App.Scenes;
using PawBrawl.App.Screens;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Controls;

namespace PawBrawl.Game.Tests.App;

public sealed class ControlPanelTests : IDisposable
{
    sealed class Menu(object reference) : ProjectAppState(reference);

    readonly ShellGame m_Shell = new();
    public void Dispose() => m_Shell.Dispose();

    static SceneObject Canvas => GameManager.Instance!.GameUI!;

    [Fact]
    public void The_bar_closes_all_menus_before_it_opens_another()
    {
        var fsm = m_Shell.Fsm;
        if (!fsm.IsStateRegistered(EAppState.PartyMenu)) fsm.RegisterState(new Menu(EAppState.PartyMenu));
        foreach (object reference in new object[] { EGameScene.Overworld, "First", "Second" })
        {
            fsm.SetVolatileState(new Menu(reference));
            m_Shell.Game.Until(() => Equals(fsm.TopStateReference, reference));
        }
        var bar = new SceneObject("Bar", Canvas);
        var party = new SceneObject("PartyToggle", bar).Add<Toggle>();
        var home = new SceneObject("HomeToggle", bar).Add<Toggle>();
        bar.Add<MainControlPanel>();
        m_Shell.Game.Seconds(0.5);

        party.IsOn = true;
        m_Shell.Game.Until(() => Equals(fsm.TopStateReference, EAppState.PartyMenu));
        Assert.Equal([EAppState.PartyMenu, EGameScene.Overworld], fsm.GetStates().Take(2).Select(s => s.Reference));
        m_Shell.Game.Seconds(0.5);
        party.IsOn = false;
        party.IsOn = true;
        m_Shell.Game.Seconds(1);
        Assert.Equal(EAppState.PartyMenu, fsm.TopStateReference);
        home.IsOn = true;
        m_Shell.Game.Until(() => Equals(fsm.TopStateReference, EGameScene.Overworld));
    }

    [Fact]
    public void A_touch_area_follows_one_press_from_beginning_to_end()
    {
        var devices = World.Loop.Get<InputDevices>();
        var pad = new SceneObject("Pad", Canvas);
        var area = pad.Add<Area>();
        area.SizeDelta = new Vector2(200, 200);
        pad.Add<Image>();
        var heard = new List<string>();
        var touch = pad.Add<TouchInputUI>();
        (touch.OnTouchStart, touch.OnTouchMove, touch.OnTouchEnd) = (() => heard.Add("start"), () => heard.Add("move"), () => heard.Add("end"));
        m_Shell.Game.Seconds(0.5);
        devices.TellMouse(World.Loop.Get<UserInterface>().ScreenSize / 2);
        m_Shell.Game.Frames(2);
        Press(true);
        Press(false);
        Assert.Equal(["start", "move", "end"], heard.Distinct());
        touch.SetActiveInput(false);
        heard.Clear();
        Press(true);
        Press(false);
        Assert.Empty(heard);

        void Press(bool isDown)
        {
            devices.Tell(EKey.Mouse0, isDown);
            m_Shell.Game.Frames(3);
        }
    }

    [Fact]
    public void Interface_of_an_object_follows_it_and_goes_with_it()
    {
        var thing = new SceneObject("Thing");
        var holder = new SceneObject("Holder", thing);
        holder.Add<Canvas>();
        var ui = new SceneObject("UI", holder);
        var area = ui.Add<Area>();
        holder.Add<AttachedUI>();
        m_Shell.Game.Frames(2);
        Assert.True(ui.Parent != holder && holder.Get<Canvas>() == null);
        var before = area.AnchoredPosition;
        thing.Position += Vector3.UnitY;
        m_Shell.Game.Frames(2);
        Assert.True(area.AnchoredPosition.Y > before.Y);
        thing.Destroy();
        m_Shell.Game.Frames(2);
        Assert.True(ui.IsDestroyed);
    }
}
