/*
 * Holds the two numbers for sliding, from the one-row sheet "Input".
 */
namespace PawBrawl.Data.Sheets.General;

public sealed class InputRSD : SingleRowRSD<InputRSD>, ISheet
{
    static string ISheet.Sheet => "Input";

    public float SlideSensitivity { get; set; }
    public float SlideSmoothStrength { get; set; }
}
