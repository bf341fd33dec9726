namespace PawBrawl.Services.Packages;

/// <summary>Something the catalogue does over several frames. It ends on the main thread.</summary>
public sealed class AssetOperation
{
    Action<AssetOperation>? m_Completed;

    /// <summary>0 to 1.</summary>
    public float PercentComplete { get; internal set; }

    public bool IsDone { get; private set; }

    /// <summary>It ended well and was not released.</summary>
    public bool IsValid => Result != null && !IsReleased;

    public bool IsReleased { get; private set; }

    /// <summary>What was loaded; none before the end and after a failure.</summary>
    public object? Result { get; private set; }

    /// <summary>Calls back at the end, at once if that is past.</summary>
    public void OnCompleted(Action<AssetOperation> call)
    {
        if (IsDone) call(this);
        else m_Completed += call;
    }

    public void Release() => IsReleased = true;

    internal void Complete(object? result)
    {
        Result = result;
        PercentComplete = 1;
        IsDone = true;
        var call = m_Completed;
        m_Completed = null;
        call?.Invoke(this);
    }
}
