using System.Numerics;

namespace PawBrawl.Engine.Input;

/// <summary>Real devices of the machine. Asked at the start of each frame for what has changed.</summary>
public interface IInputSource
{
    void Feed(InputDevices devices);

    /// <summary>What the player reads on a key from A to Z, which are counted by their place on an English keyboard; null if this does not know.</summary>
    string? LetterOn(EKey key) => null;
}

/// <summary>
/// What is held down, where the mouse and fingers are and what was typed, the same for a whole frame. Devices, scripts
/// and tests feed it alike; what they tell counts from the next frame on. Places are pixels from the lower left corner.
/// </summary>
public sealed class InputDevices : LoopSystem
{
    public const int c_MostFingers = 20;
    const int c_Keys = 256;
    const double c_TapTime = 0.3;
    const float c_TapReach = 20;

    readonly Signal[] m_Keys = new Signal[c_Keys];
    readonly Contact[] m_Contacts = new Contact[c_MostFingers];
    readonly List<Finger> m_Fingers = [];
    readonly List<char> m_Typing = [];
    readonly List<EKey> m_Repeats = [];
    readonly float[] m_NextAxes = new float[4];
    readonly float[] m_Axes = new float[4];
    Vector2 m_NextMouse;
    float m_NextWheel;

    /// <summary>A key or button as told since the last frame, and as it stands in this one.</summary>
    struct Signal
    {
        public bool Told, ToldDown, ToldUp, Held, Down, Up;
    }

    struct Contact
    {
        public bool IsDown, ToldDown, ToldUp, WasDown;
        public Vector2 Told, Last;
        public double EndedAt;
        public int Taps;
    }

    public List<IInputSource> Sources { get; } = [];

    public Vector2 Mouse { get; private set; }
    public Vector2 MouseDelta { get; private set; }

    /// <summary>Notches turned in this frame, away from the player above 0.</summary>
    public float Wheel { get; private set; }

    /// <summary>Fingers on the screen, and those lifted in this frame.</summary>
    public IReadOnlyList<Finger> Fingers => m_Fingers;

    /// <summary>The left mouse button counts as finger 0, for games made for fingers.</summary>
    public bool MouseIsFinger { get; set; } = true;

    /// <summary>Letters typed in this frame.</summary>
    public ReadOnlySpan<char> Typed => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(m_Typed);
    readonly List<char> m_Typed = [];

    /// <summary>A text field listens: the keyboard is silent for the game, pads and the mouse are not.</summary>
    public bool IsTyping { get; set; }

    /// <summary>A pad is plugged in.</summary>
    public bool HasPad { get; set; }

    public bool AnyKey { get; private set; }

    /// <summary>One went down in this frame: whoever still holds another has pressed nothing.</summary>
    public bool AnyKeyDown { get; private set; }

    /// <summary>The left stick, or the arrow keys and WASD; x right, y up, no longer than 1.</summary>
    public Vector2 LeftStick => Shorten(new Vector2(m_Axes[0], m_Axes[1]) + new Vector2(Pair(EKey.D, EKey.RightArrow, EKey.A, EKey.LeftArrow), Pair(EKey.W, EKey.UpArrow, EKey.S, EKey.DownArrow)));

    public Vector2 RightStick => Shorten(new(m_Axes[2], m_Axes[3]));

    /// <summary>Only what the pad's stick says.</summary>
    public Vector2 PadStick => Shorten(new(m_Axes[0], m_Axes[1]));

    public bool IsHeld(EKey key) => !IsSilent(key) && m_Keys[(int)key].Held;
    public bool WentDown(EKey key) => !IsSilent(key) && m_Keys[(int)key].Down;
    public bool WentUp(EKey key) => !IsSilent(key) && m_Keys[(int)key].Up;

    /// <summary>By name: "Horizontal" and "Vertical" from -1 to 1, "Mouse ScrollWheel"; 0 for any other.</summary>
    public float Axis(string name) => name switch
    {
        "Horizontal" => LeftStick.X,
        "Vertical" => LeftStick.Y,
        "Mouse ScrollWheel" => Wheel,
        _ => 0,
    };

    /// <summary>What the player reads on one of the keys from A to Z.</summary>
    public string LetterOn(EKey key) => Sources.Select(source => source.LetterOn(key)).FirstOrDefault(static letter => letter != null) ?? key.ToString();

    public void Tell(EKey key, bool isDown)
    {
        ref var k = ref m_Keys[(int)key];
        if (k.Told == isDown) return;
        k.Told = isDown;
        if (isDown) k.ToldDown = true; else k.ToldUp = true;
    }

    public void TellMouse(Vector2 position) => m_NextMouse = position;
    public void TellWheel(float notches) => m_NextWheel += notches;
    public void TellTyped(char letter) => m_Typing.Add(letter);

    /// <summary>A held key acts again, as the machine's settings have it.</summary>
    public void TellRepeat(EKey key) => m_Repeats.Add(key);

    /// <summary>Left and right stick of the pad, each part from -1 to 1.</summary>
    public void TellSticks(Vector2 left, Vector2 right) => (m_NextAxes[0], m_NextAxes[1], m_NextAxes[2], m_NextAxes[3]) = (left.X, left.Y, right.X, right.Y);

    /// <summary>Fingers beyond the twentieth are not felt.</summary>
    public void TellFinger(int id, Vector2 position, bool isDown)
    {
        if (id is < 0 or >= c_MostFingers) return;
        ref var c = ref m_Contacts[id];
        c.Told = position;
        if (c.IsDown == isDown) return;
        c.IsDown = isDown;
        if (isDown) c.ToldDown = true; else c.ToldUp = true;
    }

    /// <summary>For the interface itself, which hears keys also while a field listens.</summary>
    internal bool Acts(EKey key) => m_Keys[(int)key].Down || m_Acting.Contains(key);
    readonly List<EKey> m_Acting = [];

    internal bool IsHeldAnyway(EKey key) => m_Keys[(int)key].Held;

    protected internal override void BeginFrame()
    {
        foreach (var source in Sources) source.Feed(this);
        AnyKey = AnyKeyDown = false;
        for (int i = 0; i < c_Keys; i++)
        {
            ref var k = ref m_Keys[i];
            (k.Down, k.Up, k.Held) = (k.ToldDown, k.ToldUp, k.Told);
            k.ToldDown = k.ToldUp = false;
            AnyKeyDown |= k.Down;
            AnyKey |= k.Held || k.Down;
        }
        MouseDelta = m_NextMouse - Mouse;
        Mouse = m_NextMouse;
        (Wheel, m_NextWheel) = (m_NextWheel, 0);
        m_NextAxes.CopyTo(m_Axes, 0);
        Move(m_Typing, m_Typed);
        Move(m_Repeats, m_Acting);
        if (MouseIsFinger)
        {
            var button = m_Keys[(int)EKey.Mouse0];
            if (button.Down) TellFinger(0, Mouse, true); // also when it is up again already
            TellFinger(0, Mouse, button.Held);
        }
        FeelFingers();
    }

    void FeelFingers()
    {
        m_Fingers.Clear();
        double now = World.Clock.RealTime;
        for (int id = 0; id < c_MostFingers; id++)
        {
            ref var c = ref m_Contacts[id];
            if (!c.IsDown && !c.WasDown && !c.ToldDown) continue;
            ETouchPhase phase;
            if (!c.WasDown)
            {
                // Lifted again within a frame, it still begins in this one and ends in the next.
                phase = ETouchPhase.Began;
                c.Taps = now - c.EndedAt < c_TapTime && (c.Told - c.Last).Length() < c_TapReach ? c.Taps + 1 : 1;
                (c.Last, c.WasDown) = (c.Told, true);
                c.ToldDown = false;
            }
            else if (!c.IsDown || c.ToldUp)
            {
                phase = ETouchPhase.Ended;
                c.WasDown = c.ToldUp = false;
                c.EndedAt = now;
            }
            else phase = c.Told == c.Last ? ETouchPhase.Stationary : ETouchPhase.Moved;
            m_Fingers.Add(new Finger(id, phase, c.Told, c.Told - c.Last, World.Clock.RealDelta, c.Taps));
            c.Last = c.Told;
        }
    }

    bool IsSilent(EKey key) => IsTyping && key < EKey.Mouse0;

    float Pair(EKey up, EKey up2, EKey down, EKey down2) => (IsHeld(up) || IsHeld(up2) ? 1 : 0) - (IsHeld(down) || IsHeld(down2) ? 1 : 0);

    static Vector2 Shorten(Vector2 v) => v.LengthSquared() > 1 ? Vector2.Normalize(v) : v;

    static void Move<T>(List<T> from, List<T> to)
    {
        to.Clear();
        to.AddRange(from);
        from.Clear();
    }
}
