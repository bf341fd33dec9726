using PawBrawl.Backend.Client;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Loadouts;
using PawBrawl.Data.Skins;
using PawBrawl.Engine;
using PawBrawl.Engine.Programs;
using PawBrawl.Harness;
using PawBrawl.LocalServices;
using PawBrawl.Match.Hosting;
using PawBrawl.Match.Seats;

namespace PawBrawl.EndToEnd;

/// <summary>What a match server lets a player bring, by what the services keep for him.</summary>
public sealed class LoadoutTests
{
    [Fact]
    public void Only_what_the_player_owns_comes_into_the_match_and_silent_services_hold_nobody_up()
    {
        string folder = Directory.CreateTempSubdirectory("loadout").FullName;
        using (var server = LocalServer.Start(new LocalServerOptions { DataFolder = folder }))
        using (var game = new TestGame(new GameOptions { Headless = true, ContentFolder = ProgramOptions.FindContent(), DataFolder = folder }))
        {
            game.AddContent();
            ServiceAddress.Own = Task.FromResult(server.Address);
            var work = Check(server);
            game.Until(() => work.IsCompleted, 60);
            Assert.True(work.IsCompletedSuccessfully, work.Exception?.ToString());
            Assert.NotEmpty(game.TakeErrors());
            ServiceAddress.Own = null;
        }
        Directory.Delete(folder, recursive: true);
    }

    static async Task Check(LocalServer server)
    {
        var guest = await new LoginWithDevice(Services.Platform.Device.UniqueIdentifier).Ask();
        string token = server.RegisterMatchServer("arena-1");
        PlayFabCredentials.Use("", token);
        var settings = new TaskCompletionSource();
        PBServerAppState.ReadRules(settings.SetResult);
        await settings.Task;
        var first = await new PlayerTeamInfoValidator(guest.PlayFabId, checkInventory: true).RetrieveValidatedData();
        // As his lobby shows it, though he has never chosen.
        Assert.Equal("Hammer", first.Weapon);
        Assert.Equal(new CommsWheelData().Slots.OfType<string>(), first.CommsWheelItems);
        Assert.Contains("GestureVictory", first.CommsWheelItems);

        PlayFabCredentials.Use(guest.SessionTicket, guest.EntityToken!.Token);
        await new UpdateUserData(new Dictionary<string, string>
        {
            ["BuddiesTeam"] = """{"BuddiesSlot":[{"IDBuddy":"Duzod"},{"IDBuddy":"Vuzizo","IDSkin":""},{"IDBuddy":"Vuzizo","IDSkin":""}]}""",
            ["FashionLoadout"] = """{"Equipment":{"IDWeapon":"Hammer","IDUltimate":"SecondWind"},"CurrentNameCardID":"12c32b1d-49a0-5c33-b924-04ce8158a478","AvatarSkin":{"m_SkinItems":{"1":{"BodyPart":"Hair","SkinItemID":"HairWave"},"2":{"BodyPart":"UpperBody","SkinItemID":"HairWave"}}}}""",
        }, [], EUserDataPermission.Public).Ask();

        PlayFabCredentials.Use("", token);
        var validator = new PlayerTeamInfoValidator(guest.PlayFabId, checkInventory: true);
        var loadout = await validator.RetrieveValidatedData();
        Assert.Equal(guest.EntityToken.Entity.Id, validator.EntityId);
        Assert.Equal(("Hammer", "Aegis", "DefaultNameCard"), (loadout.Weapon, loadout.Ultimate, loadout.NameCard));
        Assert.Equal("Vuzizo", loadout.Buddies[0].IDBuddy);
        // He cannot be seen any worse for wearing nothing, or his hair in place of a coat.
        Assert.Equal("HairWave", loadout.Skin.SkinItems[EAvatarSkinBodyPart.Hair].SkinItemID);
        Assert.All([EAvatarSkinBodyPart.Skin, EAvatarSkinBodyPart.UpperBody, EAvatarSkinBodyPart.LowerBody, EAvatarSkinBodyPart.Shoes], part => Assert.NotEqual("HairWave", loadout.Skin.SkinItems[part].SkinItemID));
        Assert.Equal(["Reduruza", "Ridev", "Vuzizo"], loadout.Buddies.Select(slot => slot.IDBuddy).Order());

        // Nor in place of it what is no look at all, or with creatures that look like others.
        PlayFabCredentials.Use(guest.SessionTicket, guest.EntityToken.Token);
        string skin = string.Join(',', Enum.GetNames<EAvatarSkinBodyPart>().Append("99").Select(static part => $$""" "{{part}}":{"BodyPart":"{{part}}","SkinItemID":"Ridev"} """));
        await new UpdateUserData(new Dictionary<string, string>
        {
            ["BuddiesTeam"] = """{"BuddiesSlot":[{"IDBuddy":"Vuzizo","IDSkin":"Ridev"}]}""",
            ["FashionLoadout"] = """{"Equipment":{"IDWeapon":"Aegis","IDUltimate":"Hammer"},"AvatarSkin":{"m_SkinItems":{""" + skin + "}}}",
        }, [], EUserDataPermission.Public).Ask();
        PlayFabCredentials.Use("", token);
        loadout = await new PlayerTeamInfoValidator(guest.PlayFabId, checkInventory: true).RetrieveValidatedData();
        Assert.Equal(("TennisBall", "Aegis"), (loadout.Weapon, loadout.Ultimate));
        Assert.DoesNotContain(loadout.Buddies, static slot => slot.IDSkin == "Ridev");
        Assert.DoesNotContain(loadout.Skin.SkinItems, static piece => piece.Value.SkinItemID == "Ridev" || !Enum.IsDefined(piece.Key));
        Assert.Contains(EAvatarSkinBodyPart.UpperBody, loadout.Skin.SkinItems.Keys);

        PlayFabCredentials.Use(guest.SessionTicket, guest.EntityToken.Token);
        await new UpdateUserData(new Dictionary<string, string> { ["FashionLoadout"] = """{"Equipment":"all of them","AvatarSkin":[3]}""" }, [], EUserDataPermission.Public).Ask();
        PlayFabCredentials.Use("", token);
        loadout = await new PlayerTeamInfoValidator(guest.PlayFabId, checkInventory: true).RetrieveValidatedData();
        Assert.Equal(("TennisBall", "Aegis", 3), (loadout.Weapon, loadout.Ultimate, loadout.Buddies.Count));
        // Nor does he meet weaker rivals for it.
        Assert.NotEqual(0, first.Rating);
        Assert.Equal(first.Rating, loadout.Rating);

        ServiceAddress.Own = Task.FromResult(new Uri("http://127.0.0.1:9"));
        loadout = await new PlayerTeamInfoValidator(guest.PlayFabId, checkInventory: true).RetrieveValidatedData();
        Assert.Equal(("TennisBall", "Aegis"), (loadout.Weapon, loadout.Ultimate));
        Assert.Equal(["Ridev", "Reduruza", "Vuzizo"], loadout.Buddies.Select(slot => slot.IDBuddy));
    }
}
