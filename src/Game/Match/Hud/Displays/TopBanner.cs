using PawBrawl.Engine.Interface;
using PawBrawl.UI.Layout;

namespace PawBrawl.Match.Hud.Displays;

/// <summary>Hangs from the top of the picture for a while. The plates of fighters stay below it.</summary>
public sealed class TopBanner : TQBehaviour
{
    static readonly List<TopBanner> s_Shown = [];

    public static IReadOnlyList<TopBanner> Shown => s_Shown;

    /// <summary>Who stands behind it is seen through it, name and all.</summary>
    public bool IsGlassy => Get<CanvasGroup>() is { Alpha: < 0.9f };

    /// <summary>What it covers, in the units of that canvas.</summary>
    public Rect RectOn(Area canvas) => CanvasUtility.RectOn(canvas, Get<Area>()!);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        s_Shown.Add(this);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        s_Shown.Remove(this);
    }
}
