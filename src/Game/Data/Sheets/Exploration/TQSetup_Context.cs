namespace PawBrawl.Data.Sheets.Exploration;

/// <summary>Which levels exist: those of the game, or a developer's as well.</summary>
public sealed class TQSetup_Context : TQBehaviourManager<TQSetup_Context>
{
    public static event Action<ELevelContext>? OnLevelContextChanged;

    public ELevelContext LevelContext
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            OnLevelContextChanged?.Invoke(value);
        }
    } = ELevelContext.Game;

    /// <summary>All as long as nobody made the service; setting it then does nothing.</summary>
    public static ELevelContext CurrentLevelContext
    {
        get => IsInstanciated ? Instance.LevelContext : ELevelContext.All;
        set
        {
            if (IsInstanciated) Instance.LevelContext = value;
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (IsRegistered) OnLevelContextChanged?.Invoke(LevelContext);
    }
}
