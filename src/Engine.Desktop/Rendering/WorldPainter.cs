using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>
/// Draws what every camera sees: those with a picture of their own first, then those on the screen, one over the other.
/// The interface draws after it, over the finished picture.
/// </summary>
public sealed class WorldPainter : LoopSystem
{
    /// <summary>Of pictures that are drawn once and kept.</summary>
    const float c_Finest = 2;

    readonly ViewPainter m_View;
    readonly FinalPass m_Final = new();
    readonly List<Camera> m_Cameras = [];
    readonly FinePicture m_Screen = new(), m_Aside = new();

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

        m_Screen.Fit((int)visuals.ScreenSize.X, (int)visuals.ScreenSize.Y, visuals.RenderScale);
        // Below a menu one pixel is enough. Things are still made and sent to the card, or they would be missing when it closes.
        bool isSkipped = World.Loop.TryGet<GameWindow>() is { SkipsPicture: true };
        bool isHidden = isSkipped || World.Loop.TryGet<UserInterface>() is { } ui && ui.HidesWorld();
        if (isHidden)
        {
            Rlgl.EnableScissorTest();
            Rlgl.Scissor(0, 0, 1, 1);
        }
        foreach (var camera in m_Cameras)
            if (camera.Target == null) m_View.Draw(camera, visuals, m_Screen);

        Rlgl.DisableDepthTest();
        m_Final.ToScreen(m_Screen.Scene, visuals);
        if (isHidden && !isSkipped) Rlgl.DisableScissorTest();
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

    void DrawTo(TargetTexture target, Camera camera, Visuals visuals)
    {
        m_Aside.Fit(target.Width, target.Height, camera.EnabledInHierarchy ? visuals.RenderScale : c_Finest);
        m_View.Draw(camera, visuals, m_Aside);
        Rlgl.DisableDepthTest();
        m_Final.ToTexture(m_Aside.Scene, Textures.TargetOf(target));
        Rlgl.EnableDepthTest();
    }
}
