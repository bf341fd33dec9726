using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Models;
using PawBrawl.Framework.HexGrid;
using Tarvo.Data.StarHollow;

namespace PawBrawl.Modes.Overworld.Lands;

/// <summary>A hexagon of the map with all that grows on it.</summary>
public sealed class Land : TQBehaviour
{
    const string c_Color = "_BaseColor";

    MeshRenderer? m_Renderer;

    /// <summary>The player has pressed a land.</summary>
    public static event Action<Land>? OnLandClicked;

    [NotSetting] public HexCell H3Index { get; set; }
    [NotSetting] public LandData LandData { get; set; } = null!;

    /// <summary>As it looks. Its record may know better since.</summary>
    [NotSetting] public ELandBiome? Biome { get; set; }

    /// <summary>A note for developers; none without a text below the land.</summary>
    [NotSetting]
    public string Info
    {
        get => InfoText.Live()?.Value ?? "";
        set { if (InfoText is { } text) text.Value = value; }
    }

    [NotSetting]
    public bool ShowInfo
    {
        get => InfoText.Live()?.Enabled == true;
        set { if (InfoText is { } text) text.Enabled = value; }
    }

    /// <summary>Of its ground.</summary>
    [NotSetting]
    public Color Color
    {
        get => m_Renderer == null || !m_Renderer.Material.Has(c_Color) ? Color.White : m_Renderer.Material.GetColor(c_Color);
        set { if (m_Renderer != null) m_Renderer.Material.SetColor(c_Color, value); }
    }

    Text? InfoText => Object.GetBelow<Text>(includeInactive: true);

    /// <summary>Leaves only what is small of the things on it, so that something else can stand there. Water stays as it is.</summary>
    public void HideBigElements(float maxRadius)
    {
        if (Biome == ELandBiome.WATER) return;
        var elements = Object.GetAll<MeshRenderer>().Where(element => element.Object != Object).ToList();
        // How big they are is known once they are built.
        CoroutineManager.DelayUntil(() => elements.TrueForAll(static element => element.MeshAt(EModelDetail.Match) != null), () =>
        {
            foreach (var element in elements) element.Enabled = 2 * element.Bounds.Radius <= maxRadius;
        }, owner: this);
    }

    /// <summary>The player has pressed it.</summary>
    internal void Click() => OnLandClicked?.Invoke(this);

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Renderer = Get<MeshRenderer>();
    }
}
