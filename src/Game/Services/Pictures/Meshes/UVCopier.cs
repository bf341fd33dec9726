using PawBrawl.Engine.Graphics.Pictures;

namespace PawBrawl.Services.Pictures;

/// <summary>Gives a mesh a second set of UVs like its first, and goes. Waits for its first user.</summary>
public sealed class UVCopier : TQBehaviour
{
    /// <summary>0 is the first set, 1 the second.</summary>
    [Setting] int m_UVChannel = 1;

    /// <summary>For all who share the mesh.</summary>
    [Setting] bool m_SharedMesh = true;

    protected override void OnCreate()
    {
        DuplicateUV2FromUV1();
        base.OnCreate();
        Destroy();
    }

    /// <summary>Does nothing when there is a second set.</summary>
    public void DuplicateUV2FromUV1()
    {
        var renderer = Get<PictureRenderer>();
        if (!renderer.IsValid("UVCopier.MeshFilter")) return;
        if ((m_SharedMesh ? renderer.SharedMesh : renderer.Mesh) is { Uv2.Length: 0 } mesh) mesh.SetUv(m_UVChannel, [.. mesh.Uv]);
    }
}
