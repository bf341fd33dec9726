/*
 * Writes and reads JSON by recursion. Writer picks a form by the runtime type of each value and
 * goes down into tables and lists with a growing level; Parser chooses a reader by the next
 * character and moves the shared position m_At forward. Too deep a nesting raises
 * InvalidOperationException on writing and FormatException on reading, and the JSON methods of
 * CollectionSerializer turn both into null.
 */
using System.Collections;
using System.Globalization;
using System.Text;

namespace PawBrawl.Framework.Storage;

/// <summary>
/// JSON for tables and lists of anything. Numbers keep their kind: whole ones have no point, all others do. The text is
/// plain ASCII and survives any file. It writes the saves; records for the services go through <c>SerializationHelper</c>.
/// </summary>
public static class MiniJson
{
    /// <summary>
    /// Shared by both sides, so nothing is written that Read would refuse for its depth. The
    /// outermost value has level 0: a list at level 200 may be empty, but an item in it would be at
    /// 201 and throws.
    /// </summary>
    internal const int c_DeepestNesting = 200;

    /// <param name="decimals">Cuts longer fractions; negative keeps them whole.</param>
    /// <exception cref="InvalidOperationException">Tables nest so deep that nobody could read them again.</exception>
    public static string Write(object? value, bool indent, int decimals = -1)
    {
        var text = new StringBuilder();
        new Writer(text, indent, decimals).Write(value, 0);
        return text.ToString();
    }

    /// <summary>Whole numbers come back as int, or long where that is too small, others as float or, with high precision, as double.</summary>
    /// <exception cref="FormatException">The text is no JSON.</exception>
    public static object? Read(string text, bool highPrecisionNumber) => new Parser(text, highPrecisionNumber).Read();

    sealed class Writer(StringBuilder text, bool indent, int decimals)
    {
        public void Write(object? value, int level)
        {
            if (level > c_DeepestNesting) throw new InvalidOperationException("Tables nest too deep.");
            switch (value)
            {
                case null: text.Append("null"); break;
                case string s: WriteText(s); break;
                case bool b: text.Append(b ? "true" : "false"); break;
                case float f: WriteNumber(f, float.IsFinite(f)); break;
                case double d: WriteNumber(d, double.IsFinite(d)); break;
                case Enum e: text.Append(Convert.ToInt64(e)); break;
                case byte or sbyte or short or ushort or int or uint or long or ulong: text.Append(((IFormattable)value).ToString(null, CultureInfo.InvariantCulture)); break;
                // Must stand before ICollection: IDictionary derives from it, and a table would
                // otherwise be written as a list.
                case IDictionary table: WriteTable(table, level); break;
                case ICollection list: WriteList(list, level); break;
                default: WriteText(StringSerializer.CanSerialize(value) ? StringSerializer.SerializeS(value) : value.ToString() ?? ""); break;
            }
        }

        void WriteTable(IDictionary table, int level)
        {
            text.Append('{');
            bool isFirst = true;
            foreach (DictionaryEntry entry in table)
            {
                Separate(ref isFirst, level + 1);
                // Keys lose their type: 1 and "1" both become "1", and on reading the later one
                // replaces the earlier.
                WriteText(entry.Key.ToString() ?? "");
                text.Append(indent ? ": " : ":");
                Write(entry.Value, level + 1);
            }
            if (!isFirst) EndLine(level);
            text.Append('}');
        }

        void WriteList(ICollection list, int level)
        {
            text.Append('[');
            bool isFirst = true;
            foreach (var item in list)
            {
                Separate(ref isFirst, level + 1);
                Write(item, level + 1);
            }
            if (!isFirst) EndLine(level);
            text.Append(']');
        }

        void Separate(ref bool isFirst, int level)
        {
            if (!isFirst) text.Append(',');
            isFirst = false;
            EndLine(level);
        }

        void EndLine(int level)
        {
            if (indent) text.Append('\n').Append('\t', level);
        }

        void WriteNumber(IFormattable number, bool isFinite)
        {
            if (!isFinite)
            {
                TQLog.Error($"{number} cannot be written as JSON; 0.0 stands in its place");
                number = 0.0;
            }
            string digits = number.ToString(null, CultureInfo.InvariantCulture);
            // So 5 becomes 5.0 and 1E+20 becomes 1.0E+20. Digits with an exponent, such as
            // 1.5E-05, are not cut to the decimals.
            int exponent = digits.IndexOf('E');
            // Readers take a number without a point for a whole one, so every fraction gets one, also before an exponent.
            if (!digits.Contains('.')) digits = digits.Insert(exponent < 0 ? digits.Length : exponent, ".0");
            else if (exponent < 0) digits = digits.LimitDecimalPrecision('.', decimals);
            text.Append(digits);
        }

        void WriteText(string value)
        {
            text.Append('"');
            foreach (char c in value) text.AppendEscaped(c);
            text.Append('"');
        }
    }

    sealed class Parser(string text, bool highPrecisionNumber)
    {
        /// <summary>
        /// The next unread character. The readers that ReadValue chooses start on the first
        /// character of their value and leave this just behind it.
        /// </summary>
        int m_At;

        public object? Read()
        {
            var value = ReadValue(0);
            SkipSpace();
            return m_At == text.Length ? value : throw Fault("something follows the end");
        }

        object? ReadValue(int depth)
        {
            if (depth > c_DeepestNesting) throw Fault("tables nest too deep");
            SkipSpace();
            // At the end of the text '\0' leads to ReadNumber, which finds no digits and throws,
            // so an empty text is a fault too.
            char c = m_At < text.Length ? text[m_At] : '\0';
            return c switch
            {
                '{' => ReadTable(depth),
                '[' => ReadList(depth),
                '"' => ReadText(),
                't' => ReadWord("true", true),
                'f' => ReadWord("false", false),
                'n' => ReadWord("null", null),
                _ => ReadNumber(),
            };
        }

        DynamicTable ReadTable(int depth)
        {
            var table = new DynamicTable();
            for (m_At++; !Ends('}', table.Count == 0);)
            {
                SkipSpace();
                if (m_At >= text.Length || text[m_At] != '"') throw Fault("a key is missing");
                string key = ReadText();
                SkipSpace();
                if (m_At >= text.Length || text[m_At++] != ':') throw Fault("':' is missing");
                // The indexer keeps the last of repeated keys. Add would throw an
                // ArgumentException, which FromJson does not catch.
                table[key] = ReadValue(depth + 1);
            }
            return table;
        }

        DynamicList ReadList(int depth)
        {
            var list = new DynamicList();
            // A comma before the end is refused: after "[1," Ends returns false, and ReadValue
            // finds "]" where a value must begin.
            for (m_At++; !Ends(']', list.Count == 0);) list.Add(ReadValue(depth + 1));
            return list;
        }

        /// <summary>Steps over the end, or over the comma before the next item.</summary>
        bool Ends(char end, bool isFirst)
        {
            SkipSpace();
            if (m_At >= text.Length) throw Fault($"'{end}' is missing");
            // Tested before isFirst, so that "[]" closes at once.
            if (text[m_At] == end) { m_At++; return true; }
            if (isFirst) return false;
            if (text[m_At++] != ',') throw Fault("',' is missing");
            return false;
        }

        string ReadText()
        {
            if (!StringSerializer.TryReadQuoted(text, ref m_At, out string value)) throw Fault("a text does not end");
            return value;
        }

        object? ReadWord(string word, object? value)
        {
            // A text that ends within the word gives a mismatch, not an exception of its own. What
            // follows the word is left to the caller: in "truex" the x faults there.
            if (string.CompareOrdinal(text, m_At, word, 0, word.Length) != 0) throw Fault("a value is missing");
            m_At += word.Length;
            return value;
        }

        object ReadNumber()
        {
            int begin = m_At;
            while (m_At < text.Length && text[m_At] is (>= '0' and <= '9') or '.' or '-' or '+' or 'e' or 'E') m_At++;
            var digits = text.AsSpan(begin, m_At - begin);
            // A point or an exponent makes a fraction: "5" is read as int, "5.0" as float. The
            // float is parsed from the digits again, because casting the double would round twice.
            if (digits.IndexOfAny('.', 'e', 'E') >= 0 && double.TryParse(digits, CultureInfo.InvariantCulture, out double number))
                return highPrecisionNumber ? number : float.Parse(digits, CultureInfo.InvariantCulture);
            if (int.TryParse(digits, CultureInfo.InvariantCulture, out int whole)) return whole;
            if (long.TryParse(digits, CultureInfo.InvariantCulture, out long large)) return large;
            // Digits alone that get this far are too large for long, such as 12345678901234567890;
            // they are logged and read as -1. Other marks, as in "1.2.3", or no characters at all
            // are a fault.
            if (digits.IsEmpty || digits.TrimStart('-').ContainsAnyExceptInRange('0', '9')) throw Fault("a value is missing");
            TQLog.Error($"MiniJson.ParseNumber() failed - Unable to read: {digits}");
            return -1;
        }

        void SkipSpace() => StringSerializer.EatWhitespace(text, ref m_At);

        FormatException Fault(string what) => new($"Line {text.AsSpan(0, Math.Min(m_At, text.Length)).Count('\n') + 1}: {what}.");
    }
}
