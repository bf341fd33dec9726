using PawBrawl.Engine.Scripting;
using PawBrawl.Match.Stage;

namespace PawBrawl.Match.Scripting;

/// <summary>Sets the match's clock, so that its end need not be waited for. On the host.</summary>
sealed class ClockCommand : ScriptCommand
{
    public override string Usage => "clock SECONDS_LEFT";
    public override void Begin(string[] args) => NetworkTimer.JumpTimeForward((NetworkTimer.Instance.Live() ?? throw new InvalidOperationException("No match is running.")).Time - (int)Number(args[0]));
}
