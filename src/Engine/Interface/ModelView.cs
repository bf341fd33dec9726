using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface.Drawing;

namespace PawBrawl.Engine.Interface;

/// <summary>
/// What a camera sees, inside of an area: models in menus and on cards. The picture follows the area's size in pixels.
/// Give the camera a clear background without opacity to let the menu show around the model.
/// </summary>
public sealed class ModelView : Graphic, ISized
{
    const int c_Largest = 2048;

    TargetTexture? m_Picture;

    [NotSetting]
    public Camera? Camera
    {
        get;
        set
        {
            if (field != null) field.Target = null;
            field = value;
            Fit();
        }
    }

    /// <summary>Draws each frame; otherwise only after <see cref="Refresh"/>.</summary>
    public bool IsLive { get; set; } = true;

    public void Refresh() => Camera.Live()?.Render();

    void ISized.OnSizeChanged() => Fit();

    protected internal override void Paint(Painter painter)
    {
        if (m_Picture != null) painter.Picture(m_Picture, Area.Rect, new Rect(0, 0, m_Picture.Width, m_Picture.Height), Color);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Fit();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        // Without a picture of its own it would draw over the whole screen.
        if (Camera != null) (Camera.Enabled, Camera.Target) = (false, null);
        m_Picture.Live()?.Release();
        m_Picture = null;
    }

    void Fit()
    {
        if (!IsAwake || Camera == null) return;
        var pixels = new Vector2(Area.Width, Area.Height) * (Area.Canvas.Live()?.ScaleFactor ?? 1) * 2;
        int width = Math.Clamp((int)pixels.X, 1, c_Largest), height = Math.Clamp((int)pixels.Y, 1, c_Largest);
        if (m_Picture == null || m_Picture.Width != width || m_Picture.Height != height)
        {
            m_Picture.Live()?.Release();
            m_Picture = new TargetTexture(width, height);
        }
        Camera.Target = m_Picture;
        Camera.Enabled = IsLive;
        if (!IsLive) Camera.Render();
        Redraw();
    }
}
