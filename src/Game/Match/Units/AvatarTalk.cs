using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Stage;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Units;

/// <summary>What an avatar's player says to the others.</summary>
public sealed partial class AvatarTalk : AvatarPart
{
    const string c_CommsWheel = "CommsWheel";
    const float c_TalkTolerance = 0.1f;

    /// <summary>On every peer that may see it: where, which item, how long.</summary>
    public event Action<EWordPlace, string, float>? OnCommunication;
    public event Action<string>? OnSpray;

    /// <summary>On its player's own program: he has to wait for so many seconds.</summary>
    public event Action<float>? OnCommunicationRollback;

    [Rpc(ENetworkRole.InputAuthority, ENetworkRole.StateAuthority)] public partial void RPC_CreateCommunication(string itemId);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.InputAuthority)] public partial void RPC_CommunicationRollback(float remainingTime);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_DisplayCommunicationAbovePlayerHead(string itemId, EInGameCommunicationVisibility visibility, float duration);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_DisplayCommunicationNextToMarker(string itemId, EInGameCommunicationVisibility visibility, float duration);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_DisplayCommunicationOnTopOfMarker(string itemId, EInGameCommunicationVisibility visibility, float duration);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)] public partial void RPC_DisplayCommunicationDecal(string itemId);

    /// <summary>Only what lies on his wheel, and not too often.</summary>
    void ReceiveCreateCommunication(string itemId)
    {
        if (Avatar.Seat?.CommsWheelItems.Contains(itemId) != true || Avatar.CooldownController is not { } cooldowns) return;
        if (!cooldowns.IsReady(c_CommsWheel, c_TalkTolerance, returnTrueIfNotExist: true))
        {
            RPC_CommunicationRollback(cooldowns.GetRemainingTime(c_CommsWheel));
            return;
        }
        if (InGameCommunicationRSD.GetCommunicationTypeConfig(Communication.TypeOf(itemId)) is not { } row) return;
        cooldowns.RegisterCooldown(c_CommsWheel, row.CoolDownDuration);
        cooldowns.StartCooldown(c_CommsWheel);
        if (row.OnScreenDisplay == EInGameCommunicationOnScreenDisplay.CharacterAnimation) Avatar.VoduzManager.StatePawBrawl?.StartEmote(itemId);
        else if (row.OnScreenDisplay == EInGameCommunicationOnScreenDisplay.DecalOnGround) RPC_DisplayCommunicationDecal(itemId);
        else if (row.OnScreenDisplay == EInGameCommunicationOnScreenDisplay.AbovePlayerHead) RPC_DisplayCommunicationAbovePlayerHead(itemId, row.OnScreenVisibility, row.EffectDuration);
        if (row.OffScreenDisplay == EInGameCommunicationOffScreenDisplay.OverlayRadarPortrait) RPC_DisplayCommunicationOnTopOfMarker(itemId, row.OffScreenVisibility, row.EffectDuration);
        else if (row.OffScreenDisplay == EInGameCommunicationOffScreenDisplay.NextToRadarPortrait) RPC_DisplayCommunicationNextToMarker(itemId, row.OffScreenVisibility, row.EffectDuration);
    }

    void ReceiveCommunicationRollback(float remainingTime) => OnCommunicationRollback?.Invoke(remainingTime);
    void ReceiveDisplayCommunicationDecal(string itemId) => OnSpray?.Invoke(itemId);
    void ReceiveDisplayCommunicationAbovePlayerHead(string itemId, EInGameCommunicationVisibility visibility, float duration) => Say(EWordPlace.AboveHead, itemId, visibility, duration);
    void ReceiveDisplayCommunicationNextToMarker(string itemId, EInGameCommunicationVisibility visibility, float duration) => Say(EWordPlace.NextToMarker, itemId, visibility, duration);
    void ReceiveDisplayCommunicationOnTopOfMarker(string itemId, EInGameCommunicationVisibility visibility, float duration) => Say(EWordPlace.OnMarker, itemId, visibility, duration);

    void Say(EWordPlace place, string itemId, EInGameCommunicationVisibility visibility, float duration)
    {
        if (VoduzNetworker.IsMainPlayerSet && InGameCommunicationRSD.IsVisible(visibility, Avatar.Team == VoduzNetworker.MainPlayer.Team)) OnCommunication?.Invoke(place, itemId, duration);
    }
}

/// <summary>Where a player's words are read.</summary>
public enum EWordPlace
{
    AboveHead,
    NextToMarker,
    OnMarker,
}

public static class AvatarTalkNames
{
    extension(VoduzNetworker avatar)
    {
        public void RPC_CreateCommunication(string itemId) => avatar.Talk.RPC_CreateCommunication(itemId);
        public void RPC_DisplayCommunicationDecal(string itemId) => avatar.Talk.RPC_DisplayCommunicationDecal(itemId);
    }
}
