using PawBrawl.Engine.Scripting;

namespace PawBrawl.Engine.Desktop;

/// <summary>With "shots", only what a picture is taken of is drawn; the game itself goes on as ever, but much faster.</summary>
sealed class DrawCommand : ScriptCommand
{
    public override string Usage => "draw all|shots";
    public override void Begin(string[] args) => World.Get<GameWindow>().DrawsOnlyScreenshots = args[0] == "shots" || (args[0] == "all" ? false : throw new FormatException($"Nothing is drawn as '{args[0]}'."));
}
