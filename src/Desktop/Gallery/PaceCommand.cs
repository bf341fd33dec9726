using PawBrawl.Engine;
using PawBrawl.Engine.Scripting;

namespace PawBrawl.Desktop.Gallery;

/// <summary>Slower frames count as so many milliseconds: pictures show the same moment on every machine.</summary>
sealed class PaceCommand : ScriptCommand
{
    public override string Usage => "pace MILLISECONDS";

    public override void Begin(string[] args) => World.Clock.LongestFrame = Number(args[0]) / 1000.0;
}
