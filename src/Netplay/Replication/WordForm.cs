using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text;

namespace PawBrawl.Netplay.Replication;

/// <summary>How values lie in the 32-bit words of a networked object.</summary>
public static class WordForm
{
    /// <summary>The nearest whole multiple of the step, halves away from zero.</summary>
    public static int Pack(float value, float step)
    {
        // The reciprocal is taken in single precision, like every peer's: 0.0005 by steps of 0.001 lies just below the half.
        double scaled = (double)value * (1f / step);
        if (double.IsNaN(scaled)) return 0;
        return (int)Math.Clamp(Math.Truncate(scaled + Math.CopySign(0.5, scaled)), int.MinValue, int.MaxValue);
    }

    /// <param name="step">In double precision, so that 3000 thousandths are exactly 3.</param>
    public static float Unpack(int word, double step) => (float)(word * step);

    public static int PackBits(float value) => BitConverter.SingleToInt32Bits(value);

    public static float UnpackBits(int word) => BitConverter.Int32BitsToSingle(word);

    public static void Pack(Vector2 value, float step, Span<int> words)
    {
        words[0] = Pack(value.X, step);
        words[1] = Pack(value.Y, step);
    }

    public static void Pack(Vector3 value, float step, Span<int> words)
    {
        words[0] = Pack(value.X, step);
        words[1] = Pack(value.Y, step);
        words[2] = Pack(value.Z, step);
    }

    public static Vector2 UnpackVector2(ReadOnlySpan<int> words, double step) => new(Unpack(words[0], step), Unpack(words[1], step));

    public static Vector3 UnpackVector3(ReadOnlySpan<int> words, double step) =>
        new(Unpack(words[0], step), Unpack(words[1], step), Unpack(words[2], step));

    public static void Pack(double value, Span<int> words)
    {
        long bits = BitConverter.DoubleToInt64Bits(value);
        words[0] = (int)bits;
        words[1] = (int)(bits >> 32);
    }

    public static double UnpackDouble(ReadOnlySpan<int> words) =>
        BitConverter.Int64BitsToDouble((uint)words[0] | (long)words[1] << 32);

    /// <summary>A length and one code point a word. What does not fit is cut off.</summary>
    public static void Pack(string? text, Span<int> words)
    {
        words.Clear();
        int count = 0;
        foreach (var rune in (text ?? "").EnumerateRunes())
        {
            if (count == words.Length - 1) break;
            words[++count] = rune.Value;
        }
        words[0] = count;
    }

    public static string UnpackText(ReadOnlySpan<int> words)
    {
        int count = Math.Clamp(words[0], 0, words.Length - 1);
        if (count == 0) return "";
        Span<char> chars = count <= 128 ? stackalloc char[count * 2] : new char[count * 2];
        int length = 0;
        for (int i = 1; i <= count; i++)
        {
            var rune = Rune.IsValid(words[i]) ? new Rune(words[i]) : Rune.ReplacementChar;
            length += rune.EncodeToUtf16(chars[length..]);
        }
        return new string(chars[..length]);
    }
}

/// <summary>
/// A value of several words that can be an entry of a <see cref="NetworkList{T}"/>. The type tells their number in a
/// public constant named <c>WordCount</c>.
/// </summary>
public interface INetworkStruct<TSelf> where TSelf : struct, INetworkStruct<TSelf>
{
    static abstract TSelf Unpack(ReadOnlySpan<int> words);
    void Pack(Span<int> words);
}

/// <summary>Entries of lists and maps: texts, plain numbers and enums, and <see cref="INetworkStruct{TSelf}"/>s.</summary>
static class EntryForm<T>
{
    public delegate T Reader(ReadOnlySpan<int> words);
    public delegate void Writer(T value, Span<int> words);

    public static readonly Reader Read;
    public static readonly Writer Write;

    static EntryForm()
    {
        if (typeof(T) == typeof(string))
        {
            Read = (Reader)(object)new EntryForm<string>.Reader(WordForm.UnpackText);
            Write = (Writer)(object)new EntryForm<string>.Writer(WordForm.Pack);
        }
        else if (typeof(T).GetInterfaces().Any(i => i.IsGenericType && i.GetGenericTypeDefinition() == typeof(INetworkStruct<>)))
        {
            var form = typeof(StructForm<>).MakeGenericType(typeof(T));
            Read = form.GetMethod("Read")!.CreateDelegate<Reader>();
            Write = form.GetMethod("Write")!.CreateDelegate<Writer>();
        }
        else if (!RuntimeHelpers.IsReferenceOrContainsReferences<T>())
        {
            Read = ReadRaw;
            Write = WriteRaw;
        }
        else throw new NotSupportedException($"{typeof(T)} cannot lie in networked state");
    }

    static T ReadRaw(ReadOnlySpan<int> words)
    {
        Span<int> copy = stackalloc int[words.Length];
        words.CopyTo(copy);
        return Unsafe.As<int, T>(ref copy[0]);
    }

    static void WriteRaw(T value, Span<int> words)
    {
        words.Clear();
        Unsafe.As<int, T>(ref words[0]) = value;
    }
}

static class StructForm<T> where T : struct, INetworkStruct<T>
{
    public static T Read(ReadOnlySpan<int> words) => T.Unpack(words);
    public static void Write(T value, Span<int> words) => value.Pack(words);
}
