/*
 * Lays out JSON in one pass without parsing it: quotes switch a flag that keeps texts untouched,
 * and brackets move the level that sets the indent of each new line.
 */
using System.Text;

namespace PawBrawl.Framework.Storage;

/// <summary>Waits for its first user.</summary>
public static class JsonHelper
{
    const string INDENT_STRING = "    ";

    /// <summary>Breaks JSON into indented lines.</summary>
    public static string FormatJson(string str)
    {
        var text = new StringBuilder();
        bool isInText = false;
        int level = 0;
        for (int i = 0; i < str.Length; i++)
        {
            char c = str[i];
            if (c == '"' && !IsEscaped(str, i)) isInText = !isInText;
            if (isInText || c is not ('{' or '[' or '}' or ']' or ',' or ':'))
            {
                text.Append(c);
                continue;
            }
            // The level drops before the line break, so a closing bracket lines up with the line
            // that opened it.
            if (c is '}' or ']') EndLine(text, --level);
            text.Append(c);
            if (c is '{' or '[') EndLine(text, ++level);
            else if (c == ',') EndLine(text, level);
            else if (c == ':') text.Append(' ');
        }
        return text.ToString();
    }

    static bool IsEscaped(string str, int at)
    {
        // Backslashes pair up: after two of them a quote ends the text, after one or three it
        // belongs to it.
        int backslashes = 0;
        while (at - backslashes > 0 && str[at - backslashes - 1] == '\\') backslashes++;
        return backslashes % 2 == 1;
    }

    static void EndLine(StringBuilder text, int level)
    {
        text.AppendLine();
        for (int i = 0; i < level; i++) text.Append(INDENT_STRING);
    }
}
