using System.Collections.Concurrent;
using Microsoft.Data.Sqlite;

namespace PawBrawl.LocalServices.Storage;

/// <summary>
/// The database file. Any number of callers read side by side, each from one moment's state; one at a time writes. What a
/// write does is on disk when it returns, or none of it is.
/// </summary>
sealed class Store : IDisposable
{
    /// <summary>SQLite's word for it.</summary>
    const int c_DiskFull = 13;

    /// <summary>Bytes of the file in which SQLite notes all changes. It begins anew only when nobody reads, and while many do that moment never comes by itself.</summary>
    const long c_LongestLog = 32 * 1024 * 1024;

    /// <summary>Milliseconds that new readers wait for that moment, and until it is sought again when it did not come.</summary>
    const int c_LongestPause = 1000;

    readonly string m_File;
    readonly Database m_Writer;
    readonly SemaphoreSlim m_Writing = new(1);
    readonly ConcurrentBag<Database> m_Readers = [];

    /// <summary>Held by all who read, and against them by the one who shortens the log.</summary>
    readonly ReaderWriterLockSlim m_Reading = new(LockRecursionPolicy.SupportsRecursion);
    long m_ShortenAfter;
    readonly Action<string> m_Log;

    /// <summary>For whoever writes.</summary>
    bool m_IsDiskFull;

    static readonly TimeSpan s_BetweenCopies = TimeSpan.FromHours(1);

    readonly CancellationTokenSource m_End = new();
    readonly Task m_Copying;

    /// <param name="fill">Fills a new database; a crash before its end leaves no database behind.</param>
    /// <param name="log">Told when the data was damaged, or notes got lost.</param>
    public Store(string file, Action<Database> fill, Action<string> log)
    {
        (m_File, m_Log) = (file, log);
        SafeCopy.Restore(file, log);
        PrivateFiles.Close(file);
        m_Writer = new Database(file);
        Write(data =>
        {
            if (!Steps.Take(data, file)) fill(data);
        });
        m_Copying = Task.Run(KeepCopying);
    }

    public void Dispose()
    {
        m_End.Cancel();
        m_Copying.Wait();
        m_End.Dispose();
        while (m_Readers.TryTake(out var reader)) reader.Dispose();
        m_Writing.Wait();
        m_Writer.Dispose();
    }

    /// <summary>Services of a server run for months: a copy from their start would take all of that from the players.</summary>
    async Task KeepCopying()
    {
        do SafeCopy.Save(m_File, m_Log);
        while (await Task.Delay(s_BetweenCopies, m_End.Token).ContinueWith(static delay => !delay.IsCanceled, TaskScheduler.Default));
    }

    public T Read<T>(Func<Database, T> work)
    {
        m_Reading.EnterReadLock();
        try
        {
            if (!m_Readers.TryTake(out var data)) data = new Database(m_File, readOnly: true);
            try { return InTransaction(data, "BEGIN", work); }
            finally { m_Readers.Add(data); }
        }
        finally { m_Reading.ExitReadLock(); }
    }

    public T Write<T>(Func<Database, T> work)
    {
        m_Writing.Wait();
        return WriteNow(work);
    }

    /// <summary>The same for requests: however many there are, no thread waits.</summary>
    public async ValueTask<T> WriteInTurn<T>(Func<Database, T> work)
    {
        await m_Writing.WaitAsync();
        return WriteNow(work);
    }

    public void Write(Action<Database> work) => Write(data =>
    {
        work(data);
        return true;
    });

    /// <summary>For what nobody misses: a full disk only gets it logged.</summary>
    public void Note(Action<Database> work)
    {
        try { Write(work); }
        catch (SqliteException e) { m_Log($"Something was not noted: {e.Message}"); }
    }

    T WriteNow<T>(Func<Database, T> work)
    {
        try
        {
            var result = InTransaction(m_Writer, "BEGIN IMMEDIATE", work);
            TellOfDisk(isFull: false);
            ShortenLog();
            return result;
        }
        catch (SqliteException e) when (e.SqliteErrorCode == c_DiskFull)
        {
            TellOfDisk(isFull: true);
            throw;
        }
        finally { m_Writing.Release(); }
    }

    /// <summary>For whoever writes. What he has written is safe already, whatever comes of this.</summary>
    void ShortenLog()
    {
        if (Environment.TickCount64 < m_ShortenAfter || m_Reading.IsReadLockHeld || new FileInfo(m_File + "-wal") is not { Exists: true, Length: > c_LongestLog }) return;
        m_ShortenAfter = Environment.TickCount64 + c_LongestPause;
        if (!m_Reading.TryEnterWriteLock(c_LongestPause)) return;
        try
        {
            bool isBusy = m_Writer.First("PRAGMA wal_checkpoint(TRUNCATE)", static row => row.Flag(0)); // by a copy that is being made
            if (!isBusy) m_ShortenAfter = 0;
        }
        catch (SqliteException) { } // a full disk, of which the next write tells
        finally { m_Reading.ExitWriteLock(); }
    }

    /// <summary>Its owner can do something about it. Once each time: what fails because of it comes by the hundred.</summary>
    void TellOfDisk(bool isFull)
    {
        if (m_IsDiskFull == isFull) return;
        m_IsDiskFull = isFull;
        m_Log(isFull ? $"THE DISK IS FULL: nothing that players do is kept until there is room again for {m_File}." : "There is room on the disk again.");
    }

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
