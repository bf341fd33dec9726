using PawBrawl.Engine.Graphics;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Looks;

/// <summary>A material that lies over all that is seen of a unit, but not over its ring on the floor. Each peer has its own.</summary>
public abstract class UnitMaterialEffect(UnitNetworker unit)
{
    const string c_ExcludeRenderersName = "FloorCircle";

    Material? m_Material;

    /// <summary>Put on when it is first asked for.</summary>
    protected Material Material => m_Material != null ? m_Material : m_Material = Cover();

    protected abstract Material Make();

    protected virtual bool Covers(MeshRenderer renderer) => !renderer.Object.Name.Contains(c_ExcludeRenderersName);

    Material Cover()
    {
        var material = Make();
        foreach (var renderer in unit.Object.GetAll<MeshRenderer>(includeInactive: true))
            if (Covers(renderer)) renderer.SharedMaterials = [.. renderer.SharedMaterials, material];
        return material;
    }
}
