using System.Collections.Concurrent;

namespace PawBrawl.LocalServices.Storage;

/// <summary>
/// The database file. Any number of callers read side by side, each from one moment's state; one at a time writes. What a
/// write does is on disk when it returns, or none of it is.
/// </summary>
sealed class Store : IDisposable
{
    const int c_Version = 1;

    readonly string m_File;
    readonly Database m_Writer;
    readonly Lock m_Writing = new();
    readonly ConcurrentBag<Database> m_Readers = [];

    /// <param name="fill">Fills a new database; a crash before its end leaves no database behind.</param>
    public Store(string file, Action<Database> fill)
    {
        m_File = file;
        m_Writer = new Database(file);
        Write(data =>
        {
            var version = data.Count("PRAGMA user_version");
            if (version > c_Version)
                throw new InvalidOperationException($"The services' data ({file}) was written by a newer version of the game.");
            if (version == c_Version) return;
            using var script = new StreamReader(typeof(Store).Assembly.GetManifestResourceStream("Schema.sql")!);
            data.RunScript(script.ReadToEnd());
            fill(data);
            data.RunScript($"PRAGMA user_version = {c_Version}");
        });
    }

    public void Dispose()
    {
        while (m_Readers.TryTake(out var reader)) reader.Dispose();
        lock (m_Writing) m_Writer.Dispose();
    }

    public T Read<T>(Func<Database, T> work)
    {
        if (!m_Readers.TryTake(out var data)) data = new Database(m_File, readOnly: true);
        try
        {
            return InTransaction(data, "BEGIN", work);
        }
        finally
        {
            m_Readers.Add(data);
        }
    }

    public T Write<T>(Func<Database, T> work)
    {
        lock (m_Writing) return InTransaction(m_Writer, "BEGIN IMMEDIATE", work);
    }

    public void Write(Action<Database> work) => Write(data =>
    {
        work(data);
        return true;
    });

    static T InTransaction<T>(Database data, string begin, Func<Database, T> work)
    {
        data.Run(begin);
        try
        {
            var result = work(data);
            data.Run("COMMIT");
            return result;
        }
        catch
        {
            if (data.InTransaction) data.Run("ROLLBACK");
            throw;
        }
    }
}
