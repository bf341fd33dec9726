using PawBrawl.Engine.Graphics;
using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>
/// Draws what every camera sees: those with a picture of their own first, then those on the screen, one over the other.
/// The interface draws after it, over the finished picture.
/// </summary>
public sealed class WorldPainter : LoopSystem
{
    readonly ViewPainter m_View;
    readonly FinalPass m_Final = new();
    readonly List<Camera> m_Cameras = [];
    FrameTarget? m_Screen, m_Aside;

    public WorldPainter() => m_View = new ViewPainter(Textures);

    public GpuTextures Textures { get; } = new();

    /// <summary>Whether the last picture lacked something that other threads are still making.</summary>
    public bool IsIncomplete { get; private set; } = true;

    protected override void Draw()
    {
        var visuals = Visuals.Current;
        visuals.IsWaiting = false;
        Textures.Clean();
        m_View.Update(visuals);

        Rlgl.DrawRenderBatchActive();
        Rlgl.DisableColorBlend();
        Rlgl.EnableDepthTest();
        Rlgl.EnableBackfaceCulling();

        Choose(visuals);
        foreach (var camera in m_Cameras)
            if (camera.Target is { } target) DrawTo(target, camera, visuals);
        if (visuals.Reads.Count > 0) visuals.Answer(Textures.Read);

        var size = visuals.ScreenSize * visuals.RenderScale;
        Fit(ref m_Screen, (int)size.X, (int)size.Y);
        foreach (var camera in m_Cameras)
            if (camera.Target == null) m_View.Draw(camera, visuals, m_Screen!);

        Rlgl.DisableDepthTest();
        m_Final.ToScreen(m_Screen!, visuals);
        Rlgl.EnableColorBlend();
        IsIncomplete = visuals.IsWaiting || m_View.IsBusy(visuals);
    }

    void Choose(Visuals visuals)
    {
        m_Cameras.Clear();
        m_Cameras.AddRange(visuals.Cameras);
        foreach (var asked in visuals.Asked)
            if (asked != null && !m_Cameras.Contains(asked)) m_Cameras.Add(asked);
        visuals.Asked.Clear();
        m_Cameras.Sort(static (a, b) => a.Order.CompareTo(b.Order));
    }

    /// <summary>Drawn at twice the size and brought down, like the screen.</summary>
    void DrawTo(TargetTexture target, Camera camera, Visuals visuals)
    {
        Fit(ref m_Aside, target.Width * 2, target.Height * 2);
        m_View.Draw(camera, visuals, m_Aside!);
        Rlgl.DisableDepthTest();
        m_Final.ToTexture(m_Aside!, Textures.TargetOf(target));
        Rlgl.EnableDepthTest();
    }

    static void Fit(ref FrameTarget? target, int width, int height)
    {
        if (target != null && target.Width == width && target.Height == height) return;
        target?.Unload();
        target = new FrameTarget(width, height);
    }
}
