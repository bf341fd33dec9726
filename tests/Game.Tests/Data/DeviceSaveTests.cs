using PawBrawl.App.Flow;
using PawBrawl.Backend.Client;
using PawBrawl.Data.Items;
using PawBrawl.Data.Saves;
using PawBrawl.Match.Flow;
using PawBrawl.Services.Platform;

namespace PawBrawl.Game.Tests.Data;

public sealed class DeviceSaveTests : IDisposable
{
    readonly ContentGame m_Content = new();

    public void Dispose() => m_Content.Dispose();

    static string PathOf(string name) => Path.Combine(World.Options.DataFolder, "Saves", name + ".json");

    /// <summary>What a new start of the program does, without one.</summary>
    static void Open()
    {
        new SceneObject("Save").Add<MainSave>();
        new SceneObject("Save").Add<ProgressionSave>();
    }

    static void SetAll()
    {
        MainSave.Language = ESystemLanguage.French;
        (MainSave.NoMusic, MainSave.SoundVolume, MainSave.GPS) = (true, 0.3f, (48.85, 2));
        (MainSave.QualityLevel, MainSave.GameplayInterfaceMargin) = (EQualityLevel.Medium, 0.25f);
        (ProgressionSave.CurrentLevel, ProgressionSave.ActiveBuddy) = (7, "bé1");
        ProgressionSave.CollectableInventory = new() { [ECollectableType.Coin] = new CollectableData { Collected = 5 } };
        MainSave.ForceSave();
        ProgressionSave.ApplySave();
    }

    static void AssertAll()
    {
        Assert.Equal((ESystemLanguage.French, true, 0.3f, (48.85, 2.0)), (MainSave.Language, MainSave.NoMusic, MainSave.SoundVolume, MainSave.GPS));
        Assert.Equal((EQualityLevel.Medium, 0.25f), (MainSave.QualityLevel, MainSave.GameplayInterfaceMargin));
        Assert.Equal((7, "bé1"), (ProgressionSave.CurrentLevel, ProgressionSave.ActiveBuddy));
        Assert.Equal(5, ProgressionSave.CollectableInventory.Collected(ECollectableType.Coin));
    }

    [Fact]
    public void Settings_and_progress_survive_a_restart_and_an_older_file()
    {
        MainSave.SoundVolume = 0.1f; // nothing is open yet
        Open();
        Assert.Equal((1f, ESystemLanguage.Unknown, 0), (MainSave.SoundVolume, MainSave.Language, ProgressionSave.CurrentLevel));
        SetAll();
        Open();
        AssertAll();

        // A file from before two settings existed, with one that is gone since.
        string text = File.ReadAllText(PathOf("MainSave"));
        File.WriteAllText(PathOf("MainSave"), text.Replace("\"GPHoldToFire\"", "\"Gone\"").Replace("\"AQ\"", "\"Gone2\""));
        Open();
        AssertAll();
        Assert.False(MainSave.GameplayHoldToFire);
    }

    /// <summary>As when the program was killed in a match: the next start says so, once.</summary>
    [Fact]
    public void Who_left_a_match_by_the_program_s_end_is_told()
    {
        Open();
        ProgressionSave.IsInMatch = true;
        ProgressionSave.ForceSave();
        Open();
        UnfinishedMatch.Tell();
        Assert.Equal(Localization.GetLocalizedText("LeftMatch"), LobbyNotice.Text);
        Open();
        Assert.False(ProgressionSave.IsInMatch);
    }

    [Theory]
    [InlineData("MainSave")]
    [InlineData("Progression")]
    public void A_damaged_file_costs_only_itself_and_is_kept(string name)
    {
        Open();
        SetAll();
        File.WriteAllText(PathOf(name), File.ReadAllText(PathOf(name))[..40]);
        Open();
        Assert.NotEmpty(m_Content.Game.TakeErrors());
        Assert.Equal(name == "MainSave" ? (1f, 7) : (0.3f, 0), (MainSave.SoundVolume, ProgressionSave.CurrentLevel));
        Assert.Single(Directory.GetFiles(Path.GetDirectoryName(PathOf(name))!, $"{name}.*unreadable*"));
        SetAll();
        Open();
        AssertAll();
    }

    [Fact]
    public void A_disk_that_knows_no_rights_keeps_nobody_from_playing()
    {
        if (!OperatingSystem.IsLinux()) return;
        IO.CloseToOthers("/proc/self/status");
        Assert.True(m_Content.Game.HasLogged("Other users of this computer may read 'status'"));
    }

    /// <summary>It opens a guest's player, so nobody who runs a server may learn by it what opens him on another, or where he plays alone.</summary>
    [Fact]
    public async Task Each_server_knows_the_device_by_another_identifier()
    {
        var hosts = new Dictionary<string, KnownServers.Host> { ["http://ada"] = new("A", "A"), ["http://ben"] = new("B", "B") };
        var servers = new KnownServers(IO.DataPath, address => Task.FromResult(hosts.GetValueOrDefault(address)));
        string adas = (await servers.Recognise("http://ada"))!, bens = (await servers.Recognise("http://ben"))!;
        Assert.Equal((32, 32, false), (adas.Length, bens.Length, adas == bens));

        // Once Ben's has a key, it is still his, also where it has another address. What has the old one then is another machine.
        hosts["http://ben"] = new("key:B", "B");
        Assert.Equal((adas, bens), (await servers.Recognise("http://ada"), await servers.Recognise("http://ben")));
        hosts["http://new"] = new("key:B", "B");
        Assert.Equal(bens, await servers.Recognise("http://new"));
        hosts["http://ben"] = new("key:D", "B");
        await Assert.ThrowsAsync<KnownServers.StrangerException>(() => servers.Recognise("http://ben"));
        foreach (var (i, eves) in ((KnownServers.Host[])[new("key:E", "B"), new("key:F", "key:B")]).Index())
        {
            hosts[$"http://eve{i}"] = eves;
            Assert.NotEqual(bens, await servers.Recognise($"http://eve{i}"));
        }
        Assert.Equal(bens, await servers.Recognise("http://new"));
        // Whoever has taken his address gets no password from somebody who takes him for Ben's.
        hosts["http://new"] = new("key:E", "B"); // whom he knows from elsewhere
        for (int i = 0; i < 2; i++) await Assert.ThrowsAsync<KnownServers.StrangerException>(() => servers.Recognise("http://new"));
        (await Assert.ThrowsAsync<KnownServers.StrangerException>(() => servers.Recognise("http://new"))).Accept();
        Assert.NotEqual(bens, await servers.Recognise("http://new"));
        hosts["http://bens.name"] = new("key:H", "B", "http://new");
        await Assert.ThrowsAsync<KnownServers.StrangerException>(() => servers.Recognise("http://bens.name"));
        // Nor from who knew a server by its name only, and comes by its number.
        hosts["http://cleos.name"] = new("key:C", "C", "http://7");
        string? cleos = await servers.Recognise("http://cleos.name");
        hosts["http://7"] = new("key:C", "C", "http://7");
        Assert.Equal(cleos, await servers.Recognise("http://7"));
        hosts["http://7"] = new("key:I", "C", "http://7");
        await Assert.ThrowsAsync<KnownServers.StrangerException>(() => servers.Recognise("http://7"));
        // The owner of a server comes by its number what he was on its machine.
        hosts["http://127.0.0.1"] = hosts["http://own"] = new("key:O", "O");
        await servers.NoteOwn("http://127.0.0.1");
        Assert.Null(await servers.Recognise("http://own"));
        hosts.Remove("http://ben");
        await Assert.ThrowsAsync<IOException>(() => servers.Recognise("http://ben"));
    }

    [Fact]
    public void What_logs_the_player_in_is_not_in_the_plain_file()
    {
        Open();
        MainSave.PlayFabRememberMeId = "secret-1";
        MainSave.ForceSave();
        Open();
        Assert.Equal("secret-1", MainSave.PlayFabRememberMeId);
        Assert.DoesNotContain("secret-1", File.ReadAllText(PathOf("MainSave")));
        Assert.NotEmpty(Device.UniqueIdentifier);
        foreach (string file in new[] { "Credentials/PFId", "Device.txt" })
            if (!OperatingSystem.IsWindows()) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Path.Join(IO.DataPath, file)));

        // Nor does another server get to see it.
        Device.GivenIdentifier = "another";
        Assert.Equal("", MainSave.PlayFabRememberMeId);
        Device.GivenIdentifier = null;

        // Earlier programs wrote it there.
        var old = new SaveFile("MainSave", EOutputMode.Json, saveRevision: 1);
        old.AddPatternEntry("PFId", "");
        old.Initialize();
        old.SetValue("PFId", "secret-2");
        old.WriteSave();
        Open();
        Assert.Equal("secret-2", MainSave.PlayFabRememberMeId);
        Assert.DoesNotContain("secret-2", File.ReadAllText(PathOf("MainSave")));
    }
}
