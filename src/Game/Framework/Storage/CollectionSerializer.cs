namespace PawBrawl.Framework.Storage;

/// <summary>Whole tables and lists as JSON, XML or bytes: what <see cref="SaveFile"/> writes. Whoever keeps something takes that.</summary>
public static partial class CollectionSerializer
{
    /// <summary>None when the value cannot be written.</summary>
    /// <param name="decimalPrecision">Cuts longer fractions; negative keeps them whole.</param>
    public static string? ToJson(object? value, bool indent, int decimalPrecision = -1)
    {
        try { return MiniJson.Write(value, indent, decimalPrecision); }
        catch (Exception e) when (e is NotImplementedException or InvalidOperationException) { return null; }
    }

    /// <summary>None when the text is no JSON or holds no table.</summary>
    public static DynamicTable? HashtableFromJson(string text, bool highPrecisionNumber = false) => FromJson(text, highPrecisionNumber) as DynamicTable;

    public static DynamicList? ArrayListFromJson(string text, bool highPrecisionNumber = false) => FromJson(text, highPrecisionNumber) as DynamicList;

    public static DynamicTable HashtableFromBinary(byte[] data, ref int index, bool typed = true) => TypedBinarySerializer.ParseBinaryHashtable(data, ref index, out _, typed);

    static object? FromJson(string text, bool highPrecisionNumber)
    {
        try { return MiniJson.Read(text, highPrecisionNumber); }
        catch (FormatException) { return null; }
    }
}
