using System.Globalization;
using System.Numerics;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Physics;
using PawBrawl.Engine.Scripting;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Hud.Devices;
using PawBrawl.Match.Walking;
using PawBrawl.Modes.ActionWorld.Trainers;

namespace PawBrawl.Modes.ActionWorld.Scripting;

/// <summary>
/// Out in a land: the player walks to a place, to something by its name, or about for some seconds, with the stick and round what is in the way. Ends
/// when somebody stops him, and fails when he comes no further.
/// </summary>
sealed class WalkCommand : ScriptCommand
{
    const float c_There = 0.7f, c_Slows = 4, c_Slowest = 0.3f, c_FarAbout = 36, c_Step = 1;
    const double c_Patience = 8;

    readonly GroundPath m_Path = new();
    VoduzManager m_Player = null!;
    Vector3 m_Goal, m_Stood;
    bool m_Roams, m_WasFree;
    double m_Ends, m_StoodSince;
    int m_Corner, m_Places;

    public override string Usage => "walk X Z | walk NAME | walk about SECONDS";

    public override void Begin(string[] args)
    {
        m_Player = VoduzManager.Player.Live() ?? throw new InvalidOperationException("The player is in no land.");
        m_Roams = args[0] == "about";
        (m_Places, m_WasFree) = (1, false);
        if (m_Roams)
        {
            m_Ends = World.Clock.Time + Number(args[1]);
            // Nobody stops him on such a walk.
            foreach (var trainer in World.Scenes.Roots().SelectMany(static root => root.GetAll<Trainer>())) trainer.TrainerData = trainer.TrainerData with { ReadyToBattle = false };
        }
        (m_Stood, m_StoodSince) = (m_Player.Object.Position, World.Clock.Time);
        SetOut(m_Roams ? Somewhere() : args.Length == 1 ? (World.Scenes.Find(args[0]) ?? throw new ArgumentException($"There is no '{args[0]}'.")).Position : new(Coordinate(args[0]), 0, Coordinate(args[1])));
    }

    public override bool IsDone()
    {
        // He cannot walk now: somebody talks to him, or the scene holds him.
        if (!EVoduzState.Controllable.Equals(m_Player.StateMachine!.TopStateReference) || ENavState.Freez.Equals(m_Player.Navigator.NavStateMachine.TopStateReference))
        {
            Push(Vector2.Zero);
            return m_WasFree;
        }
        m_WasFree = true;
        var at = m_Player.Object.Position;
        if (Vector3.Distance(at, m_Stood) > c_Step) (m_Stood, m_StoodSince) = (at, World.Clock.Time);
        if (World.Clock.Time - m_StoodSince > c_Patience) throw new TimeoutException($"The player is stuck at {at} on his way to {m_Goal}.");
        while (m_Corner < m_Path.Corners.Count - 1 && Vector2.Distance(at.XZ(), m_Path.Corners[m_Corner].XZ()) < c_There) m_Corner++;
        if (Vector2.Distance(at.XZ(), m_Goal.XZ()) < c_There)
        {
            if (!m_Roams || World.Clock.Time > m_Ends)
            {
                Push(Vector2.Zero);
                if (m_Roams) TQLog.Info($"He has been at {m_Places} places.");
                return true;
            }
            m_Places++;
            SetOut(Somewhere());
        }
        // The last steps are small ones: long frames would carry him past.
        Push(((m_Corner < m_Path.Corners.Count ? m_Path.Corners[m_Corner] : m_Goal) - at).XZ().NormalizedSafe() * Math.Clamp(Vector2.Distance(at.XZ(), m_Goal.XZ()) / c_Slows, c_Slowest, 1));
        return false;
    }

    void SetOut(Vector3 goal)
    {
        m_Goal = goal;
        m_Corner = 0;
        if (WalkableArea.Current is { } area) area.SearchNow(m_Path, m_Player.Object.Position, goal);
    }

    /// <summary>A place to which a way leads.</summary>
    Vector3 Somewhere()
    {
        for (int i = 0; i < 100; i++)
        {
            var place = new Vector3(Lehmer.Range(-c_FarAbout, c_FarAbout), 0, Lehmer.Range(-c_FarAbout, c_FarAbout));
            if (place.Length() < c_FarAbout && WalkableArea.Current.Live() is { } area && area.Nearest(place, 1, out place) && area.SearchNow(m_Path, m_Player.Object.Position, place)) return place;
        }
        throw new InvalidOperationException("One cannot walk here.");
    }

    /// <summary>The stick's up is away from the camera.</summary>
    static void Push(Vector2 way)
    {
        var (right, up) = (GroundPointer.Turn(Vector2.UnitX), GroundPointer.Turn(Vector2.UnitY));
        World.Get<InputDevices>().TellSticks(new(Vector2.Dot(way, right), Vector2.Dot(way, up)), Vector2.Zero);
    }

    static float Coordinate(string text) => float.TryParse(text, CultureInfo.InvariantCulture, out float value) ? value : throw new FormatException($"'{text}' is no number.");
}
