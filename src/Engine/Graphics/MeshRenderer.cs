using System.Numerics;
using PawBrawl.Engine.Models;

namespace PawBrawl.Engine.Graphics;

public enum EMeshRole
{
    /// <summary>Characters, weapons and pick-ups: outline and rim light make them pop.</summary>
    Actor,

    /// <summary>Things of the scene that may move.</summary>
    Prop,

    /// <summary>Stands still for as long as it is there, and is joined with its neighbours to a few large meshes.</summary>
    Scenery,
}

/// <summary>Shows a model: a recipe by its address, or a mesh made by the game.</summary>
public class MeshRenderer : Renderer
{
    string m_Model = "";
    ModelMesh? m_Mesh;
    Skeleton? m_Skeleton;
    SceneObject?[] m_Bones = [];
    ModelMesh? m_BonesOf;
    bool m_IsStill;

    /// <summary>Address of a recipe such as "Characters/Vuzizo/Vuzizo". It is built on another thread and appears when ready.</summary>
    public string Model
    {
        get => m_Model;
        set => (m_Model, m_Mesh) = (value, null);
    }

    /// <summary>In place of a recipe.</summary>
    [NotSetting]
    public ModelMesh? Mesh
    {
        get => m_Mesh;
        set => (m_Mesh, m_Model) = (value, "");
    }

    public EMeshRole Role { get; set; }

    public bool CastsShadow { get; set; } = true;

    /// <summary>The mesh in the wanted detail. None while it is being built, or when it is missing (logged once).</summary>
    public ModelMesh? MeshAt(EModelDetail detail) =>
        m_Mesh ?? (m_Model.Length > 0 ? Visuals.Current.MeshOf(m_Model, detail) : null);

    public override (Vector3 Centre, float Radius) Bounds
    {
        get
        {
            var world = Object.WorldMatrix;
            if (MeshAt(EModelDetail.Match) is not { } mesh) return (world.Translation, 1);
            var size = new Vector3(
                new Vector3(world.M11, world.M12, world.M13).LengthSquared(),
                new Vector3(world.M21, world.M22, world.M23).LengthSquared(),
                new Vector3(world.M31, world.M32, world.M33).LengthSquared());
            float scale = MathF.Sqrt(MathF.Max(size.X, MathF.Max(size.Y, size.Z)));
            float reach = mesh.Bones.Length > 1 ? 0.8f : 0.5f; // limbs swing out of the resting box
            return (Vector3.Transform((mesh.Min + mesh.Max) / 2, world), (mesh.Max - mesh.Min).Length() * reach * scale);
        }
    }

    /// <summary>
    /// Where the mesh's bones carry it: from the model at rest to the world. False for a stiff mesh, which simply stands
    /// where its object does.
    /// </summary>
    public bool TryPose(ModelMesh mesh, Span<Matrix4x4> pose)
    {
        if (mesh.Bones.Length < 2) return false;
        if (m_BonesOf != mesh) FindBones(mesh);
        if ((object?)m_Skeleton == null) return false;
        var own = Object.WorldMatrix;
        for (int i = 0; i < mesh.Bones.Length; i++)
        {
            if ((object?)m_Bones[i] == null) { pose[i] = mesh.Bones[i].Parent is >= 0 and var p ? pose[p] : own; continue; }
            pose[i] = m_Bones[i]!.WorldMatrix;
            var pivot = mesh.Bones[i].Pivot;
            pose[i].Translation -= Vector3.TransformNormal(pivot, pose[i]);
        }
        return true;
    }

    protected override void OnEnabled()
    {
        m_BonesOf = null;
        m_IsStill = Role == EMeshRole.Scenery;
        if (!m_IsStill) { base.OnEnabled(); return; }
        Visuals.Current.Scenery.Add(this);
        Visuals.Current.SceneryVersion++;
    }

    protected override void OnDisabled()
    {
        if (!m_IsStill) { base.OnDisabled(); return; }
        Visuals.Current.Scenery.Remove(this);
        Visuals.Current.SceneryVersion++;
    }

    void FindBones(ModelMesh mesh)
    {
        m_BonesOf = mesh;
        m_Skeleton = Object.GetAbove<Skeleton>();
        m_Bones = Array.ConvertAll(mesh.Bones, bone => m_Skeleton != null ? m_Skeleton.Find(bone.Name) : null);
    }
}
