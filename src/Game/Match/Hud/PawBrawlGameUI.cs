using PawBrawl.App.Panels;

namespace PawBrawl.Match.Hud;

/// <summary>Everything on the screen during a match.</summary>
public sealed class PawBrawlGameUI : GameUI
{
    /// <summary>The player wants to leave the match.</summary>
    public event Action? OnGameStopped;

    public static PawBrawlGameUI? Instance { get; private set; }

    public void Show() => Object.SetActive(true);
    public void Hide() => Object.SetActive(false);
    public void StopCurrentGame() => OnGameStopped?.Invoke();

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (ReferenceEquals(Instance, this)) Instance = null;
    }
}
