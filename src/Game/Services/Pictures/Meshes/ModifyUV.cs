using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Pictures;

namespace PawBrawl.Services.Pictures;

/// <summary>
/// Shows one sprite of an atlas on its object's mesh. The atlas is the one called like the material's texture, the sprite
/// the one called like the object, unless other names are set. Waits for its first user.
/// </summary>
public sealed partial class ModifyUV : TQBehaviour
{
    readonly record struct UVData(Vector2 UVPos, Vector2 UVSize)
    {
        const float c_Near = 1e-10f;

        public bool IsLike(UVData other) => Vector2.DistanceSquared(UVPos, other.UVPos) < c_Near && Vector2.DistanceSquared(UVSize, other.UVSize) < c_Near;
    }

    const float c_MostOverScale = .5f;

    static readonly UVData s_Whole = new(Vector2.Zero, Vector2.One);
    static readonly Dictionary<PictureMesh, UVData> s_MeshesModified = [];

    AtlasDescriptor? m_AtlasType;
    PictureMesh? m_Mesh;
    UVData m_Applied = s_Whole;
    bool m_Init, m_ReversedX, m_ReversedY;

    /// <summary>The UVs over the whole texture, kept only while all lie on one point or line and could not be told apart.</summary>
    Vector2[]? m_Whole;

    /// <summary>Turns the sprite over. Counts from the next other sprite on.</summary>
    public bool ReverseX { get; set; }
    public bool ReverseY { get; set; }

    /// <summary>Works on the second set of UVs.</summary>
    public bool SecondUVsChanel { get; set; }

    /// <summary>Share of the sprite that is left out at each side, at most a half.</summary>
    public float OverScale { get; set; }

    /// <summary>Without it the sprite waits for <see cref="ModifyUVs"/>.</summary>
    public bool ModifyUVAtStart { get; set; } = true;

    protected override void OnStart()
    {
        base.OnStart();
        Initialize();
    }

    protected override void OnEnabled()
    {
        if (m_Init) ModifyUVs();
    }

    protected override void OnDisabled()
    {
        if (m_Init) ApplyUVs(Vector2.Zero, Vector2.One, fromReverse: false);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (m_Mesh == null || !m_Mesh.Name.Contains(PictureMesh.c_CopyMark)) return;
        s_MeshesModified.Remove(m_Mesh);
        m_Mesh.Destroy();
    }

    public bool Initialize()
    {
        if (m_Init) return true;
        m_SheetName = ComputeSheetName();
        m_SpriteName = ComputeSpriteName();
        if (Get<Renderer>().IsValid("ModifyUV.renderer"))
        {
            m_Mesh = ExtractMeshFromRenderer();
            if (!m_Mesh.IsValid("ModifyUV.Mesh")) return false;
        }
        else TQLog.Error($"Initialize: {Object.Name} - Renderer is null", this);

        if (m_SheetName.Length > 0) m_AtlasType = GetClassFromName(m_SheetName);
        if (m_AtlasType == null)
        {
            TQLog.Error($"Missing script type ('{m_SheetName}'), please add it using the PushClassToAtlasTable function - {Object.Name}", this);
            return false;
        }
        return m_Init = !ModifyUVAtStart || ModifyUVs();
    }

    /// <summary>Also on an object that is switched off.</summary>
    public void ForceInitialize()
    {
        if (m_Init) return;
        bool wasActive = Object.Active;
        Object.SetActive(true);
        Initialize();
        Object.SetActive(wasActive);
    }

    /// <summary>Switches itself off when it cannot work.</summary>
    public void EnsureUVs()
    {
        if (!m_Init && Enabled && !Initialize()) Enabled = false;
    }

    /// <summary>False when there is no such sprite, or nothing has changed.</summary>
    public bool ModifyUVs()
    {
        if (m_AtlasType == null) return false;
        if (m_AtlasType.Sprites.GetValueOrDefault(m_SpriteName) is not { } sprite)
        {
            string missing = m_AtlasType.Sprites.ContainsKey(m_SpriteName) ? "SpriteData" : "FieldInfo";
            TQLog.Error($"ModifyUV.ModifyUVs() - {missing} is null on '{Object.Name}' - m_SpriteName: '{m_SpriteName}' - m_AtlasType: {m_AtlasType.Name}'", this);
            return false;
        }
        OverScale = Math.Min(OverScale, c_MostOverScale);
        float inset = Math.Max(OverScale, 0);
        return ApplyUVs(sprite.UVPos + sprite.UVSize * inset, sprite.UVSize * (1 - 2 * inset), fromReverse: false);
    }

    /// <summary>Lays the mesh over a part of the texture. What was applied before is taken back first.</summary>
    /// <returns>False when it lies there already, whichever way it is turned.</returns>
    public bool ApplyUVs(Vector2 pos, Vector2 size, bool fromReverse)
    {
        if (m_Mesh == null) return false;
        var wanted = new UVData(pos, size);
        if (s_MeshesModified.TryGetValue(m_Mesh, out var old))
        {
            if (old.IsLike(wanted)) return false;
            if (!fromReverse) RevertUVs();
        }
        s_MeshesModified[m_Mesh] = wanted;
        int channel = SecondUVsChanel ? 1 : 0;
        var whole = m_Whole ?? Array.ConvertAll(m_Mesh.GetUv(channel), uv => Turn(Restore(uv), m_ReversedX, m_ReversedY));
        m_Whole = size.X > 0 && size.Y > 0 ? null : whole;
        m_Mesh.SetUv(channel, Array.ConvertAll(whole, uv => pos + size * Turn(uv, ReverseX, ReverseY)));
        (m_Applied, m_ReversedX, m_ReversedY) = (wanted, ReverseX, ReverseY);
        return true;
    }

    /// <summary>Back to the whole texture.</summary>
    public bool RevertUVs() => m_Init && ApplyUVs(Vector2.Zero, Vector2.One, fromReverse: true);

    public PictureMesh? ExtractMeshFromRenderer()
    {
        if (Get<PictureRenderer>() is { } holder) return holder.Mesh;
        TQLog.Error("ModyfyUV.ExtractMesh - Unhandled renderer type: " + Get<Renderer>()?.GetType().Name, this);
        return null;
    }

    public void SetMeshOnRenderer(PictureMesh mesh)
    {
        if (Get<PictureRenderer>() is { } holder) holder.Mesh = mesh;
        else TQLog.Error("ModyfyUV.ExtractMesh - Unhandled renderer type: " + Get<Renderer>()?.GetType().Name, this);
    }

    Vector2 Restore(Vector2 uv)
    {
        uv -= m_Applied.UVPos;
        return new(m_Applied.UVSize.X > 0 ? uv.X / m_Applied.UVSize.X : uv.X, m_Applied.UVSize.Y > 0 ? uv.Y / m_Applied.UVSize.Y : uv.Y);
    }

    static Vector2 Turn(Vector2 uv, bool x, bool y) => new(x ? 1 - uv.X : uv.X, y ? 1 - uv.Y : uv.Y);
}
