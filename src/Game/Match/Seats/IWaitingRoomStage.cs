namespace PawBrawl.Match.Seats;

/// <summary>The stage that shows who has come.</summary>
public interface IWaitingRoomStage
{
    /// <summary>False as long as he cannot be shown, or is not to be.</summary>
    bool CheckCreateAvatarRendererState(NetworkPlayerStatus seat);
}
