using System.Numerics;
using PawBrawl.Engine.Animation;

namespace PawBrawl.Engine.Graphics;

/// <summary>
/// Makes the bones and anchors of a model as objects below its own, called as in the recipe. Clips and the game move
/// them; every <see cref="MeshRenderer"/> on or below this object bends with those that it knows by name.
/// </summary>
public sealed class Skeleton : Component
{
    readonly Dictionary<string, SceneObject> m_Bones = [];

    /// <summary>Address of the recipe that has the bones.</summary>
    public string Model { get; set; } = "";

    public SceneObject? Find(string bone) => m_Bones.GetValueOrDefault(bone);

    protected override void OnCreate()
    {
        if (Model.Length == 0) return;
        var recipe = Visuals.Current.RecipeOf(Model);
        var bones = new SceneObject[recipe.Bones.Count];
        for (int i = 0; i < bones.Length; i++)
        {
            var (name, parent, pivot) = recipe.Bones[i];
            bones[i] = Make(name, parent < 0 ? Object : bones[parent], parent < 0 ? pivot : pivot - recipe.Bones[parent].Pivot);
        }
        foreach (var anchor in recipe.Anchors) Make(anchor.Name, bones[anchor.Bone], anchor.Position - recipe.Bones[anchor.Bone].Pivot);
        Object.GetAbove<Animator>()?.Rebind();
    }

    /// <summary>A template may hold some of them already, with more hanging on them.</summary>
    SceneObject Make(string name, SceneObject parent, Vector3 place)
    {
        var o = parent.FindPath(name);
        if (o == null) o = new SceneObject(name, parent) { LocalPosition = place, Layer = Object.Layer };
        return m_Bones[name] = o;
    }
}
