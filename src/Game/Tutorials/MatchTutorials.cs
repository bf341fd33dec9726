using PawBrawl.App.Flow;
using PawBrawl.Match.Flow;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Tutorials.Level;
using PawBrawl.Tutorials.Lobby;

namespace PawBrawl.Tutorials;

/// <summary>Brings the lesson that a match is played for, as soon as its map is there.</summary>
public sealed class MatchTutorials : TQBehaviour
{
    protected override void OnCreate()
    {
        base.OnCreate();
        PawBrawlGameManager.OnMapLoaded += Begin;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        PawBrawlGameManager.OnMapLoaded -= Begin;
    }

    void Begin()
    {
        if (PBFTUEManager.FTUELevelTutorialEnabled && ServerNetworker.Instance.Live()?.Map == EPawBrawlMap.LDFTUE) Add<PBLevelFTUEManager>();
        else if (PBFTUEManager.IsFirstGameVSBot && MatchmakingData.IsFTUE) Add<PBFirstGameVSBotManager>();
    }

    void Add<T>() where T : TQBehaviour, new() => new SceneObject(typeof(T).Name, Object).Add<T>();
}
