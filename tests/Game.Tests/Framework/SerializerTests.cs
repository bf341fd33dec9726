/*
 * Pins the byte and text forms of the serializers and reads them back, since stored data depends
 * on them. TypedBinarySerializer puts a type tag before each value, BinarySerializer writes bare
 * values whose type the reader must know, and StringSerializer does the same as text. The readers
 * share one pattern: a ref index goes in at the start of a value and comes out behind it, so calls
 * can follow one another. Further tests cover XML collections, batches, string helpers and the
 * line reader.
 */
using System.Numerics;
using System.Xml.Linq;

namespace PawBrawl.Game.Tests.Framework;

public sealed class SerializerTests : IDisposable
{
    readonly TestGame m_Game = new();

    public void Dispose() => m_Game.Dispose();

    /// <summary>
    /// The first byte is the type tag. Integers and lengths have the high byte first, floats the
    /// low byte first. In a table 05 stands before each key and 06 before each value; an entry that
    /// is null is neither written nor counted.
    /// </summary>
    public static TheoryData<object, string> Tagged => new()
    {
        { 5, "00 00000005" },
        { "abc", "02 00 00000003 616263" },
        { 1f, "01 0000803F" },
        { new Vector2(1, 2), "0B 0000803F 00000040" },
        { new byte[] { 1, 2 }, "0C 02 0102" },
        { new[] { 1, 300 }, "0D 02 01 412C" },
        { new StringUtf16("é"), "0F 00 00000002 E900" },
        { new DynamicTable { ["a"] = 1, ["gone"] = null }, "03 00 00000001 05 02 00 00000001 61 06 00 00000001" },
        { new DynamicList(), "04 00 00000000" },
    };

    [Theory]
    [MemberData(nameof(Tagged))]
    public void Tagged_bytes_stay_as_they_are_and_are_read_back(object value, string hex)
    {
        byte[] bytes = [.. TypedBinarySerializer.ToBinary(value)];
        Assert.Equal(hex.Replace(" ", ""), Convert.ToHexString(bytes));
        int index = 0;
        var back = TypedBinarySerializer.ParseBinary(bytes, ref index, out bool error);
        // The index must end exactly behind the value, or whatever follows would be read from the
        // wrong place.
        Assert.Equal((bytes.Length, false), (index, error));
        if (value is StringUtf16 text) Assert.Equal(text.Value, ((StringUtf16)back!).Value);
        else if (value is DynamicTable) Assert.Equal(new DynamicTable { ["a"] = 1 }, back);
        else Assert.Equal(value, back);
    }

    [Fact]
    public void Damaged_tagged_bytes_are_reported_or_refused()
    {
        Assert.Null(TypedBinarySerializer.ParseBinary([.. TypedBinarySerializer.ToBinary(new DynamicList())]));
        Assert.Empty(TypedBinarySerializer.ParseBinaryHashtable([.. TypedBinarySerializer.ToBinary(new DynamicTable { ["a"] = true })]));
        // Empty input gives an empty table here, whereas ParseBinary throws on it.
        Assert.Empty(TypedBinarySerializer.ParseBinaryHashtable([]));
        Assert.Collection(m_Game.TakeErrors(),
            e => Assert.EndsWith("Binary file error: base type is not Hashtable but ArrayList", e),
            e => Assert.EndsWith("object.ToBinary() - Unknown type: True - System.Boolean", e),
            e => Assert.EndsWith("Unexpected type Count", e));
        Assert.ThrowsAny<Exception>(() => TypedBinarySerializer.ParseBinary([]));
        // One entry whose key claims 2147483647 bytes with none following; it must be refused.
        Assert.ThrowsAny<Exception>(() => TypedBinarySerializer.ParseBinaryHashtable([3, 0, 0, 0, 0, 1, 5, 2, 0, 0x7F, 0xFF, 0xFF, 0xFF]));
        // 200,000 lists, each holding the next. The reader must stop with an exception, because
        // running out of stack would end the process.
        byte[] nested = [.. Enumerable.Repeat<byte[]>([4, 0, 0, 0, 0, 1], 200_000).SelectMany(b => b)];
        Assert.Throws<InvalidDataException>(() => TypedBinarySerializer.ParseBinary(nested));
        int index = 0;
        // An integer array that claims 2147483647 elements and then ends.
        Assert.Throws<InvalidDataException>(() => TypedBinarySerializer.ParseBinary([13, 0xC0, 0x7F, 0xFF, 0xFF, 0xFF], ref index, out _));
    }

    /// <summary>
    /// The top two bits of the first byte give the size: 00 for one byte up to 63, 01 for two up to
    /// 16383, 10 for four up to 1073741823, and C0 followed by four full bytes. So 64 is 4040. A
    /// long is two such numbers, high half first: 2^32 + 5 is 01 05. A negative number counts as
    /// unsigned and takes all five bytes.
    /// </summary>
    public static TheoryData<object, string> Plain => new()
    {
        { 63u, "3F" }, { 64u, "4040" }, { 16383u, "7FFF" }, { 16384u, "80004000" }, { 1073741823u, "BFFFFFFF" }, { 1073741824u, "C040000000" },
        { -1, "C0FFFFFFFF" }, { (short)-1, "C0FFFFFFFF" }, { (1L << 32) + 5, "0105" }, { true, "01" }, { "é", "02C3A9" }, { new Vector4(1, 0, 0, 0), "0000803F000000000000000000000000" },
    };

    [Theory]
    [MemberData(nameof(Plain))]
    public void Plain_bytes_take_as_few_as_the_number_needs(object value, string hex)
    {
        var bytes = BinarySerializer.SerializeB(value);
        Assert.Equal(hex, Convert.ToHexString([.. bytes]));
        // The reader is chosen by the static type of its out argument, so the generic helper has
        // to be closed over the value's type at run time.
        var read = typeof(SerializerTests).GetMethod(nameof(ReadPlain), System.Reflection.BindingFlags.NonPublic | System.Reflection.BindingFlags.Static)!;
        Assert.Equal((value, bytes.Count), read.MakeGenericMethod(value.GetType()).Invoke(null, [bytes]));
    }

    /// <summary>
    /// Returns the value as object together with the final index, so one comparison covers both
    /// content and length.
    /// </summary>
    static (object, int) ReadPlain<T>(List<byte> bytes)
    {
        int index = 0;
        BinarySerializer.UnSerializeB(bytes, ref index, out T value);
        return (value!, index);
    }

    public static TheoryData<object, string> Texts => new()
    {
        { "a\"b\u00E9\uD83D\uDE00", @"""a\""b\u00e9\ud83d\ude00""" },
        { new Vector3(1, 2.5f, -3), "(1, 2.5, -3)" },
        { Quaternion.Identity, "(1, 0, 0, 0)" },
        { 0.00001f, "1E-05" },
        { true, "True" },
        { -12L, "-12" },
    };

    [Theory]
    [MemberData(nameof(Texts))]
    public void Values_have_a_text_that_is_read_back(object value, string text)
    {
        Assert.Equal(text, StringSerializer.SerializeS(value));
        int index = 0;
        // The reader takes the type from the object it is given, so a value of that type must
        // exist beforehand; string has no empty constructor to call.
        object back = value is string ? "" : Activator.CreateInstance(value.GetType())!;
        StringSerializer.UnSerializeS(text, ref index, ref back);
        Assert.Equal(value, back);
        // The index may also step over one separator, beyond the end of the text.
        Assert.InRange(index, text.Length, text.Length + 1);
    }

    [Fact]
    public void A_faulty_text_is_reported_and_reading_goes_on_behind_it()
    {
        int index = 0;
        StringSerializer.UnSerializeS("12,abc 7", ref index, out int first);
        // "abc" gives 0, and the index still moves past it, or the third call would never reach 7.
        StringSerializer.UnSerializeS("12,abc 7", ref index, out int second);
        StringSerializer.UnSerializeS("12,abc 7", ref index, out int third);
        Assert.Equal((12, 0, 7), (first, second, third));
        Assert.Equal(2, m_Game.TakeErrors().Count);
    }

    /// <summary>
    /// A struct that reads itself changes its own field, so the serializer must hand back the very
    /// copy it called and not an untouched one.
    /// </summary>
    struct Step : IStringSerializer, IBinarySerializer
    {
        public int Length;

        public readonly string SerializeS() => StringSerializer.SerializeS(Length);
        public readonly List<byte> SerializeB() => BinarySerializer.SerializeB(Length);
        public void UnSerializeS(string text, ref int index) => StringSerializer.UnSerializeS(text, ref index, out Length);
        public void UnSerializeB(byte[] buffer, ref int index) => BinarySerializer.UnSerializeB(buffer, ref index, out Length);
    }

    [Fact]
    public void A_struct_that_reads_itself_keeps_what_it_read()
    {
        int index = 0, at = 0;
        StringSerializer.UnSerializeS("7", ref index, out Step text);
        BinarySerializer.UnSerializeB(new byte[] { 7 }, ref at, out Step bytes);
        Assert.Equal((7, 7), (text.Length, bytes.Length));
    }

    [Fact]
    public void Lists_and_dictionaries_go_through_xml()
    {
        var root = new XElement("Root");
        CollectionSerializer.ToXML(new List<int> { 1, 2 }, root, inheritableStoredType: false);
        CollectionSerializer.ToXML(new Dictionary<string, object> { ["a"] = 1, ["b"] = new TQHashtable { ["c"] = "x" } }, root, false, false);
        var numbers = new List<int>();
        CollectionSerializer.FillICollectionFromXML(root, numbers, false);
        Assert.Equal([1, 2], numbers);
        // The types come from the XML: 1 returns as a number, and the nested table equals a
        // DynamicTable with the same entries.
        var read = CollectionSerializer.GetIDictionaryFromXML(root.Element("IDictionary")!, out var keys, out _, out _)!;
        Assert.Equal((1, typeof(string)), (read["a"], keys));
        Assert.Equal(new DynamicTable { ["c"] = "x" }, read["b"]);
    }

    [Fact]
    public void A_file_cannot_name_a_type_that_was_never_meant_to_be_read()
    {
        // The type name comes from the file. One that is not supported yields null and an error
        // instead of an object.
        Assert.Null(CollectionSerializer.XMLParse(XElement.Parse("<Value Type='System.IO.FileInfo'>x</Value>")));
        Assert.EndsWith("System.IO.FileInfo is unsupported", Assert.Single(m_Game.TakeErrors()));
    }

    [Fact]
    public void A_batch_gives_back_what_it_took_in_order()
    {
        var batch = new BatchingList();
        foreach (object value in new object[] { 1, 2.5f, new Vector2(3, 4) }) Assert.Null(batch.Add(value));
        // Add returns null for what it has taken and hands back what it cannot hold, here a
        // string.
        Assert.Equal("x", batch.Add("x"));
        Assert.Equal((1, 2.5f, new Vector2(3, 4)), (batch.GetInteger(out _), batch.GetFloat(out _), batch.GetVector2(out bool error)));
        Assert.False(error);
        // The only float has already been read, so this gives NaN and sets the error flag.
        Assert.True(float.IsNaN(batch.GetFloat(out error)) && error);
        m_Game.TakeErrors();
    }

    /// <summary>
    /// The short form lets minutes run past 59, so an hour is 60:00. The long form shows hours from
    /// 3600 seconds on, or when forced.
    /// </summary>
    [Theory]
    [InlineData(75, false, "01:15", "01:15")]
    [InlineData(3600, false, "60:00", "01:00:00")]
    [InlineData(59, true, "00:59", "00:00:59")]
    public void Timers_show_minutes_and_hours(int seconds, bool forceHours, string timer, string hms)
    {
        Assert.Equal(timer, Str.ToStringTimer(seconds));
        Assert.Equal(hms, Str.ToStringTimerHMS(seconds, forceHours));
    }

    /// <summary>
    /// A domain may end in a dot and hold letters outside ASCII, but needs a last part that is no
    /// number. The final case guards against a pattern whose end mark also matches before a line
    /// break.
    /// </summary>
    [Theory]
    [InlineData("kindle@paw.example", true)]
    [InlineData("a.b+c@sub.do-main.example.", true)]
    [InlineData("\"odd \\\" one\"@paw.example", true)]
    [InlineData("zoë@paw.éxample", true)]
    [InlineData("", false)]
    [InlineData("a..b@paw.example", false)]
    [InlineData("a@paw", false)]
    [InlineData("a@paw.4", false)]
    [InlineData("a@paw.example x", false)]
    [InlineData("a@paw.example\n", false)]
    public void Mail_addresses_are_told_from_others(string text, bool valid) => Assert.Equal(valid, Str.CheckEmailValidity(text));

    [Fact]
    public void Texts_convert_there_and_back()
    {
        // A part that cannot be read keeps its default, 9; with a part missing, the whole default
        // is returned.
        Assert.Equal(new(1.5f, 9, 3), Str.FromString("1.5,x,3", new Vector3(7, 9, 8)));
        Assert.Equal(new(7, 9, 8), Str.FromString("1,2", new Vector3(7, 9, 8)));
        Assert.Equal(7, Str.FromString("abc", 7));
        Assert.Equal("2024-01-31T10:20:30Z", Str.ToString(Str.FromString("2024-01-31T10:20:30Z", null)));
        // A closing tag leaves an empty entry in the list.
        Assert.Equal(["b", "", "color=red"], Str.RetrieveFlags("<b>x</b><color=red>y"));
        Assert.Equal("AB", Str.FormatNumericToChar(Str.FormatCharToNumeric("AB")));
        Assert.Equal("aé", Str.DecodeUnicode(@"a\u00e9"));
        Assert.Single(m_Game.TakeErrors());
        // Characters 0 to 254, so that control characters and those above 127 pass through the
        // cipher too.
        string text = new([.. Enumerable.Range(0, 255).Select(i => (char)i)]);
        // Encoding without the two numbers is undone with 8 and 8; the line below must pass 3 and
        // 7 both ways.
        Assert.Equal(text, Crypto.DecodeVigenere(Crypto.EncodeVigenere(text, "key"), "key", 8, 8));
        Assert.Equal(text[..127], Crypto.DecodeVigenere(Crypto.EncodeVigenere(text[..127], "key", 3, 7), "key", 3, 7));
        Assert.True(Crypto.VerifyMd5("abc", "900150983CD24FB0D6963F7D28E17F72"));
        Assert.Equal("""
            {
                "a": [
                    1,
                    2
                ]
            }
            """, JsonHelper.FormatJson("{\"a\":[1,2]}").ReplaceLineEndings("\n"));
    }

    [Fact]
    public void A_reader_goes_line_by_line()
    {
        var reader = new Reader("a\r\nb");
        // Lines end at \n, so a \r before it stays in the line. ReadSucceed returns all text
        // consumed so far, and reading past the end gives an empty string.
        Assert.Equal(("a\r", "a\r\n", "b", ""), (reader.ReadLine(), reader.ReadSucceed(), reader.ReadLine(), reader.ReadLine()));
        reader.Seek(1);
        Assert.Equal(('\r', "\nb"), ((char)reader.Read(), reader.NotRead()));
    }
}
