using System.Text;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Framework.Storage;

/// <summary>
/// The device's files. Errors of the file system reach the caller. A file is written beside the old one and then takes
/// its place, so whatever happens meanwhile, one of the two is there, whole.
/// </summary>
public static class IO
{
    const string c_BesideMark = ".new";
    const UnixFileMode c_Private = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    /// <summary>Bytes. With less a database can no longer write, and a small file only just.</summary>
    const long c_LeastRoom = 4 << 20;

    /// <summary>Where the program may keep files of its own.</summary>
    public static string DataPath => World.Options.DataFolder;

    /// <summary>Next to nothing can be kept any more. False where the system does not say.</summary>
    public static bool IsDiskFull
    {
        get
        {
            string folder = Path.GetFullPath(DataPath);
            try { return new DriveInfo(OperatingSystem.IsWindows() ? Path.GetPathRoot(folder)! : folder).AvailableFreeSpace < c_LeastRoom; }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentException) { return false; }
        }
    }

    public static bool FileExists(string path) => File.Exists(path);

    /// <summary>Creates the folder that a file stands in, not one named by the path itself.</summary>
    public static void CreateDirectory(string filePath) => Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(filePath))!);

    /// <summary>False for an empty file.</summary>
    public static bool LoadFile(string path, out byte[] content) => (content = File.ReadAllBytes(path)).Length > 0;

    /// <summary>Reads plain ASCII; anything else becomes "?".</summary>
    public static bool LoadFile(string path, out string content)
    {
        LoadFile(path, out byte[] bytes);
        return (content = Encoding.ASCII.GetString(bytes).Replace('\uFFFD', '?')).Length > 0;
    }

    /// <summary>Reads a PNG or JPEG file.</summary>
    public static bool LoadFile(string path, out Texture? picture)
    {
        picture = LoadFile(path, out byte[] bytes) ? ImageFile.Decode(bytes) : null;
        return picture != null;
    }

    /// <summary>The texts of a folder's files that match a pattern such as "*.json". A missing folder is created.</summary>
    public static void LoadAllFiles(string folder, string pattern, out string[]? texts, out string[]? paths)
    {
        GetFilePathes(folder, pattern, out paths);
        texts = paths is { Length: > 0 } ? Array.ConvertAll(paths, static path => LoadFile(path, out string text) ? text : "") : null;
    }

    public static void LoadAllFiles(string folder, string pattern, out string[]? texts) => LoadAllFiles(folder, pattern, out texts, out _);

    /// <summary>None when no file matches.</summary>
    public static void LoadAllFiles(string folder, string pattern, out List<byte[]>? contents)
    {
        var paths = Directory.GetFiles(folder, pattern);
        contents = paths.Length > 0 ? [.. paths.Select(File.ReadAllBytes)] : null;
    }

    /// <summary>None, and a new folder, when there was none.</summary>
    public static void GetFilePathes(string folder, string pattern, out string[]? paths)
    {
        paths = Directory.Exists(folder) ? Directory.GetFiles(folder, pattern) : null;
        if (paths == null) Directory.CreateDirectory(folder);
    }

    public static void SaveFile(string folder, string name, ReadOnlySpan<byte> content)
    {
        string path = Path.Join(folder, name);
        CreateDirectory(path);
        using (var file = new FileStream(path + c_BesideMark, FileMode.Create, FileAccess.Write, FileShare.None, bufferSize: 0))
        {
            file.Write(content);
            file.Flush(flushToDisk: true);
        }
        File.Move(path + c_BesideMark, path, overwrite: true);
    }

    /// <summary>Writes ASCII unless told otherwise; what it does not hold becomes "?".</summary>
    public static void SaveFile(string folder, string name, string text, Encoding? encoding = null) =>
        SaveFile(folder, name, (encoding ?? Encoding.ASCII).GetBytes(text));

    /// <summary>Writes a file that other users of this computer cannot read. Windows closes a user's own folders by itself.</summary>
    public static void SavePrivateFile(string folder, string name, string text)
    {
        string path = Path.Join(folder, name);
        CreateDirectory(path);
        if (!OperatingSystem.IsWindows())
        {
            // The file is created with its rights before anything is written, so that other users can never read it.
            DeleteFile(path + c_BesideMark);
            new FileStream(path + c_BesideMark, new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write, UnixCreateMode = c_Private }).Dispose();
        }
        SaveFile(folder, name, text, Encoding.UTF8);
    }

    /// <summary>For files of earlier programs, which wrote them open. They stay open on a disk that knows no such rights.</summary>
    public static void CloseToOthers(string path)
    {
        if (OperatingSystem.IsWindows() || File.GetUnixFileMode(path) == c_Private) return;
        try { File.SetUnixFileMode(path, c_Private); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { TQLog.Warning($"Other users of this computer may read '{Path.GetFileName(path)}': {e.Message}"); }
    }

    /// <summary>Writes a PNG file.</summary>
    public static void SaveFile(string folder, string name, Texture picture) => SaveFile(folder, name, ImageFile.EncodePng(picture));

    public static void DeleteFile(string path)
    {
        if (File.Exists(path)) File.Delete(path);
    }

    /// <summary>Replaces what is at the destination. False when there is no such file.</summary>
    public static bool RenameFile(string source, string destination)
    {
        if (!File.Exists(source)) return false;
        File.Move(source, destination, overwrite: true);
        return true;
    }

    /// <summary>Renames a file to the first name of the kind "file.mark1" that is free, and returns that name.</summary>
    public static string MoveAside(string path, string mark)
    {
        for (int number = 1; ; number++)
        {
            string aside = $"{path}.{mark}{number}";
            if (File.Exists(aside)) continue;
            File.Move(path, aside);
            return aside;
        }
    }

    public static void CopyDirectory(string source, string destination, bool copySubDirs)
    {
        if (!Directory.Exists(source)) throw new DirectoryNotFoundException("Source directory does not exist or could not be found: " + source);
        // Listed before the destination is created: it may lie inside of the source and would be copied into itself.
        var folders = copySubDirs ? Directory.GetDirectories(source) : [];
        Directory.CreateDirectory(destination);
        foreach (string file in Directory.GetFiles(source)) CopyFile(file, destination);
        foreach (string folder in folders) CopyDirectory(folder, Path.Join(destination, Path.GetFileName(folder)), true);
    }

    public static void CopyFile(string source, string destinationFolder)
    {
        if (!File.Exists(source)) throw new DirectoryNotFoundException("Source file does not exist or could not be found: " + source);
        Directory.CreateDirectory(destinationFolder);
        File.Copy(source, Path.Join(destinationFolder, Path.GetFileName(source)), overwrite: true);
    }
}
