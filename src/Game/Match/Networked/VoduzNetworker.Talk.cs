using PawBrawl.Backend.Requests;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Effects.Decals;
using PawBrawl.Match.Hud;
using PawBrawl.Match.Hud.Talk;
using PawBrawl.Match.Seats;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Networked;

/// <summary>What its player says to the others.</summary>
public sealed partial class VoduzNetworker
{
    const string c_CommsWheel = "CommsWheel";
    const float c_TalkTolerance = 0.1f;

    [Rpc(ENetworkRole.InputAuthority, ENetworkRole.StateAuthority)] public partial void RPC_CreateCommunication(string itemId);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.InputAuthority)] public partial void RPC_CommunicationRollback(float remainingTime);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_DisplayCommunicationAbovePlayerHead(string itemId, EInGameCommunicationVisibility visibility, float duration);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_DisplayCommunicationNextToMarker(string itemId, EInGameCommunicationVisibility visibility, float duration);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_DisplayCommunicationOnTopOfMarker(string itemId, EInGameCommunicationVisibility visibility, float duration);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_DisplayCommunicationDecal(string itemId);

    /// <summary>Only what lies on his wheel, and not too often.</summary>
    void ReceiveCreateCommunication(string itemId)
    {
        if (NetworkPlayerStatus.Live()?.CommsWheelItems.Contains(itemId) != true || CooldownController is not { } cooldowns) return;
        if (!cooldowns.IsReady(c_CommsWheel, c_TalkTolerance, returnTrueIfNotExist: true))
        {
            RPC_CommunicationRollback(cooldowns.GetRemainingTime(c_CommsWheel));
            return;
        }
        if (InGameCommunicationRSD.GetCommunicationTypeConfig(Communication.TypeOf(itemId)) is not { } row) return;
        cooldowns.RegisterCooldown(c_CommsWheel, row.CoolDownDuration);
        cooldowns.StartCooldown(c_CommsWheel);
        if (row.OnScreenDisplay == EInGameCommunicationOnScreenDisplay.CharacterAnimation) VoduzManager.StatePawBrawl?.StartEmote(itemId);
        else if (row.OnScreenDisplay == EInGameCommunicationOnScreenDisplay.DecalOnGround) RPC_DisplayCommunicationDecal(itemId);
        else if (row.OnScreenDisplay == EInGameCommunicationOnScreenDisplay.AbovePlayerHead) RPC_DisplayCommunicationAbovePlayerHead(itemId, row.OnScreenVisibility, row.EffectDuration);
        if (row.OffScreenDisplay == EInGameCommunicationOffScreenDisplay.OverlayRadarPortrait) RPC_DisplayCommunicationOnTopOfMarker(itemId, row.OffScreenVisibility, row.EffectDuration);
        else if (row.OffScreenDisplay == EInGameCommunicationOffScreenDisplay.NextToRadarPortrait) RPC_DisplayCommunicationNextToMarker(itemId, row.OffScreenVisibility, row.EffectDuration);
    }

    static void ReceiveCommunicationRollback(float remainingTime) => PawBrawlGameUI.Instance.Live()?.CommunicationRollback(remainingTime);

    void ReceiveDisplayCommunicationDecal(string itemId) => Get<SprayPainter>().Live()?.PaintASpray(itemId);

    void ReceiveDisplayCommunicationAbovePlayerHead(string itemId, EInGameCommunicationVisibility visibility, float duration)
    {
        if (IsSeenHere(visibility)) ArenaStats.Live()?.DisplayCommunication(FriendlyID.Get(itemId), duration);
    }

    void ReceiveDisplayCommunicationNextToMarker(string itemId, EInGameCommunicationVisibility visibility, float duration)
    {
        if (IsSeenHere(visibility)) PawBrawlGameUI.Instance.Live()?.DisplayCommunicationNextToMarker(UID, FriendlyID.Get(itemId), duration);
    }

    void ReceiveDisplayCommunicationOnTopOfMarker(string itemId, EInGameCommunicationVisibility visibility, float duration)
    {
        if (IsSeenHere(visibility)) PawBrawlGameUI.Instance.Live()?.DisplayCommunicationOnTopOfMarker(UID, FriendlyID.Get(itemId), duration);
    }

    bool IsSeenHere(EInGameCommunicationVisibility visibility) => IsMainPlayerSet && InGameCommunicationRSD.IsVisible(visibility, Team == MainPlayer.Team);
}
