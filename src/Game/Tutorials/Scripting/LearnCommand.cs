using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Scripting;
using PawBrawl.Tutorials.Level;
using PawBrawl.Tutorials.Level.Steps;

namespace PawBrawl.Tutorials.Scripting;

/// <summary>
/// Goes into the training arena, if the player is not there yet, and learns until that step begins; after "End" he has left it. Wrongly: he does something
/// foolish in each step before he does as he is told.
/// </summary>
sealed class LearnCommand : ScriptCommand
{
    /// <summary>Seconds in one step.</summary>
    const double c_Patience = 90;

    readonly Dictionary<EPBLevelFTUESubState, double> m_Seconds = [];
    Pupil m_Pupil = new();
    EPBLevelFTUESubState m_Until, m_Step;
    double m_Since;
    bool m_WasThere;

    public override string Usage => "learn STEP|End [wrongly]";

    public override void Begin(string[] args)
    {
        m_Until = Enum.Parse<EPBLevelFTUESubState>(args[0]);
        m_Pupil = args.Length > 1 ? new FoolishPupil() : new Pupil();
        (m_WasThere, m_Since) = (PBLevelFTUEManager.Instance != null, World.Clock.Time);
        if (m_WasThere) return;
        if (GameManager.Instance == null) throw new InvalidOperationException("No scene is running; \"newcomer\" leads to the lobby.");
        m_Seconds.Clear();
        // Who has learnt it all gets no lesson there.
        if (!PBFTUEManager.FTUELevelTutorialEnabled) PBFTUEManager.DebugResetFTUEData();
        ProgressionSave.Lesson = "";
        PBFTUEManager.LaunchTutorialLevel();
    }

    public override bool IsDone()
    {
        double now = World.Clock.Time;
        if (now - m_Since > c_Patience) throw new TimeoutException($"The player learns nothing more in {m_Step}.");
        if (PBLevelFTUEManager.Instance.Live() is not { } level)
        {
            if (!m_WasThere) return false;
            Pupil.Stop();
            TQLog.Info($"Learnt in {m_Seconds.Values.Sum():0} s: {string.Join(", ", m_Seconds.Select(static step => $"{step.Key} {step.Value:0.0}"))}");
            return true;
        }
        if (level.Step is not { } step) return false;
        if (step != m_Step || !m_WasThere) (m_WasThere, m_Step, m_Since) = (true, step, now);
        m_Seconds[step] = m_Seconds.GetValueOrDefault(step) + World.Clock.Delta;
        if (step == m_Until && step != EPBLevelFTUESubState.End)
        {
            Pupil.Stop();
            return true;
        }
        m_Pupil.Learn(level, step);
        return false;
    }
}
