using PawBrawl.App.Cameras;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Match.Walking;
using PawBrawl.UI.Layout;

namespace PawBrawl.Match.Hud.Displays;

/// <summary>A part of the screen that turns glassy while somebody whom the player may see stands behind it; a button is whole while a pointer is on it.</summary>
public sealed class GivesWay : TQBehaviour, IPointerEnter, IPointerExit
{
    /// <summary>How much of it is left then, more of what must be found to be pressed; shares of the way that is left, a second; how high above his feet somebody is looked for.</summary>
    const float c_Left = 0.35f, c_LeftOfButton = 0.55f, c_Speed = 8, c_Settles = 0.02f, c_Waist = 0.7f;

    /// <summary>How near beside it somebody counts, as he is wider than his waist's middle, and how far he must then go: who stands at the edge makes nothing flicker.</summary>
    const float c_Near = 16, c_Far = 28;

    CanvasGroup m_Group = null!;
    bool m_IsButton, m_IsInTheWay, m_IsPointedAt;

    /// <summary>A fighter, or also a deposit. Who hides from the player is not given away.</summary>
    public static bool Covers(Area canvas, Rect rect, bool deposits = false)
    {
        if (!VoduzNetworker.IsMainPlayerSet || CameraManager.Camera is not { } camera) return false;
        var side = VoduzNetworker.MainPlayer.Team;
        foreach (var entity in EntityNetworker.Instances)
        {
            bool isSeen = entity switch
            {
                UnitNetworker unit => !unit.Killed && !unit.UnitHider.IsHiddenFrom(side),
                IDeposit deposit => deposits && deposit.Capacity > 0,
                _ => false,
            };
            if (isSeen && rect.Contains(CanvasUtility.WorldToCanvasPosition(canvas, camera, entity.Object.Position.Up(c_Waist)))) return true;
        }
        return false;
    }

    /// <summary>To be called once a frame.</summary>
    public static void Fade(CanvasGroup part, bool isInTheWay, bool isButton = false)
    {
        float missing = (!isInTheWay ? 1 : isButton ? c_LeftOfButton : c_Left) - part.Alpha;
        if (missing != 0) part.Alpha += MathF.Abs(missing) < c_Settles ? missing : missing * MathF.Min(1, c_Speed * World.Clock.Delta);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Group = Object.GetOrAdd<CanvasGroup>();
    }

    protected override void OnStart()
    {
        base.OnStart();
        m_IsButton = Get<Button>() != null;
    }

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        if (CanvasUtility.GameCanvas.Live()?.Area is not { } canvas) return;
        m_IsInTheWay = !m_IsPointedAt && Covers(canvas, CanvasUtility.RectOn(canvas, Get<Area>()!).Grow(m_IsInTheWay ? c_Far : c_Near));
        Fade(m_Group, m_IsInTheWay, m_IsButton);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        m_IsPointedAt = false;
    }

    /// <summary>Through what cannot be pressed one may aim.</summary>
    void IPointerEnter.OnPointerEnter(PointerEvent e) => m_IsPointedAt = m_IsButton;

    void IPointerExit.OnPointerExit(PointerEvent e) => m_IsPointedAt = false;
}
