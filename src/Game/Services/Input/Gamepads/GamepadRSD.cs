/*
 * Holds one row per pad type, keyed by Type, that names an input for each button of the game. Init
 * and GetGamepad share a single static table, built by whichever of them touches it first.
 */
using PawBrawl.App.Boot;

namespace PawBrawl.Services.Input;

/// <summary>Which input of a pad, or which key, is which button of the game.</summary>
public sealed class GamepadRSD : BaseRSD, ISheet
{
    static SheetTable<EGamepadType, GamepadRSD>? s_Table;

    static string ISheet.Sheet => "Gamepad";

    [Key, AllOf(typeof(EGamepadType))] public EGamepadType Type { get; set; }
    /// <summary>
    /// Empty unless the row sets it, so a button left out is an empty string and not null.
    /// </summary>
    public string Button_Left { get; set; } = "";
    public string Button_Right { get; set; } = "";
    public string Button_Up { get; set; } = "";
    public string Button_Down { get; set; } = "";
    public string Button_A { get; set; } = "";
    public string Button_B { get; set; } = "";
    public string Button_X { get; set; } = "";
    public string Button_Y { get; set; } = "";
    public string Button_L { get; set; } = "";
    public string Button_R { get; set; } = "";
    public string Button_Start { get; set; } = "";
    public string Button_Select { get; set; } = "";

    static SheetTable<EGamepadType, GamepadRSD> Table => s_Table ??= new(static row => row.Type, static type => $"GamepadRSD.FetchRSD() - Multiple Gamepad instance detected: {type}")
    {
        Report = static text => Main.PopUpError(text),
    };

    public static void Init() => Table.Init();

    /// <summary>
    /// Gives null for a type without a row, after logging an error, so callers have to check the
    /// result.
    /// </summary>
    public static GamepadRSD? GetGamepad(EGamepadType type)
    {
        var row = Table.Get(type);
        if (row == null) TQLog.Error($"GamepadRSD.GetGamepad() - type is unknown: {type}");
        return row;
    }
}
