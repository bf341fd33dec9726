using PawBrawl.Engine;
using PawBrawl.Framework.Texts;
using PawBrawl.Texts;

namespace PawBrawl.Desktop;

/// <summary>Texts for players whose machine shows no game.</summary>
static class FirstWords
{
    public static string Say(GameOptions settings, string id)
    {
        string folder = Path.Combine(settings.ContentFolder, "Static", "Localization");
        foreach (string language in (ReadOnlySpan<string>)[settings.Language, SystemLanguage.OfDevice.ToString(), Language.c_English])
            if (Path.Combine(folder, language + ".texts") is var file && File.Exists(file) && LanguageTable.Load(file).TryGetValue(id, out string? text)) return text;
        return id;
    }
}
