using PawBrawl.Engine.Content;

namespace PawBrawl.Engine;

/// <summary>A copy that is made bit by bit, as a large tree takes longer than a picture may, and comes into the world whole.</summary>
public sealed class SlowCopy
{
    /// <summary>Objects and components that are made in a frame: one to three milliseconds. The same everywhere, so that things take their course alike on every machine.</summary>
    internal const int c_FrameShare = 500;

    readonly Copier m_Copier;

    public SlowCopy(SceneObject source) => (Source, m_Copier) = (source, Copier.Of([source]));

    public SceneObject Source { get; }

    /// <summary>Nothing is missing.</summary>
    public bool IsWhole { get; private set; }

    /// <summary>To be called once a frame.</summary>
    public void GoOn() => IsWhole = m_Copier.GoOn(c_FrameShare);

    /// <summary>Makes at once what is still missing. To be called once.</summary>
    public SceneObject Finish(SceneObject? parent = null, bool keepName = false)
    {
        m_Copier.GoOn(int.MaxValue);
        return SceneObject.Enter(m_Copier.Copies[0], parent, keepName);
    }
}
