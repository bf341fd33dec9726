using PawBrawl.App.Flow;
using PawBrawl.Tutorials.Layer;
using PawBrawl.Tutorials.Lobby;

namespace PawBrawl.Tutorials;

/// <summary>Brings the tour into the lobby, as soon as it is known that the player has one to take.</summary>
public sealed class LobbyTutorials : TQBehaviour
{
    protected override void OnCreate()
    {
        base.OnCreate();
        PBFTUEManager.FTUEInitialized += Begin;
        if (PBFTUEManager.PlayerProgression != null) Begin();
    }

    protected override void OnDestroyed()
    {
        PBFTUEManager.FTUEInitialized -= Begin;
        base.OnDestroyed();
    }

    void Begin()
    {
        if (PBFTUEManager.FTUEEnabled) FTUERewardFlag.CreateInstance();
        if (PBFTUEManager.FTUELobbyEnabled && PBFTUEUIManager.Instance == null) PBFTUEManager.InstantiateFTUEUIManager(Object);
    }
}
