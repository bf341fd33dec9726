using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Collection;

namespace PawBrawl.Modes.Overworld;

public sealed class OverworldGameManager : GameManager
{
    public static new OverworldGameManager? Instance => GameManager.Instance as OverworldGameManager;

    /// <summary>Whoever rests in a land also wakes up while the player is away from there.</summary>
    protected override void CreateLevel()
    {
        FirstVisit.Begin();
        DataManager.StartCoroutine();
        // Forgets a duel that was broken off, so that battles that begin here lead back here.
        FSMState.WriteValue(EStateExchange.AWTempSave, null);
        base.CreateLevel();
    }
}
