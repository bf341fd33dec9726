namespace PawBrawl.Framework.Sheets;

/// <summary>Settings of which there is one set: the first row of their sheet.</summary>
public abstract class SingleRowRSD<T> : BaseRSD where T : SingleRowRSD<T>, ISheet, new()
{
    static SheetList<T>? s_Rows;
    static T? s_Instance;

    /// <summary>Read on first use and after every pull. None as long as the sheet is missing or empty.</summary>
    public static T Instance
    {
        get
        {
            if (s_Instance == null) Init();
            return s_Instance!;
        }
    }

    /// <summary>An empty sheet leaves the row held before.</summary>
    public static void Init() => (s_Rows ??= new() { Filled = static () => s_Instance = s_Rows!.Rows.FirstOrDefault() ?? s_Instance }).Fetch();
}
