using PawBrawl.Data.Creatures;
using PawBrawl.Services;

namespace PawBrawl.Data.Sheets.Exploration;

/// <summary>How each character moves.</summary>
public sealed class NavConfRSD : BaseRSD, ISheet
{
    static SheetTable<string, NavConfRSD>? s_NavConf;

    ECharacter? m_CharacterEnum;

    static string ISheet.Sheet => "NavConf";

    /// <summary>The name of an <see cref="ECharacter"/>.</summary>
    [Key, AllOf(typeof(ECharacter))] public string Character { get; set; } = "";

    /// <summary>Units a second, and what is won and lost of it each second.</summary>
    [Within(0.1, 100)] public float MoveSpeedMax { get; set; }
    [Within(0.1, 100)] public float SwimSpeedMax { get; set; }
    [Within(0.1, 1000)] public float MoveSpeedAcc { get; set; }
    [Within(0.1, 1000)] public float MoveSpeedDec { get; set; }

    /// <summary>Also the highest step that is climbed.</summary>
    [Within(0, 50)] public float MaxJumpHeight { get; set; }
    [Within(0, 50)] public float MaxJumpDistance { get; set; }
    [Within(0, 50)] public float FlyingHeight { get; set; }
    [Within(-200, 0)] public float Gravity { get; set; }
    public bool JumpingEnable { get; set; }
    public bool GroundEnable { get; set; }
    public bool WaterEnable { get; set; }

    /// <summary>It flies, and goes to places that others cannot reach.</summary>
    public bool AerialEnable { get; set; }

    /// <summary>How much it likes each ground when it chooses a place; a sum of 0 keeps it away.</summary>
    public int GroundAffinity { get; set; }
    public int ShallowWaterAffinity { get; set; }
    public int WaterAffinity { get; set; }
    public int DeepWaterAffinity { get; set; }
    public int AerialAffinity { get; set; }
    public int TerritorySize { get; set; }

    /// <summary>Speed of its clips while it walks.</summary>
    [Within(0.1, 10)] public float AnimatorSpeedFactor { get; set; }

    /// <summary>Climbs ledges of any height.</summary>
    public bool ReachAllHigh { get; set; }

    /// <summary>How much faster it is on land, at least 1.</summary>
    [NotSetting] public float SwimSpeedCompensator { get; set; }

    /// <summary>The avatar for a name that nobody has.</summary>
    public ECharacter CharacterEnum => m_CharacterEnum ??= Misc.ParseEnum(Character, ECharacter.Voduz);
    public bool IsVoduz => CharacterEnum is ECharacter.Voduz or ECharacter.VoduzPB;

    static SheetTable<string, NavConfRSD> Table => s_NavConf ??= new(static row => row.Character,
        static _ => "NavConfRSD error, Some ECharacter are missing, please check ECharacter and the RSD Excell file")
    {
        Added = static row => DetermineMembers(row),
    };

    public static void Init() => Table.Init();

    public static NavConfRSD DetermineMembers(NavConfRSD row)
    {
        row.SwimSpeedCompensator = Math.Max(1, row.MoveSpeedMax / row.SwimSpeedMax);
        return row;
    }

    /// <summary>A copy, which its navigator may change.</summary>
    public static NavConfRSD? GetConf(string key) => Table.Get(key) is { } row ? Helpers.Copy<NavConfRSD>(row) : null;
    public static NavConfRSD? GetConf(ECharacter character) => GetConf(character.ToString());
    public static NavConfRSD? GetConf(EBuddy buddy) => GetConf(buddy.ToECharacter());
}
