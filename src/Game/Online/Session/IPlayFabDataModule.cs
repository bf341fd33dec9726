namespace PawBrawl.Online.Session;

/// <summary>A part of the player's data that the services keep.</summary>
public interface IPlayFabDataModule
{
    /// <summary>Loads it anew, then calls back exactly one of the two.</summary>
    void Refresh(Action onSuccess, Action onError);
}
