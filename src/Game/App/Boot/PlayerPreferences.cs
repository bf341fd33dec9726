/*
 * Keeps a dictionary of texts in memory and mirrors it in a JSON file in the data folder. The
 * first access reads the file, and each SetString writes all of it again; numbers pass through the
 * same texts in invariant format.
 */
using System.Globalization;
using System.Text;
using Newtonsoft.Json;

namespace PawBrawl.App.Boot;

/// <summary>Small numbers and texts that the program remembers on this device, by any key.</summary>
public static class PlayerPreferences
{
    const string c_File = "Preferences.json";

    static Dictionary<string, string>? s_Values;

    static Dictionary<string, string> Values => s_Values ??= Read();

    /// <summary>
    /// A missing key and a text that is no number both give the default.
    /// </summary>
    public static int GetInt(string key, int defaultValue) => int.TryParse(Values.GetValueOrDefault(key), CultureInfo.InvariantCulture, out int value) ? value : defaultValue;
    public static void SetInt(string key, int value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));
    public static string GetString(string key, string defaultValue) => Values.GetValueOrDefault(key, defaultValue);

    /// <summary>What cannot be written counts until the program ends.</summary>
    public static void SetString(string key, string value)
    {
        // Memory comes first, so later reads see the new value even if writing fails.
        Values[key] = value;
        try { IO.SaveFile(IO.DataPath, c_File, JsonConvert.SerializeObject(Values), Encoding.UTF8); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { TQLog.Warning($"{c_File} was not written: {e.Message}"); }
    }

    /// <summary>
    /// Runs once, at first use. A missing, unreadable or damaged file gives an empty dictionary,
    /// and the next SetString then writes a new file over it.
    /// </summary>
    static Dictionary<string, string> Read()
    {
        var file = Path.Join(IO.DataPath, c_File);
        if (!IO.FileExists(file)) return [];
        try { return JsonConvert.DeserializeObject<Dictionary<string, string>>(File.ReadAllText(file)) ?? []; }
        catch (Exception e) when (e is JsonException or IOException or UnauthorizedAccessException)
        {
            TQLog.Warning($"{c_File} begins anew: {e.Message}");
            return [];
        }
    }
}
