using PawBrawl.Engine.Content;

namespace PawBrawl.Engine;

/// <summary>A copy that is made bit by bit, as a large tree takes longer than a picture may, and comes into the world whole.</summary>
public sealed class SlowCopy
{
    readonly Copier m_Copier;

    public SlowCopy(SceneObject source) => (Source, m_Copier) = (source, Copier.Of([source]));

    public SceneObject Source { get; }

    /// <summary>Nothing is missing.</summary>
    public bool IsWhole { get; private set; }

    public void GoOn(TimeSpan time) => IsWhole = m_Copier.GoOn(time);

    /// <summary>Makes at once what is still missing. To be called once.</summary>
    public SceneObject Finish(SceneObject? parent = null, bool keepName = false)
    {
        GoOn(TimeSpan.MaxValue);
        return SceneObject.Enter(m_Copier.Copies[0], parent, keepName);
    }
}
