using System.Text;

namespace PawBrawl.Framework.Storage;

/// <summary>Copies built-in texts out to a writable folder, as far as they are not there yet. Waits for its first user.</summary>
public static class ResourcesCopier
{
    static string? s_ResourcesBaseDirectory;
    static string? s_OutputBaseDirectory;

    /// <summary>Stands before the names of the resources.</summary>
    public static string? ResourcesBaseDirectory { get => s_ResourcesBaseDirectory ?? ""; set => s_ResourcesBaseDirectory = EnsureBaseDirectory(value); }

    /// <summary>Stands before the names of the files.</summary>
    public static string? OutputBaseDirectory { get => s_OutputBaseDirectory ?? ""; set => s_OutputBaseDirectory = EnsureBaseDirectory(value); }

    /// <summary>Copies every file that a resource lists, one a line, and then the list itself. False when there is no such list.</summary>
    /// <param name="overwrite">Has no effect: files that exist always stay.</param>
    public static bool CopyFiles(string descriptor, bool overwrite)
    {
        var paths = LoadDescriptor(descriptor);
        if (paths == null) return false;
        CopyFiles(paths, overwrite);
        CopyFile(descriptor, overwrite);
        return true;
    }

    public static void CopyFiles(string[] paths, bool overwrite)
    {
        foreach (string path in paths)
            if (path.Length > 0) CopyFile(path, overwrite);
    }

    public static void CopyFile(string path, bool overwrite)
    {
        string resource = ResourcesBaseDirectory + RemoveExtension(path);
        var text = Misc.LoadAsset<TextAsset>(resource);
        if (text == null)
        {
            Report(resource);
            return;
        }
        if (!IO.FileExists(OutputBaseDirectory + path)) IO.SaveFile(OutputBaseDirectory!, path, Encoding.UTF8.GetBytes(text.Text));
    }

    public static string[]? LoadDescriptor(string descriptor)
    {
        var text = Misc.LoadAsset<TextAsset>(ResourcesBaseDirectory + RemoveExtension(descriptor));
        if (text != null) return Array.ConvertAll(text.Text.Split('\n'), static line => line.Trim());
        Report($"ResourcesCopier.LoadDescriptor() - {ResourcesBaseDirectory}{descriptor}");
        return null;
    }

    public static string RemoveExtension(string path)
    {
        int point = path.LastIndexOf('.');
        return point > path.LastIndexOf('/') ? path[..point] : path;
    }

    static string EnsureBaseDirectory(string? path)
    {
        path = path?.Replace('\\', '/') ?? "";
        return path.EndsWith('/') ? path : path + "/";
    }

    static void Report(string what)
    {
        TQLog.Error(what + " is invalid");
        DebugBreak.Request();
    }
}
