using System.Numerics;
using PawBrawl.Engine.Input;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;
using PawBrawl.Tutorials.Level;
using PawBrawl.Tutorials.Level.Steps;

namespace PawBrawl.Tutorials.Scripting;

/// <summary>In each step he first presses everything at once, runs the wrong way, beats rivals before he is asked to, and lets himself be knocked out.</summary>
sealed class FoolishPupil : Pupil
{
    const double c_Presses = 1.2;

    static readonly EKey[] s_Everything = [EKey.E, EKey.Space, EKey.Q, EKey.T, EKey.Alpha1, EKey.Alpha2, EKey.Alpha3, EKey.Return];

    readonly Dictionary<EPBLevelFTUESubState, double> m_Begun = [];
    readonly HashSet<EPBLevelFTUESubState> m_Done = [];

    public override void Learn(PBLevelFTUEManager level, EPBLevelFTUESubState step)
    {
        double since = World.Clock.Time - (m_Begun.TryGetValue(step, out double begun) ? begun : m_Begun[step] = World.Clock.Time);
        if (since < c_Presses)
        {
            foreach (var key in s_Everything) Devices.Tell(key, World.Clock.Frame % 4 < 2);
            Push(new Vector2(0, 1));
            return;
        }
        if (m_Done.Add(step))
        {
            foreach (var key in s_Everything) Devices.Tell(key, false);
            if (VoduzNetworker.Players.FirstOrDefault(static other => other.ControllerPilot == EPBControllerPilot.InputBot) is { } rival) rival.ForceKill();
            Avatar.Live()?.ForceKill();
        }
        base.Learn(level, step);
    }
}
