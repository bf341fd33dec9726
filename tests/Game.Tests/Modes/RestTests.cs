/*
 * Puts one resting buddy into a fake database, starts a game manager and runs frames until that
 * buddy has left its rest stop with stamina regained.
 */
using PawBrawl.Data.Collection;
using PawBrawl.Data.Saves;
using PawBrawl.Modes.ActionWorld.Exploration;
using PawBrawl.Modes.Overworld;

namespace PawBrawl.Game.Tests.Modes;

/// <summary>Buddies that sleep in a land.</summary>
public sealed class RestTests : IDisposable
{
    readonly ContentGame m_Content = new();

    public void Dispose() => m_Content.Dispose();

    [Theory]
    [InlineData(typeof(ActionWorldGameManager))]
    [InlineData(typeof(OverworldGameManager))]
    public void Who_has_slept_enough_wakes_up_while_the_player_is_out_there(Type scene)
    {
        foreach (var save in (Type[])[typeof(MainSave), typeof(ProgressionSave)]) new SceneObject(save.Name).Add(save);
        DataManager.InitFakeDatabase();
        // The rest began 59.5 seconds ago, so its first full minute ends half a second into the
        // run: the waking has to happen during play and not at loading.
        var buddy = DataManager.MyPlayerBuddies[0] with { Stamina = 0, RestStopID = "test", RestStopStartTime = DataManager.ServerTime - TimeSpan.FromMinutes(1) + TimeSpan.FromSeconds(0.5) };
        DataManager.SetData(buddy);
        new SceneObject("Manager").Add(scene);
        m_Content.Game.Until(() => DataManager.MyPlayerBuddies[0] is { RestStopID: null, Stamina: > 0 });
        m_Content.Game.TakeErrors();
    }
}
