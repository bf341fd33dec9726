using PawBrawl.Engine.Scripting;

namespace PawBrawl.Menus.Matching;

/// <summary>Searches a match, alone or with the party, and goes there.</summary>
sealed class PlayCommand : ScriptCommand
{
    public override string Usage => "play";

    public override void Begin(string[] args)
    {
        if (PBMainMenuManagerBase.Instance.Live() == null) throw new InvalidOperationException("There is no menu to start a match from.");
        MatchSearch.Begin();
    }
}
