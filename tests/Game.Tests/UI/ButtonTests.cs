/*
 * Drives real buttons with a simulated mouse and counts the clicks that come out. The constructor
 * puts a wide sheet on a canvas at x 0 to 700, and each test lays a button with Box and pulls the
 * mouse along y 100 with Drag. Every input goes through Do, which runs frames before the next one
 * is told. xUnit builds a new instance for each test, so m_Clicks starts at zero.
 */
using System.Numerics;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;
using PawBrawl.UI.Buttons;

namespace PawBrawl.Game.Tests.UI;

/// <summary>The game's own buttons under a mouse.</summary>
public sealed class ButtonTests : IDisposable
{
    /// <summary>
    /// Its empty handler is enough to make the sheet a taker of drags, which a button lying on it
    /// has to live with.
    /// </summary>
    sealed class Sheet : Component, IDrag
    {
        public void OnDrag(PointerEvent e) { }
    }

    readonly TestGame m_Game = new();
    readonly InputDevices m_Input;
    readonly SceneObject m_Sheet;
    int m_Clicks;

    public ButtonTests()
    {
        m_Input = m_Game.Loop.Add(new InputDevices());
        m_Game.Loop.Add(new UserInterface());
        m_Sheet = Box("Sheet", new SceneObject("Canvas").Add<Canvas>().Object, 0, 700);
        m_Sheet.Add<Sheet>();
    }

    public void Dispose() => m_Game.Dispose();

    [Fact]
    public void A_pointer_put_down_elsewhere_presses_the_button_it_is_let_go_over()
    {
        // Lies beside the sheet, at x 800 to 1000. The drags end at 900, 920 and 1100, so only the
        // third is let go outside and adds no click.
        Box("Over", m_Sheet.Parent!, 800, 200).Add<OverButton>().Clicked += () => m_Clicks++;
        Drag(1100, 900);
        Assert.Equal(1, m_Clicks);
        Drag(900, 920);
        Assert.Equal(2, m_Clicks);
        Drag(900, 1100);
        Assert.Equal(2, m_Clicks);
    }

    [Fact]
    public void A_press_that_wanders_inside_a_button_is_still_one_click()
    {
        // Covers x 100 to 400, so the path 150, 250, 350 stays inside it while the button is held.
        var o = Box("Holding", m_Sheet, 100, 300);
        o.Add<Button>().Clicked += () => m_Clicks++;
        o.Add<TQHoldingButton>();
        Drag(150, 350);
        Assert.Equal(1, m_Clicks);
        Drag(150, 150);
        Assert.Equal(2, m_Clicks);
    }

    void Drag(float from, float to)
    {
        Do(() => m_Input.TellMouse(new(from, 100)));
        Do(() => m_Input.Tell(EKey.Mouse0, true));
        // The stop halfway makes the pointer travel in two steps while it is held, not jump to its
        // end.
        Do(() => m_Input.TellMouse(new((from + to) / 2, 100)));
        Do(() => m_Input.TellMouse(new(to, 100)));
        Do(() => m_Input.Tell(EKey.Mouse0, false));
    }

    void Do(Action tell)
    {
        tell();
        m_Game.Frames();
    }

    static SceneObject Box(string name, SceneObject parent, float x, float width)
    {
        var o = new SceneObject(name, parent);
        var area = o.Add<Area>();
        (area.AnchorMin, area.AnchorMax, area.Pivot) = (Vector2.Zero, Vector2.Zero, Vector2.Zero);
        (area.SizeDelta, area.AnchoredPosition) = (new(width, 300), new(x, 0));
        o.Add<Image>();
        return o;
    }
}
