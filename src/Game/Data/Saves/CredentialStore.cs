using PawBrawl.Services.Platform;

namespace PawBrawl.Data.Saves;

/// <summary>
/// Keeps what logs a player in out of the plain saves: one file each, which only the user of this computer can read. What logs him in
/// on one server is never shown to another.
/// </summary>
public static class CredentialStore
{
    static string Folder => Path.Join(IO.DataPath, "Credentials", Device.Home);

    /// <summary>Empty when there is none.</summary>
    public static string Read(string name) => IO.FileExists(Path.Join(Folder, name)) ? File.ReadAllText(Path.Join(Folder, name)) : "";

    /// <summary>An empty text removes it.</summary>
    public static void Write(string name, string text)
    {
        if (text.Length == 0)
        {
            IO.DeleteFile(Path.Join(Folder, name));
            return;
        }
        IO.SavePrivateFile(Folder, name, text);
    }
}
