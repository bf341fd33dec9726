using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Scripting;
using PawBrawl.Match.Flow;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Scripting;

/// <summary>Starts a match against bots from wherever the player is; "whole" goes through waiting room and versus screen, "again" starts the same after each.</summary>
sealed class MatchCommand : ScriptCommand
{
    public override string Usage => "match LD02|LD04 TEAM [whole|again]";

    public override void Begin(string[] args)
    {
        bool isWhole = args.Length > 2 && args[2] == "whole";
        int team = Number(args[1]);
        if (!PBPlayFast.Prepare(args[0], team, isWhole ? PBPlayFast.SlotsOf(team) - 1 : null, isWhole ? EGameMode.Host : EGameMode.Single)) throw new FormatException($"There is no map '{args[0]}'.");
        PBPlayFast.Instance!.RelaunchGameAtEnd = args.Length > 2 && args[2] == "again";
        (GameManager.Instance.Live() ?? throw new InvalidOperationException("No scene is running.")).ChangeScene(EGameScene.PBPlay);
    }
}
