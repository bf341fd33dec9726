/*
 * Writes values as bytes and defines the tags that the ParseBinary methods read. ToBinary starts
 * an Append that picks the tag through KindOf, writes the content and calls itself for what tables
 * and lists hold. CanWrite tells beforehand whether a value can be written whole. A new kind needs
 * a tag, an arm in KindOf, a case in Append and a reader, or it will not survive the way there and
 * back.
 */
using System.Collections;
using System.Numerics;
using System.Text;

namespace PawBrawl.Framework.Storage;

/// <summary>
/// Values as bytes, each after a byte that tells its kind, so that they can be read without knowing what comes. "Untyped"
/// leaves the outermost tag away; what is inside tables and lists always has one. It writes binary saves.
/// </summary>
public static partial class TypedBinarySerializer
{
    /// <summary>
    /// These numbers are stored in the data, so changing one makes existing data unreadable. Key
    /// and Value only mark the halves of a table entry, and Count stands for "no kind".
    /// </summary>
    enum EType : byte
    {
        Int = 0, Float = 1, String = 2, Hashtable = 3, ArrayList = 4, Key = 5, Value = 6, Vector3 = 7, Double = 8, Byte = 9, Short = 10,
        Vector2 = 11, ByteArray = 12, IntArray = 13, FloatArray = 14, StringUtf16 = 15, UInt = 16, Count = 17,
    }

    /// <summary>Whether everything in a value has a form; nothing in place of a table's value is left out.</summary>
    public static bool CanWrite(object? value) => value switch
    {
        null => false,
        IDictionary table => table.Keys.Cast<object>().All(CanWrite) && table.Values.Cast<object?>().All(static v => v == null || CanWrite(v)),
        DynamicList or ICollection and not (byte[] or int[] or float[]) => ((ICollection)value).Cast<object?>().All(CanWrite),
        _ => KindOf(value) != EType.Count,
    };

    /// <summary>A value without a form is reported, and what is written can then not be read back.</summary>
    public static List<byte> ToBinary(object value, bool typed = true)
    {
        var to = new List<byte>();
        Append(to, value, typed);
        return to;
    }

    public static string ToBinaryString(List<byte> bytes) => Convert.ToBase64String([.. bytes]);
    public static string ToBinaryString(byte[] bytes) => Convert.ToBase64String(bytes);
    /// <summary>
    /// No text gives an empty array, which ParseBinaryHashtable reads as an empty table.
    /// </summary>
    public static byte[] FromBinaryString(string? text) => string.IsNullOrEmpty(text) ? [] : Convert.FromBase64String(text);

    /// <summary>
    /// Only byte, int and float arrays have a compact form. Any other array is an ICollection, so a
    /// string[] is written as a list with a tag on each item and comes back as a DynamicList.
    /// </summary>
    static EType KindOf(object value) => value switch
    {
        byte => EType.Byte,
        short => EType.Short,
        uint => EType.UInt,
        int => EType.Int,
        float => EType.Float,
        double => EType.Double,
        string => EType.String,
        StringUtf16 => EType.StringUtf16,
        Vector2 => EType.Vector2,
        Vector3 => EType.Vector3,
        byte[] => EType.ByteArray,
        int[] => EType.IntArray,
        float[] => EType.FloatArray,
        IDictionary => EType.Hashtable,
        ICollection => EType.ArrayList,
        _ => EType.Count,
    };

    static void Append(List<byte> to, object? value, bool typed)
    {
        ArgumentNullException.ThrowIfNull(value);
        var kind = KindOf(value);
        if (kind == EType.Count) TQLog.Error($"object.ToBinary() - Unknown type: {value} - {value.GetType().FullName}");
        // An unknown kind puts its Count tag even into untyped data; nothing follows it, and
        // ParseNext reports it on reading.
        if (typed || kind == EType.Count) to.Add((byte)kind);
        switch (value)
        {
            case byte v: to.Add(v); break;
            case short v: to.AddRange([(byte)(v >> 8), (byte)v]); break;
            // A typed uint above int.MaxValue, such as 3000000000, throws an OverflowException;
            // the typed reader accepts no more than that either.
            case uint v: AppendInt(to, typed ? (uint)checked((int)v) : v, typed); break;
            case int v: AppendInt(to, (uint)v, typed); break;
            case float v: BinarySerializer.AppendFloats(to, v); break;
            case double v: BinarySerializer.AppendDouble(to, v); break;
            // ASCII turns every other character into '?', so a text that needs them must come as a
            // StringUtf16.
            case string v: AppendBytes(to, Encoding.ASCII.GetBytes(v), typed); break;
            // A null Value is written as an empty text and comes back as one.
            case StringUtf16 v: AppendBytes(to, Encoding.Unicode.GetBytes(v.Value ?? ""), typed); break;
            case Vector2 v: BinarySerializer.AppendFloats(to, v.X, v.Y); break;
            case Vector3 v: BinarySerializer.AppendFloats(to, v.X, v.Y, v.Z); break;
            // Array lengths never get an Int tag, unlike the counts of texts, lists and tables.
            case byte[] v:
                BinarySerializer.AppendUInt(to, (uint)v.Length);
                to.AddRange(v);
                break;
            case int[] v:
                BinarySerializer.AppendUInt(to, (uint)v.Length);
                foreach (int i in v) BinarySerializer.AppendUInt(to, (uint)i);
                break;
            case float[] v:
                BinarySerializer.AppendUInt(to, (uint)v.Length);
                BinarySerializer.AppendFloats(to, v);
                break;
            case IDictionary v: AppendTable(to, v, typed); break;
            case ICollection v:
                AppendCount(to, v.Count, typed);
                // A null item makes Append throw, whereas AppendTable leaves null values out.
                foreach (var item in v) Append(to, item, typed: true);
                break;
        }
    }

    static void AppendTable(List<byte> to, IDictionary table, bool typed)
    {
        // Must count exactly the entries that the loop writes, or the reader would look for a Key
        // marker that is not there. With a = 1 and b = null the count is 1, and b is missing after
        // reading.
        AppendCount(to, table.Values.Cast<object?>().Count(static v => v != null), typed);
        foreach (DictionaryEntry entry in table)
        {
            if (entry.Value == null) continue;
            to.Add((byte)EType.Key);
            Append(to, entry.Key, typed: true);
            to.Add((byte)EType.Value);
            Append(to, entry.Value, typed: true);
        }
    }

    static void AppendBytes(List<byte> to, byte[] bytes, bool typed)
    {
        AppendCount(to, bytes.Length, typed);
        to.AddRange(bytes);
    }

    static void AppendCount(List<byte> to, int count, bool typed)
    {
        // The count is a complete Int value of its own in typed data, because the readers fetch it
        // with ParseBinaryInt.
        if (typed) to.Add((byte)EType.Int);
        AppendInt(to, (uint)count, typed);
    }

    static void AppendInt(List<byte> to, uint v, bool typed)
    {
        // High byte first, to match ReadInt: 300 becomes 00 00 01 2C.
        if (typed) to.AddRange([(byte)(v >> 24), (byte)(v >> 16), (byte)(v >> 8), (byte)v]);
        else BinarySerializer.AppendUInt(to, v);
    }
}
