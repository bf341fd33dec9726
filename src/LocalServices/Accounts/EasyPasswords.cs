namespace PawBrawl.LocalServices.Accounts;

/// <summary>
/// Those that somebody who guesses tries first. A few guesses are left to everybody, so nobody may choose one. A password is reckoned in pieces:
/// a word that many take, signs next to each other on a keyboard or a year are no harder to guess than two other letters.
/// </summary>
static class EasyPasswords
{
    const int c_Fewest = 6, c_Piece = 2, c_ShortestRun = 3, c_Year = 4;

    /// <summary>The lines of keyboards, the alphabet, and two of them in turn.</summary>
    static readonly string[] s_Rows =
    [
        "01234567890", "abcdefghijklmnopqrstuvwxyz", "qwertyuiop", "qwertzuiop", "azertyuiop", "asdfghjkl", "qsdfghjklm", "zxcvbnm", "yxcvbnm", "wxcvbn",
        "1q2w3e4r5t6y7u8i9o0p", "1q2w3e4r5t6z7u8i9o0p", "1qaz2wsx3edc4rfv5tgb6yhn7ujm", "a1b2c3d4e5f6g7h8"
    ];

    static readonly string[] s_Runs = [.. s_Rows, .. s_Rows.Select(static row => new string([.. row.Reverse()]))];

    static readonly string[] s_Words =
    [
        "password", "passwort", "motdepasse", "contraseña", "contrasena", "senha", "secret", "letmein", "welcome", "willkommen", "bonjour", "hello", "hallo", "login", "admin", "master", "changeme", "test",
        "iloveyou", "love", "football", "baseball", "basketball", "soccer", "hockey", "sunshine", "princess", "monkey", "dragon", "superman", "batman", "spiderman", "starwars", "pokemon", "shadow", "killer",
        "computer", "internet", "samsung", "google", "whatever", "trustno", "freedom", "flower", "summer", "winter", "spring", "autumn", "chocolate", "butterfly",
        "michael", "jennifer", "jessica", "jordan", "charlie", "daniel", "thomas", "ashley", "pawbrawl", "brawl", "gamer", "player"
    ];

    /// <param name="known">What others may know of him: his name, his address.</param>
    public static bool Contains(string password, params ReadOnlySpan<string> known)
    {
        string[] words = [.. s_Words, .. known.ToArray().SelectMany(static text => text.ToLowerInvariant().Split('@')).Where(static word => word.Length >= c_ShortestRun)];
        string text = password.ToLowerInvariant();
        int letters = 0;
        for (int i = 0; i < text.Length;)
        {
            int piece = LengthOfPiece(text.AsSpan(i), words);
            letters += piece > 0 ? c_Piece : 1;
            i += Math.Max(piece, 1);
        }
        return letters < c_Fewest;
    }

    static int LengthOfPiece(ReadOnlySpan<char> text, string[] words)
    {
        int longest = text.Length >= c_Year && text is ['1', '9', ..] or ['2', '0', ..] && char.IsDigit(text[2]) && char.IsDigit(text[3]) ? c_Year : 0;
        foreach (string word in words)
            if (word.Length > longest && BeginsWith(text, word)) longest = word.Length;
        int run = text.IndexOfAnyExcept(text[0]) is > 0 and var same ? same : text.Length;
        foreach (string row in s_Runs)
            while (run < text.Length && row.AsSpan().IndexOf(text[..(run + 1)]) >= 0) run++;
        return run >= c_ShortestRun ? Math.Max(run, longest) : longest;
    }

    /// <summary>Also with digits and signs in place of letters.</summary>
    static bool BeginsWith(ReadOnlySpan<char> text, string word)
    {
        if (text.Length < word.Length) return false;
        for (int i = 0; i < word.Length; i++)
            if (text[i] != word[i] && (text[i], word[i]) is not (('0', 'o') or ('1', 'i' or 'l') or ('3', 'e') or ('4' or '@', 'a') or ('5' or '$', 's') or ('!', 'i'))) return false;
        return true;
    }
}
