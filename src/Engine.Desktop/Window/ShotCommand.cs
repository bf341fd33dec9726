using PawBrawl.Engine.Scripting;

namespace PawBrawl.Engine.Desktop;

sealed class ShotCommand : ScriptCommand
{
    public override string Usage => "shot FILE.png";

    public override void Begin(string[] args) => World.Get<GameWindow>().Screenshot(args[0]);

    public override bool IsDone() => !World.Get<GameWindow>().IsTakingScreenshot;
}
