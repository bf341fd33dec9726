using PawBrawl.Backend.Requests;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Hud.Markers;

/// <summary>Keeps a marker for each teammate and each deposit.</summary>
public sealed class UIMarkers : TQBehaviour
{
    readonly List<VoduzNetworker> m_AlliesTeam = [];
    readonly List<TargetMarker> m_AlliesMarkers = [];

    /// <summary>For whoever moves the player to another team.</summary>
    public Action<EPawBrawlTeam>? TeamChangeEvent { get; set; }

    /// <param name="senderUID">Of a teammate's avatar; nobody else has a marker.</param>
    public void DisplayCommunicationOnTopOfMarker(string senderUID, FriendlyID friendlyID, float duration) => MarkerOf(senderUID).Live()?.DisplayCommunicationOnTopOfMarker(friendlyID, duration);
    public void DisplayCommunicationNextToMarker(string senderUID, FriendlyID friendlyID, float duration) => MarkerOf(senderUID).Live()?.DisplayCommunicationNextToMarker(friendlyID, duration);

    /// <summary>The scene makes its interface before all else.</summary>
    protected override void OnStart()
    {
        base.OnStart();
        CrystalBaseNetworker.OnCrystalRespawn += CreateCrystalMarker;
        if (GameplayEventsManager.Instance.Live() is not { } events) return;
        if (events.IsGameStarted) Init();
        else events.OnStartGame += Init;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        CrystalBaseNetworker.OnCrystalRespawn -= CreateCrystalMarker;
        if (GameplayEventsManager.Instance.Live() is { } events) events.OnStartGame -= Init;
    }

    void Init()
    {
        FillTeamArray();
        SetUpAlliesMarkers();
        foreach (var crystal in CrystalBaseNetworker.Instances.ToArray()) CreateCrystalMarker(crystal);
    }

    void FillTeamArray()
    {
        if (!VoduzNetworker.IsMainPlayerSet) return;
        m_AlliesTeam.Clear();
        m_AlliesTeam.AddRange(VoduzNetworker.Players.Where(static p => p != VoduzNetworker.MainPlayer && p.Team == VoduzNetworker.MainPlayer.Team));
    }

    void SetUpAlliesMarkers()
    {
        foreach (var marker in m_AlliesMarkers)
            if (marker != null) marker.SelfDestruct();
        m_AlliesMarkers.Clear();
        foreach (var mate in m_AlliesTeam)
        {
            if (CreateMarker<PlayerMarker>("PlayerMarker") is not { } marker) continue;
            marker.SetupTargetMarker(mate, VoduzNetworker.MainPlayer);
            marker.SetupPlayerMarker();
            m_AlliesMarkers.Add(marker);
        }
    }

    void CreateCrystalMarker(CrystalBaseNetworker crystal)
    {
        if (crystal == null || !VoduzNetworker.IsMainPlayerSet || crystal.IsCrystalDespawned || crystal is FTUECrystalNetworker) return;
        if (CreateMarker<CrystalMarker>("CrystalMarker") is not { } marker) return;
        marker.SetCrystal(crystal);
        // Below the faces of teammates.
        marker.Object.SiblingIndex = 0;
    }

    T? CreateMarker<T>(string name) where T : class => PawBrawlRessourcesHelper.LoadMarker(name).Live()?.Copy(Object).Get<T>();

    PlayerMarker? MarkerOf(string uid) => m_AlliesMarkers.Find(m => m != null && m.NetworkerTarget.Live()?.UID == uid) as PlayerMarker;
}
