/*
 * Rebuilds values from the tagged bytes that ToBinary produces. ParseBinary looks at the tag at
 * index and hands over to the reader of that kind; tables and lists call ParseBinary again for
 * their content, and s_Depth limits that recursion. Each reader lets Begins check and consume its
 * tag, then moves index past its data, so reads must follow the order of writing. Callers that
 * know the type use a reader directly or through ParseBinaryTemplated, and must pass the same
 * typed value that was used for writing.
 */
using System.Buffers.Binary;
using System.Numerics;
using System.Text;

namespace PawBrawl.Framework.Storage;

/// <summary>
/// Readers report a wrong tag, set the error flag and give an empty result. A read past the end of the data, a length it
/// does not have and a key that occurs twice fail with an error instead.
/// </summary>
public static partial class TypedBinarySerializer
{
    /// <summary>
    /// Counts the ParseBinary calls now open on this thread, so reads on several threads do not add
    /// up. It relies on starting at zero: an initializer would run for one thread only.
    /// </summary>
    [ThreadStatic] static int s_Depth;

    /// <summary>The table that a file holds; none when it is something else.</summary>
    public static DynamicTable? ParseBinary(byte[] data) => ParseBinary(data, out _);

    /// <param name="error">The file is damaged, and the table may lack anything.</param>
    public static DynamicTable? ParseBinary(byte[] data, out bool error)
    {
        // Null does not imply error: a file that holds, say, a sound list is logged and gives null
        // with error false. Empty data throws when its first tag is read.
        int index = 0;
        var value = ParseBinary(data, ref index, out error);
        if (value is DynamicTable table) return table;
        TQLog.Error($"Binary file error: base type is not Hashtable but {(value is DynamicList ? nameof(EType.ArrayList) : value?.GetType().Name ?? "<null>")}");
        return null;
    }

    /// <summary>Reads whatever comes next.</summary>
    public static object? ParseBinary(byte[] data, ref int index, out bool error) => ParseBinary(data, typed: true, ref index, out error);

    /// <exception cref="InvalidDataException">Tables and lists nest too deep.</exception>
    public static object? ParseBinary(byte[] data, bool typed, ref int index, out bool error)
    {
        // The limit turns endless nesting into an exception that can be caught, which a stack
        // overflow cannot. The finally block lowers the count even when a read throws; otherwise
        // later reads on this thread would start too deep.
        if (s_Depth > MiniJson.c_DeepestNesting) throw new InvalidDataException("Tables nest too deep.");
        s_Depth++;
        try { return ParseNext(data, typed, ref index, out error); }
        finally { s_Depth--; }
    }

    static object? ParseNext(byte[] data, bool typed, ref int index, out bool error)
    {
        error = false;
        // Only looks at the tag; the chosen reader consumes it through Begins. Key, Value and
        // Count have no case, since they never start a readable value, and an unexpected tag
        // leaves index where it was.
        switch ((EType)data[index])
        {
            case EType.Int: return ParseBinaryInt(data, ref index, out error, typed);
            case EType.UInt: return ParseBinaryUInt(data, ref index, out error, typed);
            case EType.Float: return ParseBinaryFloat(data, ref index, out error, typed);
            case EType.Double: return ParseBinaryDouble(data, ref index, out error, typed);
            case EType.Byte: return ParseBinaryByte(data, ref index, out error, typed);
            case EType.Short: return ParseBinaryShort(data, ref index, out error, typed);
            case EType.String: return ParseBinaryString(data, ref index, out error, typed);
            case EType.StringUtf16: return ParseBinaryStringUtf16(data, ref index, out error, typed);
            case EType.Vector2: return ParseBinaryVector2(data, ref index, out error, typed);
            case EType.Vector3: return ParseBinaryVector3(data, ref index, out error, typed);
            case EType.ByteArray: return ParseBinaryByteArray(data, ref index, out error, typed);
            case EType.IntArray: return ParseBinaryIntArray(data, ref index, out error, typed);
            case EType.FloatArray: return ParseBinaryFloatArray(data, ref index, out error, typed);
            case EType.Hashtable: return ParseBinaryHashtable(data, ref index, out error, typed);
            case EType.ArrayList: return ParseBinaryArrayList(data, ref index, out error, typed);
        }
        TQLog.Error($"Unexpected type {(EType)data[index]}");
        error = true;
        return null;
    }

    public static byte ParseBinaryByte(byte[] data, ref int index, out bool error, bool typed = true) =>
        Begins(EType.Byte, "byte", data, ref index, out error, typed) ? data[index++] : (byte)0;

    /// <summary>
    /// Two bytes, high byte first, whether typed or not.
    /// </summary>
    public static short ParseBinaryShort(byte[] data, ref int index, out bool error, bool typed = true) =>
        Begins(EType.Short, "short", data, ref index, out error, typed) ? BinaryPrimitives.ReadInt16BigEndian(BinarySerializer.Take(data, ref index, 2)) : (short)0;

    public static int ParseBinaryInt(byte[] data, ref int index, out bool error, bool typed = true) =>
        Begins(EType.Int, "int", data, ref index, out error, typed) ? ReadInt(data, ref index, typed) : 0;

    public static uint ParseBinaryUInt(byte[] data, ref int index, out bool error, bool typed = true)
    {
        if (!Begins(EType.UInt, "uint", data, ref index, out error, typed)) return 0;
        // The typed form goes through a signed int on both sides, so a negative number here throws
        // an OverflowException instead of becoming a huge uint. The untyped form uses all 32 bits:
        // 4000000000 passes through int as -294967296 and the last cast restores it.
        int value = ReadInt(data, ref index, typed);
        return typed ? checked((uint)value) : (uint)value;
    }

    public static float ParseBinaryFloat(byte[] data, ref int index, out bool error, bool typed = true) =>
        Begins(EType.Float, "float", data, ref index, out error, typed) ? BinarySerializer.ReadFloat(data, ref index) : 0;

    public static double ParseBinaryDouble(byte[] data, ref int index, out bool error, bool typed = true) =>
        Begins(EType.Double, "double", data, ref index, out error, typed) ? BinarySerializer.ReadDouble(data, ref index) : 0;

    /// <summary>
    /// In typed form the length has an Int tag of its own after the String tag. "Hi" is 02, then 00
    /// and 00 00 00 02, then 48 69.
    /// </summary>
    public static string ParseBinaryString(byte[] data, ref int index, out bool error, bool typed = true) =>
        Begins(EType.String, "string", data, ref index, out error, typed) ? ReadText(Encoding.ASCII, data, ref index, out error, typed) : "";

    public static StringUtf16 ParseBinaryStringUtf16(byte[] data, ref int index, out bool error, bool typed = true) =>
        Begins(EType.StringUtf16, "StringUtf16", data, ref index, out error, typed) ? ReadText(Encoding.Unicode, data, ref index, out error, typed) : "";

    /// <summary>
    /// Arguments are evaluated from left to right, so X is read before Y, in the order in which
    /// Append writes them.
    /// </summary>
    public static Vector2 ParseBinaryVector2(byte[] data, ref int index, out bool error, bool typed = true) =>
        Begins(EType.Vector2, "Vector2", data, ref index, out error, typed)
            ? new(BinarySerializer.ReadFloat(data, ref index), BinarySerializer.ReadFloat(data, ref index)) : default;

    public static Vector3 ParseBinaryVector3(byte[] data, ref int index, out bool error, bool typed = true) =>
        Begins(EType.Vector3, "Vector3", data, ref index, out error, typed)
            ? new(BinarySerializer.ReadFloat(data, ref index), BinarySerializer.ReadFloat(data, ref index), BinarySerializer.ReadFloat(data, ref index)) : default;

    /// <summary>
    /// ReadLength runs before Take and moves the same index, so Take starts at the first byte of
    /// content.
    /// </summary>
    public static byte[]? ParseBinaryByteArray(byte[] data, ref int index, out bool error, bool typed = true) =>
        Begins(EType.ByteArray, "ByteArray", data, ref index, out error, typed) ? BinarySerializer.Take(data, ref index, ReadLength(data, ref index)).ToArray() : null;

    public static int[]? ParseBinaryIntArray(byte[] data, ref int index, out bool error, bool typed = true)
    {
        if (!Begins(EType.IntArray, "IntArray", data, ref index, out error, typed)) return null;
        // ReadLength checks the length against the bytes left before the array is allocated, so a
        // damaged length cannot ask for a huge one.
        var values = new int[ReadLength(data, ref index)];
        // Elements have no tags and use the untyped number form even when the array itself is
        // typed, just as Append writes them.
        for (int i = 0; i < values.Length; i++) values[i] = ReadInt(data, ref index, typed: false);
        return values;
    }

    public static float[]? ParseBinaryFloatArray(byte[] data, ref int index, out bool error, bool typed = true)
    {
        if (!Begins(EType.FloatArray, "FloatArray", data, ref index, out error, typed)) return null;
        var values = new float[ReadLength(data, ref index)];
        for (int i = 0; i < values.Length; i++) values[i] = BinarySerializer.ReadFloat(data, ref index);
        return values;
    }

    public static DynamicTable ParseBinaryHashtable(byte[] data)
    {
        // The error flag is dropped here; a caller that must tell damage from an empty table needs
        // the overload with the flag.
        int index = 0;
        return ParseBinaryHashtable(data, ref index, out _);
    }

    public static DynamicTable ParseBinaryHashtable(byte[] data, ref int index, out bool error, bool typed = true)
    {
        var table = new DynamicTable();
        error = false;
        // No data at all counts as an empty table, not as an error. The length is tested first
        // because Begins would otherwise read beyond the array.
        if (data.Length == 0 || !Begins(EType.Hashtable, "hashtable", data, ref index, out error, typed)) return table;
        // The number of entries, not of bytes. A failed read gives 0 with error set, so the loop
        // is skipped; a negative count also gives an empty table, but without an error.
        int count = ParseBinaryInt(data, ref index, out error, typed);
        for (int i = 0; i < count && !error; i++)
        {
            // Each entry is a Key marker, a tagged key, a Value marker and a tagged value. The
            // markers are there even if the table itself is untyped, hence the fixed typed: true.
            if (!Begins(EType.Key, "key type", data, ref index, out error, typed: true)) return table;
            var key = ParseBinary(data, ref index, out error);
            if (error) break;
            if (!Begins(EType.Value, "value type", data, ref index, out error, typed: true)) return table;
            var value = ParseBinary(data, ref index, out error);
            // The key is not null here, because the readers give null only together with error.
            // Add, unlike the indexer, refuses a key that is already there.
            if (!error) table.Add(key!, value);
        }
        // Drops the entries read before a key or value that failed, so that they are not taken for
        // the whole table.
        if (error) table.Clear();
        return table;
    }

    public static DynamicList ParseBinaryArrayList(byte[] data)
    {
        int index = 0;
        return ParseBinaryArrayList(data, ref index, out _);
    }

    public static DynamicList ParseBinaryArrayList(byte[] data, ref int index, out bool error, bool typed = true)
    {
        var list = new DynamicList();
        error = false;
        if (data.Length == 0 || !Begins(EType.ArrayList, "arraylist", data, ref index, out error, typed)) return list;
        int count = ParseBinaryInt(data, ref index, out error, typed);
        // A failed item is added as null first, but error then ends the loop and the list is
        // cleared.
        for (int i = 0; i < count && !error; i++) list.Add(ParseBinary(data, ref index, out error));
        if (error) list.Clear();
        return list;
    }

    /// <summary>Reads a value of the type that the caller names; an enumeration from its number.</summary>
    public static T ParseBinaryTemplated<T>(byte[] data, bool typed, ref int index, out bool error)
    {
        var type = typeof(T);
        // KindOf has no kind for enumerations, so the writer must have stored the number as an int
        // for this to match.
        if (type.IsEnum) return (T)Enum.ToObject(type, ParseBinaryInt(data, ref index, out error, typed));
        error = false;
        // DynamicList and DBNull share no type, so the whole chain has none and each arm is
        // converted to object by itself. Every number thus stays boxed in its own type; a byte
        // widened to int would fail the "is T" test below. DBNull marks an unhandled type, since
        // null can also come from an array reader that failed.
        object? value =
            type == typeof(byte) ? ParseBinaryByte(data, ref index, out error, typed) :
            type == typeof(short) ? ParseBinaryShort(data, ref index, out error, typed) :
            type == typeof(int) ? ParseBinaryInt(data, ref index, out error, typed) :
            type == typeof(uint) ? ParseBinaryUInt(data, ref index, out error, typed) :
            type == typeof(float) ? ParseBinaryFloat(data, ref index, out error, typed) :
            type == typeof(double) ? ParseBinaryDouble(data, ref index, out error, typed) :
            type == typeof(string) ? ParseBinaryString(data, ref index, out error, typed) :
            type == typeof(StringUtf16) ? ParseBinaryStringUtf16(data, ref index, out error, typed) :
            type == typeof(Vector2) ? ParseBinaryVector2(data, ref index, out error, typed) :
            type == typeof(Vector3) ? ParseBinaryVector3(data, ref index, out error, typed) :
            type == typeof(byte[]) ? ParseBinaryByteArray(data, ref index, out error, typed) :
            type == typeof(int[]) ? ParseBinaryIntArray(data, ref index, out error, typed) :
            type == typeof(float[]) ? ParseBinaryFloatArray(data, ref index, out error, typed) :
            type == typeof(DynamicTable) ? ParseBinaryHashtable(data, ref index, out error, typed) :
            type == typeof(DynamicList) ? ParseBinaryArrayList(data, ref index, out error, typed) : DBNull.Value;
        if (value == DBNull.Value) TQLog.Error($"ParseBinaryTemplated: unhandled type {type.Name}");
        return value is T read ? read : default!;
    }

    /// <summary>
    /// Checks and consumes the tag before a value. Untyped data has none, so nothing is read and
    /// the answer is true.
    /// </summary>
    static bool Begins(EType kind, string word, byte[] data, ref int index, out bool error, bool typed)
    {
        error = false;
        if (!typed) return true;
        // The index moves on even if the tag is wrong, so after an error it no longer marks the
        // start of the value.
        var found = (EType)data[index++];
        if (found == kind) return true;
        // The words for Key and Value already end in "type", so it is not added twice.
        TQLog.Error($"Can't parse binary: {word}{(kind is EType.Key or EType.Value ? "" : " type")} was expected (got {found})");
        error = true;
        return false;
    }

    static string ReadText(Encoding encoding, byte[] data, ref int index, out bool error, bool typed)
    {
        // The length counts bytes, not characters: "Hi" has 2 in ASCII but 4 in UTF-16. It is
        // tagged exactly when the text is.
        int length = ParseBinaryInt(data, ref index, out error, typed);
        return error ? "" : encoding.GetString(BinarySerializer.Take(data, ref index, length));
    }

    /// <summary>
    /// Must mirror AppendInt: four bytes with the high one first when typed, so 00 00 01 2C is 300,
    /// and BinarySerializer's unsigned form otherwise.
    /// </summary>
    static int ReadInt(byte[] data, ref int index, bool typed) =>
        typed ? BinaryPrimitives.ReadInt32BigEndian(BinarySerializer.Take(data, ref index, 4)) : (int)BinarySerializer.ReadUInt(data, ref index);

    /// <summary>Every element takes at least a byte, so no more can follow than there are bytes left.</summary>
    static int ReadLength(byte[] data, ref int index)
    {
        // A length above int.MaxValue turns negative in the cast and is refused by the first test.
        // A length of 5 with 3 bytes left fails the second.
        int length = (int)BinarySerializer.ReadUInt(data, ref index);
        return length >= 0 && length <= data.Length - index ? length : throw new InvalidDataException($"An array of {length} cannot be in the {data.Length - index} bytes that follow.");
    }
}
