namespace PawBrawl.App.PopUps;

/// <summary>
/// What a pop-up shows besides its words. Whoever opens it first queues a record for this kind of content; the content takes
/// the oldest one when it is made.
/// </summary>
public abstract class PopupDataContent<T> : TQBehaviour where T : PopupDataContent<T>
{
    public const string c_DefaultData = "_DEFAULT_DATA_";

    static readonly Queue<Dictionary<string, object?>> s_Datas = new();

    bool m_Inited;

    /// <summary>None when nothing was queued.</summary>
    public IReadOnlyDictionary<string, object?>? Datas { get; private set; }

    public static void AddNextData(Dictionary<string, object?> data) => s_Datas.Enqueue(data);
    public static void AddNextData(object? value) => AddNextData(new Dictionary<string, object?> { [c_DefaultData] = value });

    /// <summary>The default when it is not there. Not before the content was created.</summary>
    public TValue? GetData<TValue>(string key = c_DefaultData)
    {
        if (!m_Inited) TQLog.Error("PopupData is not ready, read it after the content was created");
        if (Datas == null) return default;
        if (!Datas.TryGetValue(key, out object? value)) TQLog.Error($"PopupData {key} not found");
        else if (value is TValue found) return found;
        else if (value != null) TQLog.Error($"PopupData {key} is no {typeof(TValue).Name}");
        return default;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (s_Datas.TryDequeue(out var data)) Datas = data;
        else
        {
            TQLog.Error("PopupData is not sent, call PopupData.AddNextData() before Main.Popup()");
            TQLog.Error("Impossible to find next PopupData");
        }
        m_Inited = true;
    }
}
