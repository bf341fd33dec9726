using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Engine.Input;
using PawBrawl.Match.Fighters.Buddies.Invoking;
using PawBrawl.Match.Networked;

namespace PawBrawl.Match.Control;

/// <summary>
/// Keys 1, 2 and 3 are the player's buddies: hold one and point, let go and it comes there; Escape or the right mouse button
/// lets it be. While it is out, hold its key to call it back.
/// </summary>
public sealed class BuddyKeys : TQBehaviour
{
    EUnitType m_Unit = EUnitType.None;
    InvocationAim? m_Aim;
    float m_RecallTime;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (World.Loop.TryGet<InputDevices>() is not { } devices || !VoduzNetworker.IsMainPlayerSet || VoduzNetworker.MainPlayer is not { InNetworkPipeline: true } avatar) return;
        for (var unit = EUnitType.Buddy1; unit <= EUnitType.Buddy3; unit++)
            if (devices.WentDown(KeyOf(unit))) Begin(avatar, unit);
        if (m_Unit == EUnitType.None) return;
        if (avatar.Killed || devices.WentDown(EKey.Escape) || devices.WentDown(EKey.Mouse1)) End();
        else if (m_Aim != null) Aim(avatar, devices);
        else HoldToRecall(avatar, devices.IsHeld(KeyOf(m_Unit)));
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        End();
    }

    static EKey KeyOf(EUnitType unit) => EKey.Alpha1 + (unit - EUnitType.Buddy1);

    void Begin(VoduzNetworker avatar, EUnitType unit)
    {
        End();
        var view = avatar.GetInvokerView(unit);
        if (view == EBuddyInvokerUIState.Invocation && avatar.InvokersActivated) m_Aim = new InvocationAim(unit);
        else if (view != EBuddyInvokerUIState.Recall) return;
        (m_Unit, m_RecallTime) = (unit, 0);
    }

    void Aim(VoduzNetworker avatar, InputDevices devices)
    {
        if (GroundPointer.At(avatar, devices.Mouse) is { } place) m_Aim!.MoveTo(place);
        if (devices.IsHeld(KeyOf(m_Unit))) return;
        m_Aim!.Confirm();
        End();
    }

    void HoldToRecall(VoduzNetworker avatar, bool isHeld)
    {
        float needed = avatar.BuddyTeam.TryGetValue(m_Unit, out var slot) ? BuddyStatsRSD.Look(FriendlyID.Get(slot.IDBuddy!))?.RecallOrderDuration ?? 0 : 0;
        if (isHeld && (m_RecallTime += World.Clock.Delta) < needed) return;
        if (isHeld) PlayerControls.AskBuddy(m_Unit, EBuddyInvokerInput.Recall);
        End();
    }

    void End()
    {
        m_Aim?.Cancel();
        (m_Aim, m_Unit) = (null, EUnitType.None);
    }
}
