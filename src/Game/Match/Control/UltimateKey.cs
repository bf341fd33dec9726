using PawBrawl.Engine.Input;
using PawBrawl.Match.Networked;

namespace PawBrawl.Match.Control;

/// <summary>Q is the player's ultimate: hold it and point, let go and it comes there; Escape or the right mouse button lets it be.</summary>
public sealed class UltimateKey : TQBehaviour
{
    UltimateAim? m_Aim;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (World.Loop.TryGet<InputDevices>() is not { } devices || !VoduzNetworker.IsMainPlayerSet || VoduzNetworker.MainPlayer is not { InNetworkPipeline: true } avatar) return;
        if (devices.WentDown(EKey.Q) && !avatar.Killed && avatar.UltimateCharge >= avatar.UltimateChargeCost) m_Aim ??= new UltimateAim();
        if (m_Aim == null) return;
        if (GroundPointer.At(avatar, devices.Mouse) is { } place) m_Aim.MoveTo(place);
        if (avatar.Killed || devices.WentDown(EKey.Escape) || devices.WentDown(EKey.Mouse1)) End();
        else if (!m_Aim.IsAimed || !devices.IsHeld(EKey.Q))
        {
            m_Aim.Confirm();
            m_Aim = null;
        }
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        End();
    }

    void End()
    {
        m_Aim?.Cancel();
        m_Aim = null;
    }
}
