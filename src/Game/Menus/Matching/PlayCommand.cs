using PawBrawl.Engine.Scripting;

namespace PawBrawl.Menus.Matching;

/// <summary>Asks the services for a match server and goes into its match, against bots.</summary>
sealed class PlayCommand : ScriptCommand
{
    public override string Usage => "play";

    public override void Begin(string[] args) =>
        (PBMainMenuManagerBase.Instance.Live() ?? throw new InvalidOperationException("There is no menu to start a match from.")).PlayOnOwnServer();
}
