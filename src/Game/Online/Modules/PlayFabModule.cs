using PawBrawl.Backend.Hosted;

namespace PawBrawl.Online.Modules;

/// <summary>
/// One of the pieces in which the player's data comes after a login: asked for, then made into records. Answers that belong to an
/// earlier player, or that a newer one has overtaken, change nothing.
/// </summary>
public abstract class PlayFabModule
{
    public event Action<PlayFabModule, string?>? DownloadSuccess;
    public event Action<PlayFabModule, PlayFabError>? DownloadError;
    public event Action<PlayFabModule, string?>? InitializationSuccess;
    public event Action<PlayFabModule, PlayFabError>? InitializationError;
    public event Action<PlayFabModule, string?>? RefreshSuccess;

    public abstract string Name { get; }

    /// <summary>Ends in one of the two events, unless another download or <see cref="Clear"/> comes first.</summary>
    public abstract void Download();

    /// <summary>Makes records of what was downloaded.</summary>
    public abstract void Initialize();

    /// <summary>Both steps again. Calls back exactly one of the two.</summary>
    public abstract void Refresh(Action? onSuccess, Action<PlayFabError>? onError);

    /// <summary>Nobody is signed in.</summary>
    public abstract void Clear();

    protected void RaiseDownloadSuccess(string? message) => DownloadSuccess?.Invoke(this, message);
    protected void RaiseDownloadError(PlayFabError error) => DownloadError?.Invoke(this, error);
    protected void RaiseInitializationSuccess(string? message) => InitializationSuccess?.Invoke(this, message);
    protected void RaiseInitializationError(PlayFabError error) => InitializationError?.Invoke(this, error);
    protected void RaiseRefreshSuccess() => RefreshSuccess?.Invoke(this, "Module refresh");
}

/// <typeparam name="T">The records.</typeparam>
public abstract class PlayFabModule<T> : PlayFabModule where T : class
{
    public bool IsDataReady { get; protected set; }
    public T? Data { get; protected set; }
}

/// <typeparam name="TAnswer">What the service gives.</typeparam>
public abstract class PlayFabModule<T, TAnswer> : PlayFabModule<T> where T : class where TAnswer : class
{
    const int c_Unsure = -1;

    TAnswer? m_Answer;
    int m_Load, m_Refresh, m_NewestRefresh, m_Running;

    /// <summary>A moment for <see cref="IsUntouchedSince"/>.</summary>
    public int Moment => m_Running == 0 ? m_Refresh : c_Unsure;

    /// <summary>Nothing was asked for anew since then: the records have none of what the services have booked after it.</summary>
    public bool IsUntouchedSince(int moment) => moment != c_Unsure && moment == Moment;

    /// <summary>The kind of error when the answer makes no sense.</summary>
    protected virtual EPlayFabError ErrorCode => EPlayFabError.JsonParseError;

    /// <summary>For the log.</summary>
    protected virtual string? Describe(TAnswer answer) => null;

    /// <summary>A request that fails does so with a <see cref="PlayFabException"/>.</summary>
    protected abstract Task<TAnswer> Request();

    /// <param name="held">The records so far, which may be filled again.</param>
    protected abstract T Build(TAnswer answer, T? held);

    /// <summary>What is left of the records after a refresh that failed: what there was a moment ago stays.</summary>
    protected virtual T? AfterFailure(T? held)
    {
        IsDataReady = held != null;
        return held;
    }

    public override async void Download()
    {
        int load = ++m_Load;
        IsDataReady = false;
        TAnswer answer;
        try
        {
            answer = await Request();
        }
        catch (PlayFabException e)
        {
            if (load != m_Load) return;
            m_Answer = null;
            RaiseDownloadError(e.Error);
            return;
        }
        if (load != m_Load) return;
        m_Answer = answer;
        RaiseDownloadSuccess(Describe(answer));
    }

    public override void Initialize()
    {
        if (Take(m_Answer, "initialization") is { } error) RaiseInitializationError(error);
        else RaiseInitializationSuccess(null);
    }

    public override async void Refresh(Action? onSuccess, Action<PlayFabError>? onError)
    {
        int load = m_Load, refresh = ++m_Refresh;
        m_Running++;
        IsDataReady = false;
        PlayFabError? error = null;
        TAnswer? answer = null;
        try
        {
            answer = await Request();
        }
        catch (PlayFabException e)
        {
            error = e.Error;
        }
        m_Running--;
        if (load != m_Load) error = new(EPlayFabError.ConnectionError, $"{Name}: another player has signed in meanwhile.");
        else if (error != null) Data = AfterFailure(Data);
        else if (refresh > m_NewestRefresh)
        {
            m_NewestRefresh = refresh;
            error = Take(answer, "refresh");
        }

        if (error != null) onError?.Invoke(error);
        else
        {
            onSuccess?.Invoke();
            RaiseRefreshSuccess();
        }
    }

    public override void Clear()
    {
        m_Load++;
        IsDataReady = false;
        m_Answer = null;
        Data = null;
    }

    PlayFabError? Take(TAnswer? answer, string step)
    {
        try
        {
            Data = Build(answer ?? throw new InvalidOperationException("Nothing has been downloaded."), Data);
            IsDataReady = true;
            return null;
        }
        catch (Exception e)
        {
            TQLog.Error(e.ToString());
            return new(ErrorCode, $"Error during {Name.ToLowerInvariant()} {step}.\n{e.Message}");
        }
    }
}
