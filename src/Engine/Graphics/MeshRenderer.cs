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
    readonly ModelMesh?[] m_Built = new ModelMesh?[3];
    int m_BuiltIn;
    readonly List<(ModelMesh Mesh, SceneObject?[] Bones)> m_Bones = [];
    bool m_IsStill;

    /// <summary>Address of a recipe such as "Characters/Vuzizo/Vuzizo". It is built on another thread and appears when ready.</summary>
    public string Model
    {
        get => m_Model;
        set
        {
            (m_Model, m_Mesh) = (value, null);
            Array.Clear(m_Built);
        }
    }

    /// <summary>In place of a recipe.</summary>
    [NotSetting]
    public ModelMesh? Mesh
    {
        get => m_Mesh;
        set => (m_Mesh, m_Model) = (value, "");
    }

    public EMeshRole Role
    {
        get;
        set
        {
            field = value;
            if (!IsAwake || m_IsStill == (value == EMeshRole.Scenery)) return;
            OnDisabled();
            OnEnabled();
        }
    }

    public bool CastsShadow { get; set; } = true;

    /// <summary>The mesh in the wanted detail. None while it is being built, or when it is missing (logged once).</summary>
    public ModelMesh? MeshAt(EModelDetail detail)
    {
        if (m_Mesh != null || m_Model.Length == 0) return m_Mesh;
        var visuals = Visuals.Current;
        if (m_BuiltIn != visuals.ModelsVersion)
        {
            Array.Clear(m_Built);
            m_BuiltIn = visuals.ModelsVersion;
        }
        return m_Built[(int)detail] ??= visuals.MeshOf(m_Model, detail);
    }

    public override (Vector3 Centre, float Radius) Bounds
    {
        get
        {
            var world = Object.WorldMatrix;
            // A picture may be taken as soon as the finest mesh is there, which can be before this one.
            if ((MeshAt(EModelDetail.Match) ?? m_Built[(int)EModelDetail.Lobby]) is not { } mesh) return (world.Translation, 1);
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
        if (mesh.Bones.Length < 2 || (object?)Skeleton == null) return false;
        var bones = BonesOf(mesh);
        var own = Object.WorldMatrix;
        for (int i = 0; i < bones.Length; i++)
        {
            if ((object?)bones[i] == null) { pose[i] = mesh.Bones[i].Parent is >= 0 and var p ? pose[p] : own; continue; }
            pose[i] = bones[i]!.WorldMatrix;
            pose[i].Translation -= Vector3.TransformNormal(mesh.Bones[i].Pivot, pose[i]);
        }
        return true;
    }

    /// <summary>What it bends with: the nearest skeleton on its object or above.</summary>
    [NotSetting]
    public Skeleton? Skeleton { get; private set; }

    protected override void OnEnabled()
    {
        Skeleton = Object.GetAbove<Skeleton>();
        m_Bones.Clear();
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

    /// <summary>A few meshes take turns: coarse ones for shadows, fine ones when it is near.</summary>
    SceneObject?[] BonesOf(ModelMesh mesh)
    {
        foreach (var known in m_Bones)
            if (ReferenceEquals(known.Mesh, mesh)) return known.Bones;
        const int c_Most = 6;
        if (m_Bones.Count == c_Most) m_Bones.RemoveAt(0);
        var bones = Array.ConvertAll(mesh.Bones, bone => Skeleton!.Find(bone.Name));
        m_Bones.Add((mesh, bones));
        return bones;
    }
}
