/*
 * Keeps finished distance fields under 64-bit keys, in memory and in one file, so that a later
 * start need not make them again. The constructor starts reading the file in the background, and
 * GetOrMake waits for that before it looks anything up. New pictures only set a flag; Save or
 * SaveSoon then writes the whole dictionary out. With an empty file name nothing is read, kept or
 * written.
 */
using System.Text;

namespace PawBrawl.Engine.Interface.Drawing;

/// <summary>Distance fields kept in one file between starts. A damaged or old file is made anew.</summary>
sealed class FieldStore
{
    const uint c_Mark = 0x44464C44;
    const int c_LargestSide = 1024;

    readonly string m_File;
    readonly Lock m_Gate = new();

    /// <summary>Held by who writes the file: another who comes meanwhile has newer pictures, and writes them afterwards.</summary>
    readonly Lock m_Writing = new();
    readonly Task m_Loaded;
    Dictionary<ulong, FieldPicture> m_Pictures = [];
    bool m_HasNew;

    public FieldStore(string file)
    {
        m_File = file;
        m_Loaded = file.Length > 0 ? Task.Run(Load) : Task.CompletedTask;
    }

    /// <summary>The same for the same text on every machine.</summary>
    public static ulong KeyOf(string text)
    {
        // 64-bit FNV-1a over the UTF-8 bytes. string.GetHashCode would not do, as it differs from
        // one process to the next.
        ulong hash = 14695981039346656037;
        foreach (byte b in Encoding.UTF8.GetBytes(text)) hash = (hash ^ b) * 1099511628211;
        return hash;
    }

    /// <summary>
    /// All or nothing: one missing key has the whole set made again. The maker runs outside the
    /// gate, so slow work blocks no other caller; two may make the same set, and the later one
    /// replaces the earlier.
    /// </summary>
    public FieldPicture[] GetOrMake(ulong[] keys, Func<FieldPicture[]> make)
    {
        m_Loaded.Wait();
        lock (m_Gate)
            if (keys.All(m_Pictures.ContainsKey)) return [.. keys.Select(k => m_Pictures[k])];
        var made = make();
        if (m_File.Length == 0) return made;
        lock (m_Gate)
        {
            for (int i = 0; i < keys.Length; i++) m_Pictures[keys[i]] = made[i];
            m_HasNew = true;
        }
        return made;
    }

    public void SaveSoon()
    {
        if (m_HasNew) Task.Run(Save);
    }

    public void Save()
    {
        lock (m_Writing) SaveNew();
    }

    void SaveNew()
    {
        KeyValuePair<ulong, FieldPicture>[] all;
        lock (m_Gate)
        {
            if (!m_HasNew) return;
            // Cleared together with the copy, so pictures added during the writing set it again
            // for the next save.
            m_HasNew = false;
            all = [.. m_Pictures];
        }
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(m_File)!);
            // Written beside the real file and moved over it when complete, so a broken write
            // leaves the old one whole.
            string beside = $"{m_File}.{Environment.ProcessId}.new";
            using (var writer = new BinaryWriter(File.Create(beside)))
            {
                writer.Write(c_Mark);
                writer.Write(all.Length);
                foreach (var (key, p) in all)
                {
                    writer.Write(key);
                    writer.Write((short)p.Width);
                    writer.Write((short)p.Height);
                    writer.Write(p.X);
                    writer.Write(p.Y);
                    writer.Write(p.Pixels);
                }
            }
            File.Move(beside, m_File, overwrite: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Warning($"Letters and icons could not be kept: {e.Message}"); }
    }

    void Load()
    {
        try
        {
            if (!File.Exists(m_File)) return;
            using var reader = new BinaryReader(new MemoryStream(File.ReadAllBytes(m_File)));
            if (reader.ReadUInt32() != c_Mark) return;
            int count = reader.ReadInt32();
            var pictures = new Dictionary<ulong, FieldPicture>();
            for (int i = 0; i < count; i++)
            {
                ulong key = reader.ReadUInt64();
                int width = reader.ReadInt16(), height = reader.ReadInt16();
                // Also bounds the product below to 1024 * 1024 = 1048576 bytes.
                if (width is < 0 or > c_LargestSide || height is < 0 or > c_LargestSide) return;
                float x = reader.ReadSingle(), y = reader.ReadSingle();
                var pixels = reader.ReadBytes(width * height);
                // ReadBytes returns fewer bytes at the end of the file instead of throwing.
                if (pixels.Length < width * height) return;
                pictures[key] = new FieldPicture(width, height, x, y, pixels);
            }
            // Reached only when every entry was read; otherwise the store starts empty.
            m_Pictures = pictures;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Warning($"Letters and icons are made anew: {e.Message}"); }
    }
}
