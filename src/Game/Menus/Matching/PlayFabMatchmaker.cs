namespace PawBrawl.Menus.Matching;

/// <summary>Gets the player, or the party he leads, a match. One in each scene that has a menu manager.</summary>
public sealed partial class PlayFabMatchmaker : TQBehaviour
{
    public static PlayFabMatchmaker? Instance { get; private set; }

    /// <summary>Where the server of the found match stands.</summary>
    public static string? CurrentRegion { get; set; }

    /// <summary>Until a match is found, or there is a server, or there will be neither.</summary>
    public static bool IsMatchmaking { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (Instance.Live() != null) Object.Destroy();
        else Instance = this;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (ReferenceEquals(Instance, this)) Instance = null;
    }
}
