using PawBrawl.App.Flow;
using PawBrawl.Data.Sheets.General;

namespace PawBrawl.Match.Flow;

/// <summary>Runs a match server between its matches.</summary>
[StateOf<GameAppState>]
public sealed class PBServerAppState() : PlayState(EGameScene.PBServer)
{
    /// <summary>None while no server runs in this program.</summary>
    public static PBServerAppState? Instance { get; private set; }

    protected override string Template => "";

    public override void Enter()
    {
        base.Enter();
        Instance = this;
    }

    public override void Exit()
    {
        base.Exit();
        Instance = null;
    }
}
