using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Scripting;

namespace PawBrawl.Engine.Desktop;

/// <summary>Draws as for a player who has chosen this.</summary>
sealed class QualityCommand : ScriptCommand
{
    public override string Usage => "quality low|medium";

    public override void Begin(string[] args) => Visuals.Current.Quality = Enum.Parse<EQuality>(args[0], ignoreCase: true);
}
