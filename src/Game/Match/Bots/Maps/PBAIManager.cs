using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Bots.Maps;

/// <summary>Knows which teams have bots, on the host, and gives each of them a map of who holds what.</summary>
public sealed class PBAIManager : TQBehaviour
{
    readonly List<EPawBrawlTeam> m_TeamWithBot = [];
    InfluenceMapManager? m_IMManager;

    /// <summary>Without maps, bots take all land for free.</summary>
    [Setting] public bool ActivateInfluenceMap { get; set; }

    /// <summary>None outside of a match.</summary>
    public static PBAIManager? Instance { get; private set; }

    /// <summary>Cells of a map, and units of the arena, whose middle is the world's.</summary>
    public static int WidthIMDimension => 74;
    public static int HeightIMDimension => 74;
    public static float MapWitdth => 148;
    public static float MapHeight => 148;

    public void AddBotInTeam(EPawBrawlTeam team)
    {
        if (!ActivateInfluenceMap || team == EPawBrawlTeam.None || m_TeamWithBot.Contains(team)) return;
        m_TeamWithBot.Add(team);
        m_IMManager.Live()?.CreateInfluenceMap(team);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (Instance != null) Object.Destroy();
        else Instance = this;
    }

    protected override void OnStart()
    {
        base.OnStart();
        m_IMManager = InfluenceMapManager.Instance.Live();
        if (m_IMManager.IsValid("Influence map manager")) InfluenceMapManager.SetInfluenceMapsDimension(WidthIMDimension, HeightIMDimension);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (ReferenceEquals(Instance, this)) Instance = null;
    }
}
