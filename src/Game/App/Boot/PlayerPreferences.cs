using System.Globalization;
using Newtonsoft.Json;

namespace PawBrawl.App.Boot;

/// <summary>Small numbers and texts that the program remembers on this device, by any key.</summary>
public static class PlayerPreferences
{
    const string c_File = "Preferences.json";

    static Dictionary<string, string>? s_Values;

    static Dictionary<string, string> Values => s_Values ??= Read();

    public static int GetInt(string key, int defaultValue) => int.TryParse(Values.GetValueOrDefault(key), CultureInfo.InvariantCulture, out int value) ? value : defaultValue;
    public static void SetInt(string key, int value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));
    public static string GetString(string key, string defaultValue) => Values.GetValueOrDefault(key, defaultValue);

    public static void SetString(string key, string value)
    {
        Values[key] = value;
        IO.SaveFile(IO.DataPath, c_File, JsonConvert.SerializeObject(Values));
    }

    static Dictionary<string, string> Read()
    {
        var file = Path.Join(IO.DataPath, c_File);
        if (!IO.FileExists(file)) return [];
        try { return JsonConvert.DeserializeObject<Dictionary<string, string>>(File.ReadAllText(file)) ?? []; }
        catch (JsonException e)
        {
            TQLog.Warning($"{c_File} begins anew: {e.Message}");
            return [];
        }
    }
}
