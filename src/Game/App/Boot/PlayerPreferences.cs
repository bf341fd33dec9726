using Newtonsoft.Json;

namespace PawBrawl.App.Boot;

/// <summary>Small numbers that the program remembers on this device, by any key.</summary>
public static class PlayerPreferences
{
    const string c_File = "Preferences.json";

    static Dictionary<string, int>? s_Values;

    static Dictionary<string, int> Values => s_Values ??= Read();

    public static int GetInt(string key, int defaultValue) => Values.GetValueOrDefault(key, defaultValue);

    public static void SetInt(string key, int value)
    {
        Values[key] = value;
        IO.SaveFile(IO.DataPath, c_File, JsonConvert.SerializeObject(Values));
    }

    static Dictionary<string, int> Read()
    {
        var file = Path.Join(IO.DataPath, c_File);
        if (!IO.FileExists(file)) return [];
        try { return JsonConvert.DeserializeObject<Dictionary<string, int>>(File.ReadAllText(file)) ?? []; }
        catch (JsonException e)
        {
            TQLog.Warning($"{c_File} begins anew: {e.Message}");
            return [];
        }
    }
}
