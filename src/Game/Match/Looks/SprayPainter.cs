using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Match.Stage;

namespace PawBrawl.Match.Looks;

/// <summary>Paints pictures on the ground below its object. The oldest of all painters' pictures makes room for the newest.</summary>
public sealed class SprayPainter : TQBehaviour
{
    const int c_MaxSprayCount = 16;
    const float c_SprayHeight = 1;

    static readonly Dictionary<string, Material> s_SprayMaterials = [];
    static readonly Queue<DecalController> s_SprayProjectors = [];

    SceneObject? m_SprayProjector;
    Material? m_SprayMaterial;

    /// <param name="sprayId">A communication item; what is no spray paints nothing.</param>
    public void PaintASpray(string sprayId)
    {
        if (m_SprayProjector == null || m_SprayMaterial == null || GetMaterial(sprayId) is not { } material) return;
        GetProjector(m_SprayProjector).DrawDecal(material);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (World.Options.Headless) return;
        m_SprayProjector = InGameCommunicationRessourcesHelper.LoadSprayPrefab();
        m_SprayMaterial = InGameCommunicationRessourcesHelper.LoadSprayMaterial();
        if (m_SprayProjector == null) TQLog.Error("There is no projector for sprays", this);
        if (m_SprayMaterial == null) TQLog.Error("There is no material for sprays", this);
    }

    DecalController GetProjector(SceneObject template)
    {
        while (s_SprayProjectors.TryPeek(out var first) && first == null) s_SprayProjectors.Dequeue(); // gone with its scene
        var projector = s_SprayProjectors.Count >= c_MaxSprayCount ? s_SprayProjectors.Dequeue() : template.Copy().Get<DecalController>()!;
        projector.Object.Position = Object.Position + Vector3.UnitY * c_SprayHeight;
        s_SprayProjectors.Enqueue(projector);
        return projector;
    }

    Material? GetMaterial(string sprayId)
    {
        if (s_SprayMaterials.TryGetValue(sprayId, out var known)) return known;
        if (InGameCommunicationRessourcesHelper.LoadTexture(sprayId) is not { } picture) return null;
        var material = m_SprayMaterial!.Copy();
        material.SetTexture("_BaseMap", picture);
        return s_SprayMaterials[sprayId] = material;
    }
}
