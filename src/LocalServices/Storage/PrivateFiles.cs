using System.Security.Cryptography;

namespace PawBrawl.LocalServices.Storage;

/// <summary>Files and folders that other users of the machine cannot read. Windows closes a user's own folders by itself.</summary>
static class PrivateFiles
{
    const UnixFileMode c_File = UnixFileMode.UserRead | UnixFileMode.UserWrite;
    const int c_KeyBytes = 32;

    public static void CreateFolder(string folder)
    {
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(folder);
        else Directory.CreateDirectory(folder, c_File | UnixFileMode.UserExecute);
    }

    /// <summary>Makes an empty file when there is none, and closes one that is open to others, if its disk knows such rights.</summary>
    public static void Close(string file)
    {
        if (OperatingSystem.IsWindows()) return;
        if (File.Exists(file))
        {
            try { File.SetUnixFileMode(file, c_File); }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException) { } // who may not use the file hears it when he opens it
        }
        else new FileStream(file, new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.Write, UnixCreateMode = c_File }).Dispose();
    }

    /// <summary>A key that is made once and stays, also when several programs want it at the same moment.</summary>
    public static byte[] Key(string file)
    {
        // After a power cut nothing may stand in it, which everybody knows.
        if (File.Exists(file) && new FileInfo(file).Length == 0) File.Delete(file);
        if (!File.Exists(file))
        {
            var mine = $"{file}.{Guid.NewGuid():N}";
            Close(mine);
            using (var written = File.OpenWrite(mine))
            {
                written.Write(RandomNumberGenerator.GetBytes(c_KeyBytes));
                written.Flush(flushToDisk: true);
            }
            try
            {
                File.Move(mine, file);
            }
            catch (IOException)
            {
                File.Delete(mine); // somebody was faster
            }
        }
        return File.ReadAllBytes(file);
    }

    public static void Write(string file, string text)
    {
        Close(file);
        File.WriteAllText(file, text);
    }
}
