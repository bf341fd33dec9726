using System.Text;
using System.Text.RegularExpressions;

namespace PawBrawl.Framework.Texts;

/// <summary>
/// Arabic texts are kept as they are drawn: letters in their joined forms, each line from its left end. Numbers, Latin
/// words, placeholders and tags in them keep their own order.
/// </summary>
public sealed partial class Localization
{
    const string c_Brackets = "()<>[]{}";

    /// <summary>The share of the screen's width that stays free at a line's end.</summary>
    public const float CalcSizeMargin = 0.03f;

    public static bool IsArabic(char c) => c is >= '\u0600' and <= '\u06FF' or >= '\u0750' and <= '\u077F' or >= '\u08A0' and <= '\u08FF';

    public static bool IsArabic(string str) => str.Any(IsArabic);

    /// <summary>Letters, first and second diacritics in the order in which they are drawn. Other texts come back unchanged.</summary>
    /// <param name="addToCharset">In a development session, notes the characters for building fonts.</param>
    public static string[] TransformArabicString(string str, bool addToCharset)
    {
        if (!IsArabic(str)) return [str, "", ""];
        var layers = ArabicShaper.CheckCharPosition(str);
        var order = DrawingOrder(layers[0]);
        for (int i = 0; i < layers.Length; i++)
        {
            string layer = layers[i].PadRight(order.Length, ArabicShaper.c_Gap);
            layers[i] = string.Create(order.Length, (layer, order), static (text, from) =>
            {
                for (int c = 0; c < text.Length; c++) text[c] = from.layer[from.order[c]];
            });
            if (addToCharset) PushToCharset(layers[i]);
        }
        return layers;
    }

    /// <summary>Breaks a text into lines for drawing without layout. Arabic lines come last first.</summary>
    /// <param name="widthOf">The width of a text as a share of the screen's.</param>
    /// <param name="maxChar">The most characters of a line; 0 sets no limit.</param>
    public static List<string> FormatArabicString(string txt, Func<string, float> widthOf, float rectWidth, int maxChar)
    {
        var lines = new List<string>();
        bool isArabic = IsArabic(txt);
        foreach (string paragraph in txt.Split('\n'))
        {
            int begin = lines.Count;
            string line = "";
            foreach (string word in paragraph.Split(' '))
            {
                string candidate = line + word + " ";
                if (rectWidth - CalcSizeMargin <= widthOf(candidate) || maxChar > 0 && candidate.Length >= maxChar)
                {
                    lines.Add(line);
                    candidate = word + " ";
                }
                line = candidate;
            }
            lines.Add(line);
            if (isArabic) lines.Reverse(begin, lines.Count - begin);
        }
        return lines;
    }

    public static string FormatArabicStringAsOneString(string txt, Func<string, float> widthOf, float rectWidth, int maxChar) =>
        ReverseLatinCharsInArabicString(string.Join('\n', FormatArabicString(txt, widthOf, rectWidth, maxChar)));

    /// <summary>In Arabic, turns brackets to the side they are drawn on; those of tags and placeholders stay.</summary>
    public static string ReverseLatinCharsInArabicString(string str)
    {
        if (GetLanguage() != nameof(ESystemLanguage.Arabic)) return str;
        var text = new StringBuilder(str);
        int from = 0;
        foreach (var kept in TagOrPlaceholder().EnumerateMatches(str))
        {
            Mirror(from, kept.Index);
            from = kept.Index + kept.Length;
        }
        Mirror(from, str.Length);
        return text.ToString();

        void Mirror(int begin, int end)
        {
            for (int i = begin; i < end; i++)
                if (c_Brackets.IndexOf(text[i]) is >= 0 and var at) text[i] = c_Brackets[at ^ 1];
        }
    }

    public static string ReverseStringCharacters(string str)
    {
        var characters = str.ToCharArray();
        Array.Reverse(characters);
        return new string(characters);
    }

    public static string ReverseStringLines(string str) => string.Join('\n', str.Split('\n').Reverse());

    /// <summary>Which character stands at each place: lines from their end, with runs that read left to right kept whole.</summary>
    static int[] DrawingOrder(string text)
    {
        var order = new int[text.Length];
        int place = 0;
        for (int begin = 0; begin <= text.Length;)
        {
            int end = text.IndexOf('\n', begin);
            if (end < 0) end = text.Length;
            int right = end;
            var runs = LeftToRight().Matches(text[begin..end]);
            var drawn = SwapTags(runs);
            for (int r = runs.Count - 1; r >= 0; r--)
            {
                while (right > begin + runs[r].Index + runs[r].Length) order[place++] = --right;
                var run = runs[drawn[r]];
                for (int i = 0; i < run.Length; i++) order[place++] = begin + run.Index + i;
                right = begin + runs[r].Index;
            }
            while (right > begin) order[place++] = --right;
            if (end < text.Length) order[place++] = end;
            begin = end + 1;
        }
        return order;
    }

    /// <summary>Lets the two tags around a part of a line change places, so that they still open and close when it is turned.</summary>
    static int[] SwapTags(MatchCollection runs)
    {
        int[] drawn = [.. Enumerable.Range(0, runs.Count)];
        var open = new List<int>();
        for (int r = 0; r < drawn.Length; r++)
        {
            string tag = runs[r].Value;
            if (tag[0] != '<') continue;
            if (tag[1] != '/')
            {
                open.Add(r);
                continue;
            }
            int opening = open.FindLastIndex(o => runs[o].Value.AsSpan(1).StartsWith(tag.AsSpan(2, tag.Length - 3)));
            if (opening < 0) continue;
            (drawn[open[opening]], drawn[r]) = (r, open[opening]);
            open.RemoveRange(opening, open.Count - opening);
        }
        return drawn;
    }

    const string c_TagOrPlaceholder = @"<[^<>]*>|\{[^{}]*\}";

    [GeneratedRegex(c_TagOrPlaceholder)] private static partial Regex TagOrPlaceholder();

    /// <summary>Tags and placeholders, and numbers and Latin words with what stands between them.</summary>
    [GeneratedRegex(c_TagOrPlaceholder + @"|[0-9A-Za-z\u00C0-\u024F](?:[ .,:%'/+-]*[0-9A-Za-z\u00C0-\u024F%])*")] private static partial Regex LeftToRight();
}
