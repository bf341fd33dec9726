using PawBrawl.Backend.Requests;
using PawBrawl.Framework.HexGrid;
using PawBrawl.Online.Session;
using Tarvo.Data.StarHollow;

namespace PawBrawl.Modes.Overworld.Lands;

/// <summary>Has a record for every land at once; what it does not know of one comes later, and the record tells.</summary>
public sealed class OverworldLandQueryManager : TQBehaviourManager<OverworldLandQueryManager>
{
    const int c_MaxCachedLandData = 1000;

    /// <summary>Seconds until a question without an answer is asked again.</summary>
    const float c_AsksAgain = 4;

    static readonly TimeSpan c_OutdatedLandDataTimeSpan = TimeSpan.FromMinutes(5);

    /// <summary>Lands that wait for an answer, or for being asked for again.</summary>
    readonly HashSet<ID> m_Asked = [];

    LandManager? m_LandManager;

    /// <summary>One record for each cell, in their order.</summary>
    public List<LandData> QueryLands(IReadOnlyList<HexCell> indexes)
    {
        var now = DateTime.Now;
        var (unknown, lands) = (new List<ID>(), new List<LandData>(indexes.Count));
        foreach (var index in indexes)
        {
            ID id = index.ToString();
            if (!m_LandManager!.TryGetValue(id, out var land))
            {
                land = new LandData(id);
                land.RegisterToManager();
                unknown.Add(id);
            }
            else if (now - land.UpdatedDate > c_OutdatedLandDataTimeSpan) unknown.Add(id);
            lands.Add(land);
        }
        SendQueryLands(unknown);
        m_LandManager!.CleanCache(OverworldManager.Instance.Live()?.CurrentLocationLandIdx ?? default);
        return lands;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (IsDestroyed || !IsRegistered) return;
        m_LandManager = new(c_MaxCachedLandData);
        if (GraphQLManagerStarHollow.Instance == null) ComponentContainer.AddTQComponent<GraphQLManagerStarHollow>();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        m_LandManager?.Dispose();
    }

    /// <summary>Walking the answer brings the records up to date. What failed counts as old, and is asked again as long as nobody knows it.</summary>
    async void SendQueryLands(List<ID> ids)
    {
        // Whoever flies on while nobody answers asks only for what is new.
        ids.RemoveAll(id => !m_Asked.Add(id));
        if (ids.Count == 0) return;
        bool isAnswered = false;
        try
        {
            if (GraphQLManagerStarHollow.Instance is { Query: { } query, UserAuthInputData: { } auth })
            {
                _ = (await query.GetLands(ids, auth).Select(static land => new { land.Id, land.Biome }).ToEnumerable()).ToList();
                isAnswered = true;
            }
        }
        catch (Exception e) { TQLog.Warning("The lands are unknown: " + RequestFault.Describe(e)); }
        if (isAnswered) m_Asked.ExceptWith(ids);
        if (isAnswered || IsDestroyed) return;
        foreach (var id in ids)
            if (m_LandManager!.TryGetValue(id, out var land)) land.UpdatedDate = DateTime.MinValue;
        CoroutineManager.Delay(c_AsksAgain, () =>
        {
            m_Asked.ExceptWith(ids);
            SendQueryLands(ids.FindAll(id => m_LandManager!.TryGetValue(id, out var land) && land.Biome == null));
        }, owner: this);
    }
}
