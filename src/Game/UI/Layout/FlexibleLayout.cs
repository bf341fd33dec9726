using System.Numerics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Layout;

/// <summary>Follows the screen; or one of the two, whatever the screen is.</summary>
public enum ELayoutOrientation { None = -1, Landscape, Portrait, Count }

/// <summary>
/// Keeps two sets of values for an element, one for upright screens and one for wide ones. A square one counts as upright.
/// Waits for its first user; screens take <c>Row</c>, <c>Column</c> and <c>Grid</c>.
/// </summary>
public abstract class FlexibleLayout : TQBehaviour
{
    [Setting] ELayoutOrientation m_ForceMode = ELayoutOrientation.None;
    Vector2 m_LastScreenSize;

    protected Area Area => Get<Area>()!;

    public abstract void SetPortrait();
    public abstract void SetLandscape();

    public void Refresh()
    {
        var screen = World.Get<UserInterface>().ScreenSize;
        if (m_ForceMode == ELayoutOrientation.Landscape || m_ForceMode == ELayoutOrientation.None && screen.Y < screen.X) SetLandscape();
        else SetPortrait();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var screen = World.Get<UserInterface>().ScreenSize;
        if (screen == m_LastScreenSize) return;
        m_LastScreenSize = screen;
        Refresh();
    }
}
