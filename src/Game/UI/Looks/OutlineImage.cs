using System.Numerics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Looks;

public enum EColorType { Linear, HorizontalGradient, VerticalGradient }

/// <summary>
/// A coloured edge around the image beside it: another image of the same shape, written before it so that it lies behind.
/// It takes this one's place, a little larger, and is shown as long as this is enabled.
/// </summary>
public sealed class OutlineImage : Component
{
    public const string c_OutlineName = "OutlineImage";

    [Setting] float m_Thickness = 5;
    [Setting] EColorType m_ColorType;
    [Setting] Color m_Color = Color.White;
    [Setting] Color m_Top = Color.White;
    [Setting] Color m_Bottom = Color.White;
    [Setting] Color m_Left = Color.White;
    [Setting] Color m_Right = Color.White;
    [Setting] SceneObject? m_OutlineGo;

    protected override void OnCreate()
    {
        if (m_OutlineGo == null) m_OutlineGo = Object.Parent.Live()?.FindPath(c_OutlineName);
        if (m_OutlineGo.Live()?.Get<Image>() is not { } image) return;
        (image.Color, image.LowerColor, image.RightColor) = m_ColorType switch
        {
            EColorType.Linear => (m_Color, (Color?)null, (Color?)null),
            EColorType.HorizontalGradient => (m_Left, null, m_Right),
            _ => (m_Top, m_Bottom, null),
        };
    }

    /// <summary>Rows may have moved the image in this frame.</summary>
    protected override void OnLateUpdate()
    {
        if (m_OutlineGo.Live()?.Get<Area>() is not { } around || Get<Area>() is not { } area) return;
        var size = new Vector2(area.Width + 2 * m_Thickness, area.Height + 2 * m_Thickness);
        if (around.Pivot != area.Pivot) around.Pivot = area.Pivot;
        if (around.Width != size.X || around.Height != size.Y) around.SetSize(size);
        if (around.Object.LocalPosition != Object.LocalPosition) around.Object.LocalPosition = Object.LocalPosition;
    }

    protected override void OnEnabled() => m_OutlineGo.Live()?.SetActive(true);
    protected override void OnDisabled() => m_OutlineGo.Live()?.SetActive(false);
}
