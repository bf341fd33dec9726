using System.Text;

namespace PawBrawl.Framework.Texts;

/// <summary>
/// Gives Arabic letters the form they take beside their neighbours, for text that is drawn letter by letter. Diacritics
/// go into two layers of their own, drawn over the letters; where there is none stands <see cref="c_Gap"/>.
/// </summary>
static class ArabicShaper
{
    public const char c_Gap = '\u2302';

    const char c_Lam = '\u0644', c_Hamza = '\u0621', c_LoneHamza = '\uFE80';

    enum ECharSituation { eIsolated = 0, eInitial = 1, eMedial = 2, eFinal = 3 }

    /// <summary>The final forms of the letters from U+0621 on; letters with four forms also have the two after it.</summary>
    static ReadOnlySpan<ushort> FinalForms =>
    [
        0, 0xFE82, 0xFE84, 0xFE86, 0xFE88, 0xFE8A, 0xFE8E, 0xFE90, 0xFE94, 0xFE96, 0xFE9A, 0xFE9E, 0xFEA2, 0xFEA6, 0xFEAA, 0xFEAC, 0xFEAE, 0xFEB0,
        0xFEB2, 0xFEB6, 0xFEBA, 0xFEBE, 0xFEC2, 0xFEC6, 0xFECA, 0xFECE, 0, 0, 0, 0, 0, 0, 0xFED2, 0xFED6, 0xFEDA, 0xFEDE, 0xFEE2, 0xFEE6, 0xFEEA, 0xFEEE, 0xFEF0, 0xFEF2,
    ];

    /// <summary>Letters, first diacritics and second diacritics, one character for each letter, in reading order.</summary>
    public static string[] CheckCharPosition(string str)
    {
        var text = str.ToCharArray();
        StringBuilder letters = new(text.Length), first = new(text.Length), second = new(text.Length);
        for (int i = 0; i < text.Length; i++)
        {
            if (IsDiacritic(text[i]))
            {
                first.Append(text[i]);
                second.Append(i + 1 < text.Length && IsDiacritic(text[i + 1]) ? text[++i] : c_Gap);
                continue;
            }
            int next = LetterAfter(text, i);
            int afterNext = next < text.Length ? LetterAfter(text, next) : text.Length;
            int before = i - 1;
            while (before >= 0 && IsDiacritic(text[before])) before--;

            if (i + 1 == text.Length || !IsDiacritic(text[i + 1]))
            {
                first.Append(c_Gap);
                second.Append(c_Gap);
            }
            if (text[i] == c_Lam && next < text.Length && Ligature(text[next]) is var ligature and not '\0')
            {
                bool standsAlone = afterNext == text.Length || text[afterNext] is '\0' or '\n' or ' '
                    || before < 0 || text[before] == '\0' || char.IsWhiteSpace(text[before]) || IsLastChar(text[before]);
                letters.Append(LamAlef(ligature, standsAlone));
                text[next] = '\0';
                continue;
            }
            bool joinsForward = next < text.Length && !IsPunctuation(text[next]);
            bool joinsBackward = before >= 0 && !IsPunctuation(text[before]) && !IsLastChar(text[before]) && (letters.Length == 0 || letters[^1] != c_LoneHamza);
            letters.Append(GiveMyCharBack(text[i], (joinsForward, joinsBackward) switch
            {
                (true, true) => ECharSituation.eMedial,
                (true, false) => ECharSituation.eInitial,
                (false, true) => ECharSituation.eFinal,
                _ => ECharSituation.eIsolated,
            }));
        }
        return [letters.ToString(), first.ToString(), second.ToString()];
    }

    static int LetterAfter(char[] text, int i)
    {
        do i++;
        while (i < text.Length && IsDiacritic(text[i]));
        return i;
    }

    static char GiveMyCharBack(char c, ECharSituation form)
    {
        if (c == c_Hamza) return form is ECharSituation.eIsolated or ECharSituation.eInitial ? c_LoneHamza : c;
        int at = c - c_Hamza;
        if (at < 0 || at >= FinalForms.Length || FinalForms[at] == 0 || form == ECharSituation.eIsolated) return c;
        bool hasFourForms = !IsLastChar(c);
        return form switch
        {
            ECharSituation.eInitial => hasFourForms ? (char)(FinalForms[at] + 1) : c,
            ECharSituation.eMedial => (char)(FinalForms[at] + (hasFourForms ? 2 : 0)),
            _ => (char)FinalForms[at],
        };
    }

    /// <summary>The joined form of lam and this alef; 0 for other letters.</summary>
    static char Ligature(char alef) => alef switch
    {
        '\u0622' => '\uFEF5',
        '\u0623' => '\uFEF7',
        '\u0625' => '\uFEF9',
        '\u0627' => '\uFEFB',
        _ => '\0',
    };

    static char LamAlef(char b, bool isIsolated) => isIsolated ? b : (char)(b + 1);

    static bool IsDiacritic(char c) => c is >= '\u064B' and <= '\u0652' or '\u0670';

    /// <summary>Joins with nothing.</summary>
    static bool IsPunctuation(char c) => c is < '\u0600' or > '\u0683' or '\u060C' or '\u061B' or '\u061F';

    /// <summary>Joins only with the letter before it.</summary>
    static bool IsLastChar(char c) => c is '\u0622' or '\u0623' or '\u0624' or '\u0625' or '\u0627' or '\u0629' or '\u062F' or '\u0630' or '\u0631' or '\u0632' or '\u0648' or '\u0649'
        or '\uFE86' or '\uFE88' or '\uFE8E' or '\uFE94' or '\uFEAA' or '\uFEAC' or '\uFEAE' or '\uFEB0' or '\uFEEE' or '\uFEF0';
}
