namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>
/// What cameras draw into: finer than it is shown, so that edges come out smooth. The ground smooths its own edges and is dear,
/// so it is drawn aside, no finer than it is shown.
/// </summary>
public sealed class FinePicture
{
    FrameTarget? m_Scene, m_Ground;
    int m_ShownWidth, m_ShownHeight;

    public FrameTarget Scene => m_Scene!;

    /// <summary>Pixels of the scene for one that is shown.</summary>
    public float Fineness { get; private set; } = 1;

    /// <summary>Made when first asked for: many pictures show no ground.</summary>
    public FrameTarget Ground => FrameTarget.Fit(ref m_Ground, m_ShownWidth, m_ShownHeight);

    /// <param name="width">As it is shown.</param>
    /// <param name="height">As it is shown.</param>
    public void Fit(int width, int height, float fineness)
    {
        (m_ShownWidth, m_ShownHeight, Fineness) = (width, height, fineness);
        FrameTarget.Fit(ref m_Scene, (int)(width * fineness), (int)(height * fineness));
    }
}
