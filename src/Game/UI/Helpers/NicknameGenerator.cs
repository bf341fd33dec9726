using PawBrawl.Services.Names;

namespace PawBrawl.UI.Helpers;

/// <summary>Names as players make them up: odd capitals, a number at the end. Waits for its first user.</summary>
public static class NicknameGenerator
{
    const string c_HardSpace = "\u00A0";

    /// <param name="replaceSpaces">Leaves none; otherwise they are such that no line breaks there.</param>
    public static string GenerateName(bool replaceSpaces = false)
    {
        string name = GetBaseName();
        RandomizeUpperCase(ref name);
        AddPostfix(ref name);
        return name.Contains(' ') ? name.Replace(" ", !replaceSpaces ? c_HardSpace : IsHeads() ? "_" : "") : name;
    }

    public static string GetBaseName() => NameGenerator.GenerateName();

    public static void RandomizeUpperCase(ref string name)
    {
        if (name.Length <= 1 || !IsHeads()) return;
        var letters = name.ToCharArray();
        for (int count = Lehmer.Range(0, name.Length / 2); count > 0; count--)
        {
            ref char letter = ref letters[Lehmer.Range(0, letters.Length)];
            letter = char.IsLower(letter) ? char.ToUpperInvariant(letter) : char.ToLowerInvariant(letter);
        }
        name = new string(letters);
    }

    public static void AddPostfix(ref string name)
    {
        if (!IsHeads()) return;
        int number = Lehmer.Range(0, 99);
        name += Lehmer.Range(0, 5) switch { 0 => "_", 2 => " ", 3 => "#", 4 => "-", _ => "" } + number;
    }

    public static void LogNames(int count)
    {
        for (int i = 0; i < count; i++) TQLog.Info(GenerateName(IsHeads()));
    }

    static bool IsHeads() => Lehmer.Range(0, 2) == 0;
}
