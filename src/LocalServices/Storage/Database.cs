/*
 * Wraps one SQLite connection for the rest of the services. Run, First, List, Any and Count all go
 * through Prepare, which keeps one command for each SQL text and fills in the values of the call.
 * Rows are handed to a callback while the reader is still open. That callback may run other
 * statements on the same database, but not the same SQL text, whose command is still in use.
 */
using Microsoft.Data.Sqlite;
using PawBrawl.LocalServices.Accounts;

namespace PawBrawl.LocalServices.Storage;

/// <summary>One connection and its prepared statements. Parameters are written <c>?1</c>, <c>?2</c> and so on. One caller at a time.</summary>
sealed class Database : IDisposable
{
    readonly SqliteConnection m_Connection;
    readonly Dictionary<string, SqliteCommand> m_Statements = [];

    /// <param name="readOnly">Refuses every change: for callers outside of the one writer.</param>
    public Database(string file, bool readOnly = false)
    {
        // Without pooling, disposing the connection really closes the file.
        var settings = new SqliteConnectionStringBuilder { DataSource = file, Pooling = false, DefaultTimeout = 15 };
        m_Connection = new SqliteConnection(settings.ToString());
        m_Connection.Open();
        // Lets SQL call Looks.Of. It is declared deterministic, as SQLite demands of functions
        // used in an index, so the same name must always give the same look.
        m_Connection.CreateFunction<string, string>("look_of", Looks.Of, isDeterministic: true);
        RunScript("PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL; PRAGMA foreign_keys = ON; PRAGMA temp_store = MEMORY;");
        if (readOnly) RunScript("PRAGMA query_only = ON");
    }

    /// <summary>False as well when an error has already undone the transaction.</summary>
    public bool InTransaction => SQLitePCL.raw.sqlite3_get_autocommit(m_Connection.Handle) == 0;

    public void Dispose()
    {
        // The commands belong to this object and go before the connection they were made from.
        foreach (var statement in m_Statements.Values) statement.Dispose();
        m_Connection.Dispose();
    }

    /// <summary>Copies one moment's state, while others go on writing.</summary>
    public void CopyTo(string file)
    {
        using var copy = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        copy.Open();
        m_Connection.BackupDatabase(copy);
    }

    public void RunScript(string sql)
    {
        using var command = m_Connection.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    /// <summary>Returns the number of rows changed.</summary>
    public int Run(string sql, params ReadOnlySpan<object?> values) => Prepare(sql, values).ExecuteNonQuery();

    /// <summary>The first row, or the default value when there is none.</summary>
    public T? First<T>(string sql, Func<Row, T> read, params ReadOnlySpan<object?> values)
    {
        using var reader = Prepare(sql, values).ExecuteReader();
        return reader.Read() ? read(new Row(reader)) : default;
    }

    public List<T> List<T>(string sql, Func<Row, T> read, params ReadOnlySpan<object?> values)
    {
        using var reader = Prepare(sql, values).ExecuteReader();
        // One Row serves the whole reading, so the callback must take its values out and not keep
        // the row.
        var row = new Row(reader);
        var rows = new List<T>();
        while (reader.Read()) rows.Add(read(row));
        return rows;
    }

    public bool Any(string sql, params ReadOnlySpan<object?> values)
    {
        using var reader = Prepare(sql, values).ExecuteReader();
        return reader.Read();
    }

    /// <summary>
    /// Gives 0 as well when there is no row at all, as for the battles of an unknown player.
    /// </summary>
    public int Count(string sql, params ReadOnlySpan<object?> values) => First(sql, row => row.Int(0), values);

    SqliteCommand Prepare(string sql, ReadOnlySpan<object?> values)
    {
        // The text is the key and commands stay until Dispose, so values belong in parameters:
        // written into the text, each new value would add a command.
        if (!m_Statements.TryGetValue(sql, out var command))
        {
            command = m_Connection.CreateCommand();
            command.CommandText = sql;
            // The first call sets how many parameters the command has. Later calls with the same
            // text must pass as many: more would run past the end, and fewer would leave old
            // values in place.
            for (var i = 1; i <= values.Length; i++) command.Parameters.Add(new SqliteParameter($"?{i}", null));
            m_Statements.Add(sql, command);
        }
        // The first value fills ?1. Times become whole milliseconds since 1970 in UTC, so one
        // minute past its start is 60000, and SQL can compare and sort them as numbers.
        for (var i = 0; i < values.Length; i++)
            command.Parameters[i].Value = values[i] switch
            {
                null => DBNull.Value,
                DateTimeOffset time => time.ToUnixTimeMilliseconds(),
                var value => value,
            };
        return command;
    }
}
