namespace PawBrawl.Framework.Sheets;

/// <summary>Settings of which there is one set: the first row of their sheet.</summary>
public abstract class SingleRowRSD<T> : BaseRSD where T : SingleRowRSD<T>, ISheet, new()
{
    static T? s_Instance;
    static bool s_Registered;

    /// <summary>Read on first use and after every pull. None as long as the sheet is missing or empty.</summary>
    public static T Instance
    {
        get
        {
            if (s_Instance == null) Init();
            return s_Instance!;
        }
    }

    public static void Init()
    {
        Fetch();
        if (s_Registered) return;
        s_Registered = true;
        RSD.RegisterOnPullSuccess(Fetch, isRsdObject: true);
    }

    /// <summary>An empty sheet leaves the row held before.</summary>
    static void Fetch() => s_Instance = RSD.GetSheet<T>(T.Sheet).FirstOrDefault() ?? s_Instance;
}
