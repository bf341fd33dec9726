using PawBrawl.Engine.Graphics;

namespace PawBrawl.Services;

public static partial class Helpers
{
    /// <summary>Tells the drawing that an object and all below it will not move any more.</summary>
    public static void MakeStaticHierarchy(SceneObject obj)
    {
        foreach (var component in obj.Components)
            if (component is MeshRenderer renderer) renderer.Role = EMeshRole.Scenery;
        foreach (var child in obj.Children) MakeStaticHierarchy(child);
    }
}
