namespace PawBrawl.Data.Sheets.Battle;

/// <summary>States that card-battle skills put characters into.</summary>
public sealed class StatusRSD : BaseRSD, ISheet
{
    static SheetTable<string, StatusRSD>? s_Table;

    static string ISheet.Sheet => "Status";

    [Key] public string Name { get; set; } = "";

    /// <summary>Who is immune to this kind does not get the state.</summary>
    public EStatusType Type { get; set; }

    /// <summary>Seconds.</summary>
    [Within(0.01, 60)] public float Duration { get; set; }

    static SheetTable<string, StatusRSD> Table => s_Table ??= new(static row => BattleCharacterSkillsRSD.NamedKey(row.Name, "StatusRSD error, Some Status key are null"),
        static name => "StatusRSD error, Some Status are duplicated: " + name);

    public static void Init() => Table.Init();
    public static StatusRSD? GetStatus(string key) => Table.Get(key);
}
