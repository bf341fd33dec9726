/*
 * Turns the columns of the current record into typed values straight from the reader, so a Row
 * holds good while the reader stands on that record. Times are Unix milliseconds, and lists or
 * records are JSON text that StoredJson writes and Json reads back.
 */
using System.Diagnostics.CodeAnalysis;
using Microsoft.Data.Sqlite;

namespace PawBrawl.LocalServices.Storage;

/// <summary>The row a statement has just read; columns count from 0.</summary>
readonly struct Row(SqliteDataReader reader)
{
    public bool IsNull(int column) => reader.IsDBNull(column);
    public string Text(int column) => reader.GetString(column);
    public string? OptionalText(int column) => IsNull(column) ? null : Text(column);
    public int Int(int column) => reader.GetInt32(column);
    public double Real(int column) => reader.GetDouble(column);
    public bool Flag(int column) => reader.GetInt64(column) != 0;
    public DateTimeOffset Time(int column) => DateTimeOffset.FromUnixTimeMilliseconds(reader.GetInt64(column));
    public DateTimeOffset? OptionalTime(int column) => IsNull(column) ? null : Time(column);
    public T Json<T>(int column) => StoredJson.Read<T>(Text(column));
}

/// <summary>How lists and records are kept in a text column.</summary>
static class StoredJson
{
    public static string Write<T>([DisallowNull] T value) => System.Text.Json.JsonSerializer.Serialize(value);
    /// <summary>
    /// The JSON text "null" would come back as null whatever T promises; that is why Write asks for
    /// a value that is not null.
    /// </summary>
    public static T Read<T>(string text) => System.Text.Json.JsonSerializer.Deserialize<T>(text)!;
}
