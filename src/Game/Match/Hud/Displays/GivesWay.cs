using PawBrawl.App.Cameras;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Match.Walking;
using PawBrawl.UI.Layout;

namespace PawBrawl.Match.Hud.Displays;

/// <summary>A part of the screen that turns glassy while somebody whom the player may see stands behind it.</summary>
public sealed class GivesWay : TQBehaviour
{
    /// <summary>How much of it is left then; shares of the way that is left, a second; how high above his feet somebody is looked for.</summary>
    const float c_Left = 0.35f, c_Speed = 8, c_Settles = 0.02f, c_Waist = 0.7f;

    CanvasGroup m_Group = null!;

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
    public static void Fade(CanvasGroup part, bool isInTheWay)
    {
        float missing = (isInTheWay ? c_Left : 1) - part.Alpha;
        if (missing != 0) part.Alpha += MathF.Abs(missing) < c_Settles ? missing : missing * MathF.Min(1, c_Speed * World.Clock.Delta);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Group = Object.GetOrAdd<CanvasGroup>();
    }

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        if (CanvasUtility.GameCanvas.Live()?.Area is { } canvas) Fade(m_Group, Covers(canvas, CanvasUtility.RectOn(canvas, Get<Area>()!)));
    }
}
