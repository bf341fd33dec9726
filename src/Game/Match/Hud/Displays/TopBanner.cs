using System.Numerics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Match.Hud.Displays;

/// <summary>Hangs from the top of the picture for a while. The plates of fighters stay below it.</summary>
public sealed class TopBanner : TQBehaviour
{
    static readonly List<TopBanner> s_Shown = [];

    public static IReadOnlyList<TopBanner> Shown => s_Shown;

    /// <summary>What it covers, in the units of that canvas.</summary>
    public Rect RectOn(Area canvas)
    {
        var own = Get<Area>()!.Rect;
        Vector3 min = canvas.Object.ToLocal(Object.ToWorld(new(own.Min, 0))), max = canvas.Object.ToLocal(Object.ToWorld(new(own.Max, 0)));
        return Rect.Between(min.XY(), max.XY());
    }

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
