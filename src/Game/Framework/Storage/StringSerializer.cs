/*
 * Turns single values into short texts and reads them back from a longer text at a moving index.
 * SerializeS picks the form by the value's runtime type. Both UnSerializeS overloads go through
 * ReadKind, one taking the type from the object held now, the other from T, while an
 * IStringSerializer reads itself. Scalars are cut out by TakeToken, vectors and the like by
 * ReadParts, quoted text by TryReadQuoted. The readers move the caller's index past what they
 * took, so values must be read in the order they were written.
 */
using System.Globalization;
using System.Numerics;
using System.Text;

namespace PawBrawl.Framework.Storage;

/// <summary>Single values as short texts, read back one after the other: a part of <see cref="CollectionSerializer"/>.</summary>
public static class StringSerializer
{
    const string c_Separators = " ,;()";
    const string c_MultiValuesSeparators = " ,;(";
    /// <summary>
    /// The two strings pair up by position: 'n' at place 2 of c_Escaped stands for the line feed at
    /// place 2 of c_Plain. AppendEscaped looks up one way and TryReadQuoted the other, so a
    /// character added to just one of them shifts the pairs after it.
    /// </summary>
    const string c_Escaped = "bfnrt\"\\/", c_Plain = "\b\f\n\r\t\"\\/";

    /// <summary>
    /// Names the same kinds as the arms of SerializeS, and the two must change together: a kind
    /// allowed here without an arm there ends in a NotImplementedException.
    /// </summary>
    public static bool CanSerialize(object? value) =>
        value is byte or short or bool or uint or int or Enum or long or float or double or string or Vector2 or Vector3 or Color or Quaternion or IStringSerializer;

    /// <exception cref="NotImplementedException">Values of this type have no text.</exception>
    public static string SerializeS(object value) => value switch
    {
        bool b => b ? "True" : "False",
        Enum e => Convert.ToInt64(e).ToString(CultureInfo.InvariantCulture),
        byte or short or uint or int or long or float or double => ((IFormattable)value).ToString(null, CultureInfo.InvariantCulture),
        string s => Quote(s),
        Vector2 v => Join(v.X, v.Y),
        Vector3 v => Join(v.X, v.Y, v.Z),
        Color c => Join(c.R, c.G, c.B, c.A),
        Quaternion q => Join(q.W, q.X, q.Y, q.Z),
        IStringSerializer own => own.SerializeS(),
        null => throw new ArgumentNullException(nameof(value)),
        _ => throw new NotImplementedException(value.GetType().FullName),
    };

    /// <summary>Reads a value of the kind that the result holds now; an enumeration comes back as its number.</summary>
    public static void UnSerializeS(string text, ref int index, ref object result)
    {
        // The type to read comes from the object held now, so null leaves nothing to choose by.
        if (result == null)
        {
            TQLog.Error("Serializer::Unserialized - NullReff Passed by ref");
            DebugBreak.Request();
            throw new ArgumentNullException(nameof(result));
        }
        // An IStringSerializer fills itself and stays the same object; other kinds are replaced by
        // a new value. ReadKind knows no enumeration types, so int is asked for and the result
        // turns from an enumeration into a plain int. Null from ReadKind means the type has no
        // reader, and the result then keeps its old value.
        if (result is IStringSerializer own) own.UnSerializeS(text, ref index);
        else if (ReadKind(result is Enum ? typeof(int) : result.GetType(), text, ref index) is { } read) result = read;
        else DebugBreak.Request();
    }

    /// <summary>Reads a value of a given type; its default when the type has no text form.</summary>
    public static void UnSerializeS<T>(string text, ref int index, out T result)
    {
        var type = typeof(T);
        // ReadKind gives a boxed int here, never null, and unboxing needs exactly that type.
        // Enum.ToObject then converts it to whatever number type lies under the enumeration.
        if (type.IsEnum) result = (T)Enum.ToObject(type, (int)ReadKind(typeof(int), text, ref index)!);
        else if (typeof(IStringSerializer).IsAssignableFrom(type))
        {
            // Held through the interface while it reads, so that a struct is filled inside its box
            // and copied out by the cast only afterwards. The type must be one that can be created
            // without arguments.
            var own = (IStringSerializer)Activator.CreateInstance(type)!;
            own.UnSerializeS(text, ref index);
            result = (T)own;
        }
        else result = ReadKind(type, text, ref index) is T read ? read : default!;
    }

    public static void EatWhitespace(string text, ref int index)
    {
        while (index < text.Length && text[index] is ' ' or '\t' or '\n' or '\r') index++;
    }

    /// <summary>Writes a character as it stands between quotes: plain ASCII, everything else escaped.</summary>
    internal static void AppendEscaped(this StringBuilder to, char c)
    {
        int at = c_Plain.IndexOf(c);
        if (at >= 0 && c != '/') to.Append('\\').Append(c_Escaped[at]);
        else if (c is >= ' ' and <= '~') to.Append(c);
        else to.Append($"\\u{(int)c:x4}");
    }

    /// <summary>Reads a text between quotes. False when it never ends.</summary>
    /// <exception cref="FormatException">A \u is not followed by hexadecimal digits.</exception>
    internal static bool TryReadQuoted(string text, ref int index, out string value)
    {
        var read = new StringBuilder();
        value = "";
        EatWhitespace(text, ref index);
        // The first step passes over the character at index unchecked; it is taken to be the
        // opening quote.
        for (index++; index < text.Length; index++)
        {
            char c = text[index];
            if (c == '"')
            {
                index++;
                value = read.ToString();
                return true;
            }
            // A backslash takes the next character with it. One found in c_Escaped gives its
            // partner in c_Plain; an unknown one, such as 'x', is dropped along with the
            // backslash.
            if (c != '\\') { read.Append(c); continue; }
            if (++index >= text.Length) return false;
            if (text[index] == 'u')
            {
                // With index on the 'u', the last of the four digits is at index + 4, so that
                // place must exist. Adding 4 later ends on that digit, and the loop's own step
                // leaves it.
                if (index + 4 >= text.Length) return false;
                read.Append((char)ushort.Parse(text.AsSpan(index + 1, 4), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture));
                index += 4;
            }
            else if (c_Escaped.IndexOf(text[index]) is >= 0 and var at) read.Append(c_Plain[at]);
        }
        return false;
    }

    static string Quote(string s)
    {
        var text = new StringBuilder("\"");
        foreach (char c in s) text.AppendEscaped(c);
        return text.Append('"').ToString();
    }

    static string Join(params ReadOnlySpan<float> parts)
    {
        var text = new StringBuilder("(");
        // The length is 1 while only the parenthesis is there, so the first part gets no comma: 1
        // and 2.5 give "(1, 2.5)".
        foreach (float part in parts) text.Append(text.Length > 1 ? ", " : "").Append(part.ToString(CultureInfo.InvariantCulture));
        return text.Append(')').ToString();
    }

    /// <summary>
    /// Compares exact types, so callers must turn enumerations into int first. An unknown type
    /// gives null and leaves index alone.
    /// </summary>
    static object? ReadKind(Type type, string text, ref int index)
    {
        if (type == typeof(string)) return ReadText(text, ref index);
        if (type == typeof(byte)) return ReadScalar<byte>("byte", text, ref index);
        if (type == typeof(short)) return ReadScalar<short>("short", text, ref index);
        if (type == typeof(bool)) return ReadScalar<bool>("bool", text, ref index);
        if (type == typeof(uint)) return ReadScalar<uint>("uint", text, ref index);
        if (type == typeof(int)) return ReadScalar<int>("int", text, ref index);
        if (type == typeof(long)) return ReadScalar<long>("long", text, ref index);
        if (type == typeof(float)) return TakeToken(text, ref index).ParseFloat(0);
        if (type == typeof(double)) return TakeToken(text, ref index).ParseDouble(0);
        // The pattern "is var v" always matches; it only names the array, so that one ReadParts
        // call can supply all the arguments.
        if (type == typeof(Vector2)) return ReadParts(text, ref index, 2) is var v ? new Vector2(v[0], v[1]) : default;
        if (type == typeof(Vector3)) return ReadParts(text, ref index, 3) is var v ? new Vector3(v[0], v[1], v[2]) : default;
        if (type == typeof(Color)) return ReadParts(text, ref index, 4) is var v ? new Color(v[0], v[1], v[2], v[3]) : default;
        // The text has W first, as SerializeS writes it, but the constructor takes it last: "(1,
        // 0, 0, 0)" gives W = 1 and the rest 0.
        if (type == typeof(Quaternion)) return ReadParts(text, ref index, 4) is var v ? new Quaternion(v[1], v[2], v[3], v[0]) : default;
        TQLog.LogYellow("Error", $"Serializer::Unserialized - {type.FullName} is undefined");
        return null;
    }

    static string ReadText(string text, ref int index)
    {
        if (TryReadQuoted(text, ref index, out string value)) return value;
        Report("string", text);
        return "";
    }

    static T ReadScalar<T>(string kind, string text, ref int index) where T : struct, IParsable<T>
    {
        // The index is past the token before it is parsed, so a bad value costs only itself:
        // reading a byte from "300,7" reports 300, returns 0 and leaves index at the 7.
        string token = TakeToken(text, ref index);
        if (T.TryParse(token, CultureInfo.InvariantCulture, out var value)) return value;
        Report(kind, token);
        return default;
    }

    /// <summary>Up to the next separator, which is stepped over.</summary>
    static string TakeToken(string text, ref int index)
    {
        // After the last token index lies one past the end of the text, hence the limit. "12,7"
        // gives "12" with index 3, then "7" with index 5, then empty tokens. Two separators in a
        // row also enclose an empty token.
        int begin = Math.Min(index, text.Length);
        int end = text.AsSpan(begin).IndexOfAny(c_Separators);
        end = end < 0 ? text.Length : begin + end;
        index = end + 1;
        return text[begin..end];
    }

    static float[] ReadParts(string text, ref int index, int count)
    {
        // The character at index is skipped as the opening parenthesis. For a count of 2, "(1, 2)
        // 5" splits into "1" and "2) 5": the last piece keeps the rest of the text, and TakeToken
        // cuts it at the ')'. With fewer pieces than count, the loop below throws.
        var pieces = text[(index + 1)..].Split(c_MultiValuesSeparators.ToCharArray(), count, StringSplitOptions.RemoveEmptyEntries);
        var parts = new float[count];
        for (int i = 0; i < count; i++)
        {
            int at = 0;
            parts[i] = TakeToken(pieces[i], ref at).ParseFloat(0);
        }
        // Reading goes on right behind the ')', so a separator that follows it is still unread.
        int end = text.IndexOf(')', index);
        index = end < 0 ? text.Length : end + 1;
        return parts;
    }

    static void Report(string kind, string text)
    {
        TQLog.Error($"{kind} is invalid, please check it's loading way");
        TQLog.Error(text);
        DebugBreak.Request();
    }
}
