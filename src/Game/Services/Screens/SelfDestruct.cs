namespace PawBrawl.Services.Screens;

/// <summary>Destroys its object after a while; never for 0. Waits for its first user.</summary>
public sealed class SelfDestruct : Component
{
    /// <summary>Seconds of game time.</summary>
    public float selfdestruct_in { get; set; } = 4;

    protected override void OnStart()
    {
        if (selfdestruct_in != 0) Object.Destroy(selfdestruct_in);
    }
}
