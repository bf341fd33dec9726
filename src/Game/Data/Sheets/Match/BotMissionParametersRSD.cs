using System.Reflection;

namespace PawBrawl.Data.Sheets.Match;

/// <summary>
/// How much a bot wants each mission, by what it reads of the match. Each text column is a reading between 0 and 1, see
/// <see cref="MissionSubParameter"/>; weights are parts of their sum, so few strong ones decide more clearly than many.
/// A mission must come to more than 0.25.
/// </summary>
public sealed class BotMissionParametersRSD : BaseRSD, ISheet, ISheetRules
{
    static readonly SheetTable<EBotMissionState, BotMissionParametersRSD> s_Conf = new(static row => row.BotMission,
        static _ => "BotMissionParametersRSD error, Some EBotMissionState are missing, please check EBotMissionState enum and the RSD Excell file");

    static readonly PropertyInfo[] s_Columns = [.. typeof(BotMissionParametersRSD).GetProperties().Where(static column => column.PropertyType == typeof(string))];

    Dictionary<string, MissionSubParameter>? m_PropertiesSubParameters;

    static string ISheet.Sheet => "BotMissionParameters";

    /// <summary>The readings, in the order of the columns.</summary>
    public static IEnumerable<string> Columns => s_Columns.Select(static column => column.Name);

    [Key, AllOf(typeof(EBotMissionState))] public EBotMissionState BotMission { get; set; } = EBotMissionState.None;

    /// <summary>How near the deposit is that it would mine, and how full.</summary>
    public string DistCrystal { get; set; } = "";
    public string CrystalCapacity { get; set; } = "";

    /// <summary>Gatherers that can be called, and how quickly it strikes.</summary>
    public string HarvestAptitude { get; set; } = "";
    public string BotHP { get; set; } = "";
    public string BuddyAvailableCount { get; set; } = "";
    public string OpponentPlayersInSight { get; set; } = "";
    public string OpponentBuddiesInSight { get; set; } = "";

    /// <summary>How whole those in sight are.</summary>
    public string OpponentSumHP { get; set; } = "";

    /// <summary>Hunters that can be called.</summary>
    public string AttackAptitude { get; set; } = "";
    public string DistItem { get; set; } = "";

    /// <summary>How strongly its own team holds the land around it.</summary>
    public string SurroundingsInfluence { get; set; } = "";

    public static int GetPropertyCount() => s_Columns.Length;
    public static BotMissionParametersRSD? GetMissionParameters(EBotMissionState mission) => s_Conf.Get(mission);

    /// <summary>Of all weights, whatever their sign; 0 for a mission without a row.</summary>
    public static float GetSumParameter(EBotMissionState mission) => GetMissionParameters(mission)?.SubParameters.Values.Sum(static p => p.Coefficient) ?? 0;

    public MissionSubParameter GetSubParameter(string column) => SubParameters.GetValueOrDefault(column);

    Dictionary<string, MissionSubParameter> SubParameters => m_PropertiesSubParameters ??=
        s_Columns.ToDictionary(static column => column.Name, column => MissionSubParameter.ConvertStringToSubParameter((string?)column.GetValue(this)));

    static IEnumerable<SheetFault> ISheetRules.Faults(GameContent content)
    {
        foreach (var row in content.Rows<BotMissionParametersRSD>())
            foreach (var column in s_Columns)
                if (column.GetValue(row) is string { Length: > 0 } cell && !float.TryParse(cell.TrimStart('/').TrimStart('-'), System.Globalization.CultureInfo.InvariantCulture, out _))
                    yield return new($"{column.Name} is no weight: '{cell}'", row);
    }
}
