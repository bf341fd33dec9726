namespace PawBrawl.Match.Flow;

/// <summary>What the stages of a match ask of the screen. Whoever draws it names himself here; a server has nobody.</summary>
public static class MatchScreens
{
    /// <summary>Everything on the screen.</summary>
    public static IMatchScreen? All { get => field is EngineObject shown && shown != null ? field : null; set; }

    /// <summary>What the player steers with.</summary>
    public static IControlsScreen? Controls { get => field is EngineObject shown && shown != null ? field : null; set; }
}

public interface IMatchScreen
{
    /// <summary>The player wants to leave the match.</summary>
    event Action? OnGameStopped;

    void Show();
    void Hide();

    /// <summary>The last whistle. Nothing lies over it.</summary>
    void LaunchFinishUI();
}

public interface IControlsScreen
{
    /// <summary>Clock, scores and goal as the match's rules want them.</summary>
    void SetupGameRuleUI();
    void SetEnableUI(bool enable);
    void Hide();
}
