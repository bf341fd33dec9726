using System.Text.RegularExpressions;

namespace PawBrawl.LocalServices.Accounts;

/// <summary>
/// Those that somebody who guesses tries first. A few guesses are left to everybody, so nobody may choose one. Signs next to each other on a keyboard
/// and years are no harder to guess than one letter, words that many take than two.
/// </summary>
static partial class EasyPasswords
{
    const int c_Fewest = 5, c_Word = 2, c_ShortestRun = 3, c_Year = 4;

    /// <summary>The lines of keyboards, the alphabet, and two of them in turn.</summary>
    static readonly string[] s_Rows =
    [
        "01234567890", "147258369", "159753456", "abcdefghijklmnopqrstuvwxyz", "qwertyuiop", "qwertzuiop", "azertyuiop", "asdfghjkl", "qsdfghjklm", "zxcvbnm", "yxcvbnm", "wxcvbn",
        "1q2w3e4r5t6y7u8i9o0p", "1q2w3e4r5t6z7u8i9o0p", "q1w2e3r4t5y6u7i8o9p0", "a1b2c3d4e5f6g7h8", "1qaz2wsx3edc4rfv5tgb6yhn7ujm", "1qazxsw23edcvfr4", "qazwsxedcrfvtgb"
    ];

    static readonly string[] s_Runs = [.. s_Rows, .. s_Rows.Select(static row => new string([.. row.Reverse()]))];

    /// <summary>In the game's languages. Some are what a keyboard of one alphabet writes while somebody thinks of the other.</summary>
    static readonly string[] s_Words =
    [
        "password", "passwort", "motdepasse", "contraseña", "contrasena", "senha", "pass", "secret", "letmein", "welcome", "login", "admin", "root", "master", "changeme", "mudar", "test", "temp", "trustno",
        "hello", "hallo", "bonjour", "hola", "ciao", "willkommen", "privet", "ghbdtn", "woaini", "5201314", "rkskek", "sakura", "iloveyou", "love", "liebe", "schatz", "amour", "doudou", "soleil", "amore",
        "football", "fussball", "futebol", "baseball", "basketball", "soccer", "hockey", "liverpool", "arsenal", "chelsea", "barcelona", "juventus", "marseille", "flamengo", "brasil", "india",
        "sunshine", "princess", "monkey", "dragon", "shadow", "killer", "superman", "batman", "spiderman", "starwars", "naruto", "pawbrawl", "brawl", "gamer", "player",
        "computer", "internet", "whatever", "freedom", "flower", "chocolate", "butterfly", "summer", "sommer", "winter", "spring", "autumn",
        "michael", "jennifer", "jessica", "jordan", "charlie", "daniel", "thomas", "ashley", "nicolas", "gabriel", "andrea", "natasha", "matthew", "anthony", "william", "robert", "andrew", "joshua", "james", "david",
        "maria", "anna", "sophie", "laura", "julia", "emma", "alex", "martin", "marina", "sergey", "fuckyou", "cheese", "guest", "user", "default",
        "michelle", "samantha", "nicole", "patrick", "victoria", "babygirl", "lovely", "angel", "family", "hunter", "ginger", "harley", "matrix", "rockstar", "superstar", "elephant", "scorpion", "einstein", "remember", "maverick", "midnight",
        "cookie", "banana", "orange", "purple", "silver"
    ];

    /// <param name="username">Others know it.</param>
    /// <param name="email">Others may know it.</param>
    public static bool Contains(string password, string username, string email)
    {
        string[] words = [.. s_Words, .. NotLetters().Split($"{username} {email.Split('@')[0]}".ToLowerInvariant()).Where(static word => word.Length >= c_ShortestRun)];
        string text = password.ToLowerInvariant();
        int letters = 0;
        for (int i = 0; i < text.Length;)
        {
            int word = words.Where(word => BeginsWith(text.AsSpan(i), word)).Select(static word => word.Length).DefaultIfEmpty().Max(), run = LengthOfRun(text.AsSpan(i));
            letters += word > run ? c_Word : 1;
            i += Math.Max(word, run);
        }
        return letters < c_Fewest;
    }

    /// <returns>1 at least.</returns>
    static int LengthOfRun(ReadOnlySpan<char> text)
    {
        if (text is ['1', '9', >= '0' and <= '9', >= '0' and <= '9', ..] or ['2', '0', >= '0' and <= '9', >= '0' and <= '9', ..]) return c_Year;
        int run = text.IndexOfAnyExcept(text[0]) is > 0 and var same ? same : text.Length;
        foreach (string row in s_Runs)
            while (run < text.Length && row.AsSpan().IndexOf(text[..(run + 1)]) >= 0) run++;
        return run >= c_ShortestRun ? run : 1;
    }

    /// <summary>Also with digits and signs in place of letters.</summary>
    static bool BeginsWith(ReadOnlySpan<char> text, string word)
    {
        if (text.Length < word.Length) return false;
        for (int i = 0; i < word.Length; i++)
            if (text[i] != word[i] && (text[i], word[i]) is not (('0', 'o') or ('1', 'i' or 'l') or ('3', 'e') or ('4' or '@', 'a') or ('5' or '$', 's') or ('!', 'i'))) return false;
        return true;
    }

    [GeneratedRegex(@"[^\p{L}]+")]
    private static partial Regex NotLetters();
}
