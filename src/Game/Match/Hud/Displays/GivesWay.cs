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
    /// <summary>How opaque it is while somebody stands behind it. The player must still find a button.</summary>
    const float c_Glassy = 0.35f, c_GlassyButton = 0.55f;

    /// <summary>Part of what is missing that it changes by in a second; what is less than the other is none.</summary>
    const float c_Speed = 8, c_Settles = 0.02f;

    /// <summary>Height above his feet at which somebody is looked for.</summary>
    const float c_Waist = 0.7f;

    /// <summary>Units beside it at which somebody counts as behind it, since he has a width, and at which he no longer does: more, or it would flicker when he stands at the edge.</summary>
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
        float missing = (!isInTheWay ? 1 : isButton ? c_GlassyButton : c_Glassy) - part.Alpha;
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
