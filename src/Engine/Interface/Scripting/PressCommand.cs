using System.Numerics;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Scripting;

namespace PawBrawl.Engine.Interface.Scripting;

/// <summary>
/// Clicks a control by its name or path with the mouse, as a player would, who scrolls to it if he has to. Waits until it can be reached, and fails with
/// the reason if that takes too long.
/// </summary>
sealed class PressCommand : ScriptCommand
{
    const double c_Patience = 10;

    /// <summary>In a frame. Whoever presses on something that glides past misses it.</summary>
    const float c_Still = 0.5f;

    string m_Name = "";
    Vector2 m_At;
    double m_Latest;
    int m_Step;
    bool m_HasPressed;

    public override string Usage => "press NAME";

    string IsGone => $"There is no '{m_Name}' to press.";

    public override void Begin(string[] args)
    {
        m_Name = args[0];
        m_Latest = World.Clock.RealTime + c_Patience;
        (m_Step, m_At, m_HasPressed) = (0, new(float.NaN), false);
    }

    public override bool IsDone()
    {
        var devices = World.Get<InputDevices>();
        switch (m_Step)
        {
            case 0:
                string fault = UserInterface.Current!.IsDeaf?.Invoke() == true ? "The screen takes no presses." : Aim(devices);
                // Where any press will do, the screen has closed at once.
                if (m_HasPressed && fault == IsGone) return true;
                if (fault.Length > 0 && World.Clock.RealTime > m_Latest) throw new TimeoutException(fault);
                if (fault.Length == 0) m_Step = 1;
                return false;
            case 1: m_Step = 2; return false;
            case 2: devices.Tell(EKey.Mouse0, true); m_Step = 3; return false;
            case 3: m_Step = 4; return false;
            case 4: devices.Tell(EKey.Mouse0, false); (m_Step, m_HasPressed) = (5, true); return false;
            // The interface was locked during the press. A player would press again, so this does.
            case 5 when UserInterface.Current!.WasDeaf: m_Step = 0; return false;
            default: return ++m_Step > 7;
        }
    }

    string Aim(InputDevices devices)
    {
        var ui = UserInterface.Current!;
        string fault = IsGone;
        bool scrolls = false;
        foreach (var o in World.Scenes.Roots().SelectMany(r => r.Descendants().Prepend(r)))
        {
            if (!o.ActiveInHierarchy || o.Get<Area>() is not { } area || o.Name != m_Name && !o.ToString().EndsWith("/" + m_Name)) continue;
            var at = area.WorldRect().Center;
            if (IsUnseen(o)) fault = $"'{m_Name}' is not to be seen yet.";
            else if (o.Get<Control>() is { IsInteractable: false }) fault = $"'{m_Name}' is switched off.";
            else if (!ui.Pointers.AllAt(at).Take(1).Any(hit => IsPartOf(hit, o)))
            {
                fault = $"'{m_Name}' is covered by {ui.Pointers.AllAt(at).FirstOrDefault().Live()?.ToString() ?? "nothing, but catches no pointer"}.";
                // Of two at both ends of a list he scrolls to one, not to and fro.
                if (!scrolls && o.GetAbove<ScrollView>() is { } list) list.Reveal(area);
                scrolls = true;
            }
            else
            {
                // Some controls never stand still, so it does not wait for ever.
                bool isStill = Vector2.Distance(at, m_At) < c_Still || World.Clock.RealTime > m_Latest - c_Patience / 2;
                m_At = at;
                devices.TellMouse(at);
                return isStill ? "" : $"'{m_Name}' does not stand still.";
            }
        }
        return fault;
    }

    static bool IsUnseen(SceneObject? o) => o != null && (o.Get<CanvasGroup>() is { Alpha: 0 } || IsUnseen(o.Parent));

    static bool IsPartOf(SceneObject part, SceneObject whole)
    {
        for (var o = part; o != null; o = o.Parent)
            if (ReferenceEquals(o, whole)) return true;
        return false;
    }
}
