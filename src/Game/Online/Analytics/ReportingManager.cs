namespace PawBrawl.Online.Analytics;

/// <summary>A service that reports. The core scene has it; anywhere else <see cref="Instance"/> is one that says nothing, so callers need not ask.</summary>
public abstract class ReportingManager<T> : TQBehaviourManager<T> where T : ReportingManager<T>, new()
{
    static T? s_Silent;

    public static new T Instance => IsInstanciated ? TQBehaviourPersistantSingleton<T>.Instance : s_Silent.Live() ?? (s_Silent = new T());
}
