/*
 * Sets up a running game with input devices, a user interface and one canvas, so that tests can
 * act as the player's mouse and keyboard. Input helpers go through Do, which tells the devices
 * something and then runs a frame, so a test can look at the outcome as soon as the helper
 * returns. The two ears are components that turn interface events into short strings. A test
 * usually points their Say at Heard and reads the strings back with TakeHeard.
 */
using System.Numerics;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;
using PawBrawl.Harness;

namespace PawBrawl.Engine.Tests.Interface;

/// <summary>A canvas of 1280 x 720 with a mouse, and a record of what its objects hear.</summary>
public sealed class Screen : IDisposable
{
    public readonly TestGame Game = new();
    public readonly InputDevices Input;
    public readonly UserInterface Interface;
    public readonly Canvas Canvas;
    public readonly List<string> Heard = [];

    public Screen()
    {
        Input = Game.Loop.Add(new InputDevices());
        Interface = Game.Loop.Add(new UserInterface());
        Canvas = new SceneObject("Canvas").Add<Canvas>();
    }

    public void Dispose() => Game.Dispose();

    /// <summary>An image whose corner lies there, from the canvas's lower left.</summary>
    public SceneObject Box(string name, float x, float y, float width, float height, SceneObject? parent = null)
    {
        // Without a parent the box hangs directly on the canvas.
        var o = new SceneObject(name, parent ?? Canvas.Object);
        // Anchors and pivot are all zero, so the position is measured from the parent's lower left
        // corner to the box's own.
        var area = o.Add<Area>();
        (area.AnchorMin, area.AnchorMax, area.Pivot) = (Vector2.Zero, Vector2.Zero, Vector2.Zero);
        (area.SizeDelta, area.AnchoredPosition) = (new(width, height), new(x, y));
        o.Add<Image>();
        return o;
    }

    /// <summary>
    /// Adds T to the finished box and returns that component, not the object.
    /// </summary>
    public T Box<T>(string name, float x, float y, float width, float height) where T : Component, new() => Box(name, x, y, width, height).Add<T>();

    public void Move(float x, float y) => Do(() => Input.TellMouse(new(x, y)));
    public void Down() => Do(() => Input.Tell(EKey.Mouse0, true));
    public void Up() => Do(() => Input.Tell(EKey.Mouse0, false));

    public void Click(float x, float y)
    {
        // The pointer has to arrive first, since Down and Up carry no place; a click therefore
        // takes three frames.
        Move(x, y);
        Down();
        Up();
    }

    public void Press(EKey key)
    {
        Do(() => Input.Tell(key, true));
        Do(() => Input.Tell(key, false));
    }

    /// <summary>
    /// The frame comes after each single change. Down and up told within one frame would not be
    /// seen as two separate states.
    /// </summary>
    public void Do(Action tell)
    {
        tell();
        Game.Frames();
    }

    /// <summary>What was heard since the last call.</summary>
    public string[] TakeHeard()
    {
        // Copied before the list is cleared, so the caller's array stays as it is.
        var heard = Heard.ToArray();
        Heard.Clear();
        return heard;
    }
}

/// <summary>Hears presses.</summary>
public sealed class PressEar : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick, IDrop
{
    /// <summary>
    /// While this is null the component stays silent.
    /// </summary>
    public Action<string>? Say { get; set; }

    public void OnPointerEnter(PointerEvent e) => Say?.Invoke($"{Name} enter");
    public void OnPointerExit(PointerEvent e) => Say?.Invoke($"{Name} exit");
    public void OnPointerDown(PointerEvent e) => Say?.Invoke($"{Name} down");
    public void OnPointerUp(PointerEvent e) => Say?.Invoke($"{Name} up");
    public void OnPointerClick(PointerEvent e) => Say?.Invoke($"{Name} click");
    public void OnDrop(PointerEvent e) => Say?.Invoke($"{Name} drop {e.Dragged?.Name}");
}

/// <summary>Can be dragged.</summary>
public sealed class DragEar : Component, IDragBegin, IDrag, IDragEnd
{
    public Action<string>? Say { get; set; }

    public void OnDragBegin(PointerEvent e) => Say?.Invoke($"{Name} begin");
    /// <summary>
    /// Says nothing, so a record of a drag holds its begin and end but not each movement between
    /// them.
    /// </summary>
    public void OnDrag(PointerEvent e) { }
    public void OnDragEnd(PointerEvent e) => Say?.Invoke($"{Name} end");
}
