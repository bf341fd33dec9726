/*
 * SerializeB turns a value into bytes by its runtime type, and UnSerializeB reads it back by the
 * type the caller names, moving a shared index forward. Most whole numbers, enumerations and text
 * lengths go through AppendUInt and ReadUInt, which keep the size in the first byte; floats and
 * doubles have a fixed size. Classes with their own format join in through IBinarySerializer.
 * Since no types are stored, Append and ReadKind must agree on each format, and values must be
 * read in the order they were written.
 */
using System.Buffers.Binary;
using System.Numerics;
using System.Text;

namespace PawBrawl.Framework.Storage;

/// <summary>A class that writes its own bytes and reads them back.</summary>
public interface IBinarySerializer
{
    /// <summary>
    /// No length is written around these bytes, so UnSerializeB has to consume exactly as many as
    /// this returns; otherwise whatever follows is misread.
    /// </summary>
    List<byte> SerializeB();

    /// <summary>Reads from the index on and leaves it after what was read.</summary>
    void UnSerializeB(byte[] buffer, ref int index);
}

/// <summary>
/// Single values as bytes without tags, for readers who know what comes next. Whole numbers take 1, 2, 4 or 5 bytes, as
/// large as they are. A read past the end fails with an error.
/// </summary>
public static class BinarySerializer
{
    /// <summary>
    /// The largest values that fit in 6, 14 and 30 bits, which is what 1, 2 and 4 bytes hold after
    /// two bits are spent on the size.
    /// </summary>
    const uint c_Max8Bit = 63, c_Max16Bit = 16383, c_Max32Bit = 1073741823;

    static readonly UTF8Encoding s_Encoding = new(false);

    /// <exception cref="NotImplementedException">Values of this type have no bytes.</exception>
    public static List<byte> SerializeB(object value)
    {
        var to = new List<byte>();
        Append(to, value);
        return to;
    }

    /// <summary>Reads a value of a given type.</summary>
    public static void UnSerializeB<T>(byte[] buffer, ref int index, out T result)
    {
        var type = typeof(T);
        if (type.IsEnum) result = (T)Enum.ToObject(type, (int)ReadUInt(buffer, ref index));
        else if (typeof(IBinarySerializer).IsAssignableFrom(type))
        {
            // Needs a constructor without parameters; the new object then fills itself from the
            // buffer.
            var own = (IBinarySerializer)Activator.CreateInstance(type)!;
            own.UnSerializeB(buffer, ref index);
            result = (T)own;
        }
        else if (ReadKind(type, buffer, ref index) is T read) result = read;
        else
        {
            // ReadKind returned null without reading, so the index still stands before the value.
            TQLog.LogYellow("Error", $"Serializer::Unserialized (T)- {type.FullName} is undefined");
            result = default!;
        }
    }

    /// <summary>
    /// Copies the whole list on each call; for many reads in a row, convert it once and use the
    /// array overload.
    /// </summary>
    public static void UnSerializeB<T>(List<byte> buffer, ref int index, out T result) => UnSerializeB(buffer.ToArray(), ref index, out result);

    /// <summary>Lets an object read itself, or replaces an enumeration value by the number read. Nothing else is read.</summary>
    public static void UnSerializeB(byte[] buffer, ref int index, ref object? result)
    {
        // The caller gets a boxed int back, no longer the enumeration type, and has to convert it.
        if (result is Enum) result = (int)ReadUInt(buffer, ref index);
        else if (result is IBinarySerializer own) own.UnSerializeB(buffer, ref index);
        else
        {
            if (result == null) TQLog.Error("Serializer::Unserialized - NullReff Passed by ref");
            else TQLog.LogYellow("Error", $"Serializer::Unserialized (object) - {result.GetType().FullName} is undefined");
            DebugBreak.Request();
        }
    }

    internal static void AppendUInt(List<byte> to, uint v)
    {
        // The top two bits of the first byte give the size: 00, 01, 10 and 11 for 0, 1, 3 and 4
        // more bytes, highest byte first. 300 is 0x012C and becomes 0x41 0x2C. With 11 the other
        // six bits stay zero and the full 32 bits follow.
        if (v <= c_Max8Bit) to.Add((byte)v);
        else if (v <= c_Max16Bit) to.AddRange([(byte)(0x40 | v >> 8), (byte)v]);
        else if (v <= c_Max32Bit) to.AddRange([(byte)(0x80 | v >> 24), (byte)(v >> 16), (byte)(v >> 8), (byte)v]);
        else to.AddRange([0xC0, (byte)(v >> 24), (byte)(v >> 16), (byte)(v >> 8), (byte)v]);
    }

    internal static uint ReadUInt(byte[] buffer, ref int index)
    {
        byte first = buffer[index++];
        uint v = first & 0x3Fu;
        // Turns size bits 0, 1, 2, 3 into 0, 1, 3, 4 more bytes, as first >> 7 adds one for the
        // upper two. For 0x41 0x2C, v starts as 1, one byte follows, and 1 << 8 | 0x2C is 300.
        for (int more = (first >> 6) + (first >> 7); more > 0; more--) v = v << 8 | buffer[index++];
        return v;
    }

    internal static void AppendFloats(List<byte> to, params ReadOnlySpan<float> values)
    {
        // One buffer serves all values because AddRange copies it into the list. Floats are
        // little-endian, unlike the whole numbers.
        Span<byte> bytes = stackalloc byte[4];
        foreach (float value in values)
        {
            BinaryPrimitives.WriteSingleLittleEndian(bytes, value);
            to.AddRange(bytes);
        }
    }

    internal static float ReadFloat(byte[] buffer, ref int index) => BinaryPrimitives.ReadSingleLittleEndian(Take(buffer, ref index, 4));

    internal static void AppendDouble(List<byte> to, double value)
    {
        Span<byte> bytes = stackalloc byte[8];
        BinaryPrimitives.WriteDoubleLittleEndian(bytes, value);
        to.AddRange(bytes);
    }

    internal static double ReadDouble(byte[] buffer, ref int index) => BinaryPrimitives.ReadDoubleLittleEndian(Take(buffer, ref index, 8));

    /// <summary>The next bytes; a length that the data does not have is an error, before anything is allocated for it.</summary>
    internal static ReadOnlySpan<byte> Take(byte[] buffer, ref int index, int count)
    {
        // A view into the buffer, not a copy. AsSpan throws on a count that does not fit, before
        // the index moves.
        var taken = buffer.AsSpan(index, count);
        index += count;
        return taken;
    }

    static void Append(List<byte> to, object value)
    {
        switch (value)
        {
            // Keeps the low 32 bits, so enumeration values must fit in them.
            case Enum e: AppendUInt(to, unchecked((uint)Convert.ToInt64(e))); break;
            case IBinarySerializer own: to.AddRange(own.SerializeB()); break;
            case bool v: AppendUInt(to, v ? 1u : 0); break;
            case uint v: AppendUInt(to, v); break;
            // A negative number becomes a large uint and takes 5 bytes: -1 is 0xC0 and four times
            // 0xFF. The cast back in ReadKind restores it.
            case int v: AppendUInt(to, (uint)v); break;
            // Written raw without size bits, so 200 takes one byte here but two as an int.
            // ReadKind reads it raw as well.
            case byte v: to.Add(v); break;
            case short v: AppendUInt(to, (uint)(int)v); break;
            case ushort v: AppendUInt(to, v); break;
            case long v: AppendHalves(to, (ulong)v); break;
            case ulong v: AppendHalves(to, v); break;
            case float v: AppendFloats(to, v); break;
            case double v: AppendDouble(to, v); break;
            case string v: AppendText(to, v); break;
            case Vector2 v: AppendFloats(to, v.X, v.Y); break;
            case Vector3 v: AppendFloats(to, v.X, v.Y, v.Z); break;
            case Vector4 v: AppendFloats(to, v.X, v.Y, v.Z, v.W); break;
            case Color v: AppendFloats(to, v.R, v.G, v.B, v.A); break;
            // Stored as angles, and ReadKind rebuilds the rotation from three floats.
            case Quaternion v: Append(to, v.ToAngles()); break;
            case null: throw new ArgumentNullException(nameof(value));
            default: throw new NotImplementedException(value.GetType().FullName);
        }
    }

    static object? ReadKind(Type type, byte[] buffer, ref int index)
    {
        // Arguments are evaluated from left to right, so the components are read in the order
        // Append wrote them.
        float Next(ref int at) => ReadFloat(buffer, ref at);
        if (type == typeof(bool)) return ReadUInt(buffer, ref index) != 0;
        if (type == typeof(uint)) return ReadUInt(buffer, ref index);
        if (type == typeof(int)) return (int)ReadUInt(buffer, ref index);
        if (type == typeof(byte)) return buffer[index++];
        if (type == typeof(short)) return (short)ReadUInt(buffer, ref index);
        if (type == typeof(ushort)) return (ushort)ReadUInt(buffer, ref index);
        if (type == typeof(long)) return (long)ReadHalves(buffer, ref index);
        if (type == typeof(ulong)) return ReadHalves(buffer, ref index);
        if (type == typeof(float)) return ReadFloat(buffer, ref index);
        if (type == typeof(double)) return ReadDouble(buffer, ref index);
        // ReadUInt runs before Take uses the index, which is passed by reference, so the text
        // starts after its length. A length beyond int throws in the checked cast.
        if (type == typeof(string)) return s_Encoding.GetString(Take(buffer, ref index, checked((int)ReadUInt(buffer, ref index))));
        if (type == typeof(Vector2)) return new Vector2(Next(ref index), Next(ref index));
        if (type == typeof(Vector3)) return new Vector3(Next(ref index), Next(ref index), Next(ref index));
        if (type == typeof(Vector4)) return new Vector4(Next(ref index), Next(ref index), Next(ref index), Next(ref index));
        if (type == typeof(Color)) return new Color(Next(ref index), Next(ref index), Next(ref index), Next(ref index));
        if (type == typeof(Quaternion)) return Angles.ToRotation(new Vector3(Next(ref index), Next(ref index), Next(ref index)));
        return null;
    }

    static void AppendHalves(List<byte> to, ulong v)
    {
        // High half first, as ReadHalves expects. Each half is sized by itself: 5 takes 2 bytes,
        // -1 takes 10.
        AppendUInt(to, (uint)(v >> 32));
        AppendUInt(to, (uint)v);
    }

    static ulong ReadHalves(byte[] buffer, ref int index) => (ulong)ReadUInt(buffer, ref index) << 32 | ReadUInt(buffer, ref index);

    static void AppendText(List<byte> to, string text)
    {
        var bytes = s_Encoding.GetBytes(text);
        // Counts encoded bytes, not characters: "é" is written as length 2 and two bytes.
        AppendUInt(to, (uint)bytes.Length);
        to.AddRange(bytes);
    }
}
