using System.Numerics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Gradients;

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
        if (m_OutlineGo.Live()?.Get<Image>() is not { } image || Get<Area>() is not { } area) return;
        var around = image.Area;
        (around.AnchorMin, around.AnchorMax, around.Pivot) = (area.AnchorMin, area.AnchorMax, area.Pivot);
        (around.OffsetMin, around.OffsetMax) = (area.OffsetMin - new Vector2(m_Thickness), area.OffsetMax + new Vector2(m_Thickness));
        (image.Color, image.LowerColor, image.RightColor) = m_ColorType switch
        {
            EColorType.Linear => (m_Color, (Color?)null, (Color?)null),
            EColorType.HorizontalGradient => (m_Left, null, m_Right),
            _ => (m_Top, m_Bottom, null),
        };
    }

    protected override void OnEnabled() => m_OutlineGo.Live()?.SetActive(true);
    protected override void OnDisabled() => m_OutlineGo.Live()?.SetActive(false);
}
