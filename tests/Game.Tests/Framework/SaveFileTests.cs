/*
 * Checks that SaveFile brings back what was written in JSON, XML and binary form, and what it does
 * with files that are old, damaged or impossible to write. Most tests open the save "Main", change
 * it, write it and open it again, so the second instance has only the file to go by. ContentGame
 * supplies the data folder and collects log lines and errors. The last test replaces the file
 * access by hooks that store into a dictionary.
 */
using System.Numerics;

namespace PawBrawl.Game.Tests.Framework;

public sealed class SaveFileTests : IDisposable
{
    readonly ContentGame m_Content = new();

    public void Dispose() => m_Content.Dispose();

    static string PathOf(string extension) => Path.Combine(World.Options.DataFolder, "Saves", "Main" + extension);

    /// <summary>
    /// The keys must be declared before Initialize, which matches the stored file against them.
    /// Where no file exists, Initialize writes one with the defaults.
    /// </summary>
    static SaveFile Open(EOutputMode mode = EOutputMode.Json, int revision = 1, params ReadOnlySpan<(string Key, object? Value, int Revision)> keys)
    {
        var save = new SaveFile("Main", mode, revision);
        foreach (var (key, value, keyRevision) in keys) save.AddPatternEntry(key, value, keyRevision);
        save.Initialize();
        return save;
    }

    /// <summary>
    /// Each row holds the mode, the declared default and the value to store. The values sit at
    /// edges: 0.1f + 0.2f needs its full digits, 1L &lt;&lt; 60 is too large for a double's exact
    /// integer range, and the text ends in half a surrogate pair.
    /// </summary>
    public static TheoryData<EOutputMode, object, object> Values => new()
    {
        { EOutputMode.Json, (byte)0, (byte)200 },
        { EOutputMode.Json, (short)0, (short)-5 },
        { EOutputMode.Json, 0, int.MinValue },
        { EOutputMode.Json, 0L, 1L << 60 },
        { EOutputMode.Json, 0u, uint.MaxValue },
        { EOutputMode.Json, 0f, 0.00001f },
        { EOutputMode.Json, 0f, 0.1f + 0.2f },
        { EOutputMode.Json, 0f, 3f },
        { EOutputMode.Json, 0.0, Math.PI },
        { EOutputMode.Json, 0.0, 1e300 },
        { EOutputMode.Json, false, true },
        { EOutputMode.Json, false, 1 },                       // stays the number it is
        { EOutputMode.Json, "", "\"é\\\n\t/\uD83D" },
        { EOutputMode.Json, Vector3.Zero, new Vector3(1, 2.5f, -3) },
        { EOutputMode.Json, Color.White, new Color(0.1f, 0, 1, 0.5f) },
        { EOutputMode.Json, DayOfWeek.Monday, DayOfWeek.Friday },
        { EOutputMode.Json, new int[0], new[] { 1, 2, 3 } },
        { EOutputMode.Json, new DynamicTable(), new DynamicTable { ["a"] = 1.5f, ["b"] = new DynamicList { 1, "x", null } } },
        { EOutputMode.Xml, 0f, 0.1f + 0.2f },
        { EOutputMode.Xml, "", "<é&\"" },
        { EOutputMode.Xml, 0L, 1L << 60 },
        { EOutputMode.Xml, Vector2.Zero, new Vector2(1, 2) },
        { EOutputMode.Xml, new DynamicTable(), new DynamicTable { ["a"] = false } },
        { EOutputMode.Binary, (short)0, (short)-5 },
        { EOutputMode.Binary, StringUtf16.Empty.Value!, "abc" },
        { EOutputMode.Binary, 0.0, Math.PI },
        { EOutputMode.Binary, new DynamicTable(), new DynamicTable { ["a"] = new DynamicList { 1, 2f } } },
    };

    [Theory]
    [MemberData(nameof(Values))]
    public void Every_value_comes_back_with_its_type(EOutputMode mode, object defaultValue, object value)
    {
        var save = Open(mode, 1, ("Key", defaultValue, 0));
        save.SetValue("Key", value);
        save.WriteSave();
        Assert.False(save.IsDirty);
        // Opening again with the same default shows that the value came from the file, as it
        // differs from that default.
        var back = Open(mode, 1, ("Key", defaultValue, 0)).GetValue("Key");
        Assert.Equal(value, back);
        // The type is checked on its own, so a number that comes back in another width fails.
        Assert.Equal(value.GetType(), back!.GetType());
    }

    [Fact]
    public void A_number_that_lost_its_point_in_another_program_still_counts()
    {
        Open(EOutputMode.Json, 1, ("Volume", 1f, 0));
        string file = Path.Combine(IO.DataPath, "Saves", "Main.json");
        // 1f is stored as "1.0"; as plain "1" it reads as an integer and must still be accepted
        // for a key declared as float.
        File.WriteAllText(file, File.ReadAllText(file).Replace("1.0", "1"));
        Assert.Equal(1f, Open(EOutputMode.Json, 1, ("Volume", 0.5f, 0)).GetValue<float>("Volume"));
    }

    [Fact]
    public void High_precision_changes_no_declared_type()
    {
        // The first pass creates the file and the second reads it back; the declared float must
        // survive both.
        for (int start = 0; start < 2; start++)
        {
            var save = new SaveFile("Main", EOutputMode.Json, 1, highPrecisionNumber: true);
            save.AddPatternEntry("Key", 0.5f);
            save.Initialize();
            Assert.Equal(0.5f, save.GetValue<float>("Key"));
        }
    }

    [Fact]
    public void Keys_of_other_revisions_are_upgraded_or_reset_and_unknown_ones_go()
    {
        TQLog.EnableLogType("Save", true);
        var old = Open(keys: [("Kept", 1, 0), ("Raised", 1, 1), ("Gone", 1, 0)]);
        foreach (string key in new[] { "Kept", "Raised", "Gone" }) old.SetValue(key, 5);
        old.WriteSave();
        // Raised moves from key revision 1 to 2 and falls back to its default 1, Kept stays at 5,
        // New starts at 7 and Gone is dropped from the file.
        var now = Open(keys: [("Kept", 1, 0), ("Raised", 1, 2), ("New", 7, 0)]);
        Assert.Equal((5, 1, 7), (now.GetValue<int>("Kept"), now.GetValue<int>("Raised"), now.GetValue<int>("New")));
        Assert.True(m_Content.Game.HasLogged("Resetting value to default as KeyRevision changed: 1 vs 2"));
        Assert.True(m_Content.Game.HasLogged("Upgrading save file with new entries"));
        Assert.DoesNotContain("Gone", File.ReadAllText(PathOf(".json")));

        // With a hook, a raised key is converted instead of reset: it gets the old revision 0 and
        // the value 5, and its result is stored.
        var upgrading = new SaveFile("Main", EOutputMode.Json, 1) { UpgradeKey = (key, was, value, _, _) => $"{key} {was} {value}" };
        upgrading.AddPatternEntry("Kept", "", 3);
        upgrading.Initialize();
        Assert.Equal("Kept 0 5", upgrading.GetValue<string>("Kept"));
        // A text that is no number reads as 0 when a float is asked for.
        Assert.Equal(0f, upgrading.GetValue<float>("Kept"));

        // A change of the file's own revision discards the whole save, whatever the keys hold.
        Assert.Equal("", Open(revision: 2, keys: [("Kept", "", 3)]).GetValue<string>("Kept"));
        Assert.True(m_Content.Game.HasLogged("Recreating deprecated save file"));
    }

    /// <summary>
    /// The texts break off early, have the wrong root element, or, in binary, announce five entries
    /// and hold none, or hold one that starts with an unexpected byte. These characters are all
    /// below 128, so each is written as one byte.
    /// </summary>
    [Theory]
    [InlineData(EOutputMode.Json, "{\"Key\": {\"Rev\": 0, \"Val")]
    [InlineData(EOutputMode.Xml, "<SaveGame><Hash")]
    [InlineData(EOutputMode.Xml, "<Other/>")]
    [InlineData(EOutputMode.Binary, "\u0003\0\0\0\0\u0005")]
    [InlineData(EOutputMode.Binary, "\u0003\0\0\0\0\u0001\u0007")]
    public void An_unreadable_file_is_kept_under_another_name(EOutputMode mode, string damaged)
    {
        string path = PathOf(mode == EOutputMode.Json ? ".json" : mode == EOutputMode.Xml ? ".xml" : ".bin");
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, damaged);
        var save = Open(mode, keys: ("Key", 3, 0));
        Assert.Equal(3, save.GetValue<int>("Key"));
        Assert.Equal(damaged, File.ReadAllText(path + ".unreadable1"));
        // Getting 3 and not the new default 4 shows that a readable save replaced the damaged one.
        Assert.Equal(3, Open(mode, keys: ("Key", 4, 0)).GetValue<int>("Key"));
        Assert.Contains(m_Content.Game.TakeErrors(), e => e.EndsWith($"The unreadable save is kept as '{Path.GetFileName(path)}.unreadable1'"));
    }

    [Fact]
    public void What_cannot_be_written_leaves_the_old_file_and_is_tried_again()
    {
        var save = Open(EOutputMode.Binary, keys: [("Number", 1, 0), ("Flag", null, 0)]);
        save.SetValue("Number", 2);
        // Binary mode has no form for a Boolean, so the whole write fails.
        save.SetValue("Flag", true);
        save.WriteSave();
        Assert.True(save.IsDirty);
        // The failed write has left the old file complete, so Number still reads 1.
        Assert.Equal(1, Open(EOutputMode.Binary, keys: [("Number", 1, 0), ("Flag", null, 0)]).GetValue<int>("Number"));
        // With the unwritable value gone, the same instance succeeds, and the change to Number
        // that was held back reaches the file.
        save.SetValue("Flag", null);
        save.WriteSave();
        Assert.Equal(2, Open(EOutputMode.Binary, keys: [("Number", 1, 0), ("Flag", null, 0)]).GetValue<int>("Number"));
        Assert.EndsWith("'Flag' of the save 'Main' has no binary form: Boolean", Assert.Single(m_Content.Game.TakeErrors()));
    }

    [Fact]
    public void A_number_without_an_end_does_not_block_the_save()
    {
        var save = Open(keys: ("Key", 1f, 0));
        save.SetValue("Key", float.NaN);
        save.WriteSave();
        // JSON has no NaN, so 0.0 was written. The default of 1 would show if the key had been
        // lost instead.
        Assert.Equal(0f, Open(keys: ("Key", 1f, 0)).GetValue<float>("Key"));
        Assert.EndsWith("NaN cannot be written as JSON; 0.0 stands in its place", Assert.Single(m_Content.Game.TakeErrors()));
    }

    [Fact]
    public void A_folder_copied_into_itself_is_copied_once()
    {
        string folder = Path.Join(IO.DataPath, "Kept");
        IO.SaveFile(Path.Join(folder, "Deep"), "a.txt", "a");
        // The target lies inside the source. Copy must not contain a Copy of its own, so files
        // made on the way are not picked up again.
        IO.CopyDirectory(folder, Path.Join(folder, "Copy"), copySubDirs: true);
        Assert.Equal(["Copy/Deep/a.txt", "Deep/a.txt"], Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Select(f => Path.GetRelativePath(folder, f).Replace('\\', '/')).Order());
    }

    [Fact]
    public void Storage_hooks_take_the_place_of_files()
    {
        // The hooks are static and serve every SaveFile opened from here on; the dictionary takes
        // the save's name as key.
        var stored = new Dictionary<string, string>();
        (SaveFile.Exists, SaveFile.LoadData, SaveFile.SaveData, SaveFile.DeleteData) = (stored.ContainsKey, name => stored[name], (name, text) => stored[name] = text, name => stored.Remove(name));
        var save = Open(keys: ("Key", 1, 0));
        save.SetValue("Key", 2);
        save.WriteSave();
        Assert.Equal(2, Open(keys: ("Key", 1, 0)).GetValue<int>("Key"));
        save.ResetSave();
        Assert.Equal(1, Open(keys: ("Key", 1, 0)).GetValue<int>("Key"));
        // No folder was made, so nothing went past the hooks to the disk.
        Assert.False(Directory.Exists(Path.GetDirectoryName(PathOf(""))));
    }
}
