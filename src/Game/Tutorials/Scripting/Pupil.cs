using System.Numerics;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Physics;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Hud.Devices;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Tutorials.Level;
using PawBrawl.Tutorials.Level.Steps;

namespace PawBrawl.Tutorials.Scripting;

/// <summary>Learns in the training arena as somebody who does what he is told: with the keys, and time to read.</summary>
class Pupil
{
    const float c_There = 0.4f, c_Reach = 1.7f, c_Slant = 0.38f;
    const double c_SecondsPerWord = 0.3, c_Looks = 0.6, c_Presses = 0.1, c_LooksAhead = 1;

    readonly GroundPath m_Path = new();
    Vector3 m_Goal;
    double m_SpokenSince, m_CalledAt, m_LookedAt;
    string m_Spoken = "";
    int m_Corner;

    protected static InputDevices Devices => World.Get<InputDevices>();
    protected static VoduzNetworker? Avatar => PBLevelFTUEManager.Instance.Live()?.UserPlayer.Live();

    /// <summary>In each frame.</summary>
    public virtual void Learn(PBLevelFTUEManager level, EPBLevelFTUESubState step)
    {
        if (Avatar is not { Life: > 0 } avatar) return;
        if (step.ToString().StartsWith("Inst", StringComparison.Ordinal)) Listen();
        else if (step is EPBLevelFTUESubState.PlayerCollectCrystal or EPBLevelFTUESubState.RidevCollectCrystal) Strike(avatar, Nearest(avatar, CrystalBaseNetworker.Instances.Where(static crystal => !crystal.IsCrystalDespawned)));
        else if (step.ToString().EndsWith("KnockoutBot", StringComparison.Ordinal)) Strike(avatar, Nearest(avatar, VoduzNetworker.Players.Where(other => other.Team != avatar.Team && other.Life > 0)));
        else Strike(null, level.GetColliderActions()?.FirstOrDefault().Live()?.Object.Position);
        if (step switch { EPBLevelFTUESubState.RidevCollectCrystal => EKey.Alpha1, EPBLevelFTUESubState.VuzizoKnockoutBot => EKey.Alpha2, EPBLevelFTUESubState.ReduruzaKnockoutBot => EKey.Alpha3, _ => EKey.None } is var buddy and not EKey.None) Call(buddy);
    }

    /// <summary>Lets go of everything.</summary>
    public static void Stop()
    {
        Push(Vector2.Zero);
        Devices.Tell(EKey.E, false);
    }

    static Vector3? Nearest(VoduzNetworker avatar, IEnumerable<EntityNetworker> targets) => targets.MinBy(target => Vector3.Distance(target.Object.Position, avatar.Object.Position)).Live()?.Object.Position;

    /// <summary>Taps once he has read it.</summary>
    void Listen()
    {
        Stop();
        if (World.Find("DisableInput")?.Get<Button>() is not { } layer) return;
        string spoken = World.Find("Instruction(Clone)")?.Find("Text")?.Get<Text>()?.Value ?? "";
        if (spoken != m_Spoken) (m_Spoken, m_SpokenSince) = (spoken, World.Clock.Time);
        if (World.Clock.Time - m_SpokenSince < c_Looks + c_SecondsPerWord * spoken.Split(' ').Length) return;
        m_SpokenSince = World.Clock.Time;
        layer.Click();
    }

    void Call(EKey buddy)
    {
        double since = World.Clock.Time - m_CalledAt;
        Devices.Tell(buddy, since < c_Presses);
        if (since > 4) m_CalledAt = World.Clock.Time;
    }

    /// <summary>Goes there, round what is in the way, and strikes what he has come for.</summary>
    void Strike(VoduzNetworker? striker, Vector3? target)
    {
        if (Avatar is not { } avatar || target is not { } goal)
        {
            Stop();
            return;
        }
        var at = avatar.Object.Position;
        bool isThere = striker != null && Vector2.Distance(at.XZ(), goal.XZ()) < c_Reach;
        Devices.Tell(EKey.E, isThere);
        if (isThere)
        {
            Push(Vector2.Zero);
            return;
        }
        // On a slow machine he runs past a corner in one frame.
        if (Vector3.Distance(goal, m_Goal) > c_There || World.Clock.Time - m_LookedAt > c_LooksAhead)
        {
            (m_Goal, m_Corner, m_LookedAt) = (goal, 0, World.Clock.Time);
            WalkableArea.Current.Live()?.SearchNow(m_Path, at, goal);
        }
        while (m_Corner < m_Path.Corners.Count - 1 && Vector2.Distance(at.XZ(), m_Path.Corners[m_Corner].XZ()) < c_There) m_Corner++;
        Push(((m_Corner < m_Path.Corners.Count ? m_Path.Corners[m_Corner] : goal) - at).XZ().NormalizedSafe());
    }

    /// <summary>With the keys, so in eight directions. Up is away from the camera.</summary>
    protected static void Push(Vector2 way)
    {
        float right = Vector2.Dot(way, GroundPointer.Turn(Vector2.UnitX)), up = Vector2.Dot(way, GroundPointer.Turn(Vector2.UnitY));
        Devices.Tell(EKey.W, up > c_Slant);
        Devices.Tell(EKey.S, up < -c_Slant);
        Devices.Tell(EKey.D, right > c_Slant);
        Devices.Tell(EKey.A, right < -c_Slant);
    }
}
