using Microsoft.Data.Sqlite;

namespace PawBrawl.LocalServices.Storage;

/// <summary>A copy of the database beside it, made at each good start. When the database itself is damaged, the copy takes its place.</summary>
static class SafeCopy
{
    const int c_Corrupt = 11, c_NoDatabase = 26;

    /// <summary>Files that belong to a database while it is open.</summary>
    static readonly string[] s_Companions = ["-wal", "-shm"];

    /// <summary>To be called before the database is opened. Nothing is deleted: a damaged file stays there under another name.</summary>
    public static void Restore(string file, Action<string> log)
    {
        var copy = CopyOf(file);
        if (!HasContent(file) && !File.Exists(copy) || IsWhole(file)) return;

        var hasCopy = IsWhole(copy);
        if (hasCopy) File.Copy(copy, file + ".new", overwrite: true);
        if (File.Exists(file)) log($"The services' data is damaged. It was put aside as {Path.GetFileName(PutAside(file))}.");
        if (hasCopy) File.Move(file + ".new", file);
        log(hasCopy ? $"The services go on with the copy of {File.GetLastWriteTimeUtc(copy):yyyy-MM-dd HH:mm} UTC." : "There is no good copy of the services' data: they begin anew.");
    }

    /// <summary>Others may read and write meanwhile. The copy before stays until this one is whole.</summary>
    public static void Save(string file, Action<string> log)
    {
        var unfinished = CopyOf(file) + ".new";
        using var turn = TakeTurn(CopyOf(file) + ".lock");
        if (turn == null) return;
        try
        {
            File.Delete(unfinished);
            PrivateFiles.Close(unfinished);
            using (var from = new Database(file, readOnly: true)) from.CopyTo(unfinished);
            File.Move(unfinished, CopyOf(file), overwrite: true);
        }
        catch (Exception e) when (e is IOException or SqliteException)
        {
            log($"The services' data could not be copied: {e.Message}");
        }
        // Half a copy may have taken the last room on the disk.
        finally { File.Delete(unfinished); }
    }

    public static string CopyOf(string file) => file + ".copy";

    /// <summary>None while another program on the same data makes its copy: one is enough.</summary>
    static FileStream? TakeTurn(string file)
    {
        try
        {
            PrivateFiles.Close(file);
            return new FileStream(file, FileMode.OpenOrCreate, FileAccess.Write, FileShare.None);
        }
        catch (IOException)
        {
            return null;
        }
    }

    static bool HasContent(string file) => File.Exists(file) && new FileInfo(file).Length > 0;

    static bool IsWhole(string file)
    {
        if (!HasContent(file)) return false;
        try
        {
            using var data = new Database(file, readOnly: true);
            return data.First("PRAGMA quick_check(1)", row => row.Text(0)) == "ok";
        }
        catch (SqliteException e) when (e.SqliteErrorCode is c_Corrupt or c_NoDatabase)
        {
            return false;
        }
    }

    static string PutAside(string file)
    {
        var aside = Enumerable.Range(1, int.MaxValue).Select(number => $"{file}.damaged{number}").First(name => !File.Exists(name));
        File.Move(file, aside);
        foreach (var companion in s_Companions.Where(companion => File.Exists(file + companion))) File.Move(file + companion, aside + companion);
        return aside;
    }
}
