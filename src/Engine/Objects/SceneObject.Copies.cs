using System.Numerics;
using PawBrawl.Engine.Content;

namespace PawBrawl.Engine;

public sealed partial class SceneObject
{
    const string c_CopyMark = "(Clone)";

    /// <summary>
    /// Copies this object and all below it. The copy's creation hooks run inside this call when it becomes active; its
    /// first-frame hooks later, so the caller can still set it up.
    /// </summary>
    /// <param name="parent">None puts it at the top of the active scene.</param>
    /// <param name="keepName">Copies of templates otherwise carry "(Clone)".</param>
    public SceneObject Copy(SceneObject? parent = null, bool keepName = false) => Enter(Copier.Copy(this), parent, keepName);

    /// <summary>Copies to a place in the world.</summary>
    public SceneObject Copy(Vector3 position, Quaternion rotation, SceneObject? parent = null, bool keepName = false)
    {
        var copy = Copier.Copy(this);
        copy.LocalRotation = parent != null ? Quaternion.Inverse(parent.Rotation) * rotation : rotation;
        copy.LocalPosition = parent != null ? parent.ToLocal(position) : position;
        return Enter(copy, parent, keepName);
    }

    internal Copier CopyChildren() => Copier.Of(m_Children);

    internal void TakeOver(SceneObject source)
    {
        Layer = source.Layer;
        Tag = source.Tag;
        m_Active = source.m_Active;
        (LocalPosition, LocalRotation, LocalScale) = (source.LocalPosition, source.LocalRotation, source.LocalScale);
    }

    internal static SceneObject Enter(SceneObject copy, SceneObject? parent, bool keepName)
    {
        if (!keepName) copy.Name += c_CopyMark;
        if (parent != null) copy.SetParent(parent, keepWorld: false);
        else copy.MoveTo(World.Scenes.Active);
        return copy;
    }
}
