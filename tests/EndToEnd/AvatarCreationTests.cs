using PawBrawl.App.Flow;
using PawBrawl.Data.Items;
using PawBrawl.Engine;
using PawBrawl.Engine.Interface;
using PawBrawl.Harness;
using PawBrawl.LocalServices;
using PawBrawl.Online.Loadouts;
using PawBrawl.Online.Session;
using PawBrawl.UI.Events;

namespace PawBrawl.EndToEnd;

public sealed class AvatarCreationTests : IDisposable
{
    readonly string m_Folder = Directory.CreateTempSubdirectory("avatar").FullName;
    readonly LocalServer m_Services;
    readonly ServedGame m_Game;

    public AvatarCreationTests()
    {
        m_Services = LocalServer.Start(new LocalServerOptions { DataFolder = Path.Combine(m_Folder, "Services") });
        m_Game = new(m_Services, m_Folder);
    }

    public void Dispose()
    {
        try { m_Game.Dispose(); }
        finally
        {
            m_Services.Dispose();
            TestFolder.Delete(m_Folder);
        }
    }

    [Fact]
    public void What_was_chosen_is_worn_at_once_and_kept_whatever_way_one_takes()
    {
        m_Game.EnterLobby();
        ServedGame.Lobby!.ChangeState(EPBAppState.AvatarCreationMenu);
        m_Game.Until(EPBAppState.AvatarCreationMenu);
        m_Game.Press("NextButton");
        Choose("HairBuns");
        m_Game.Press("NextButton");
        Choose(SkinColors.GetColors(EAvatarSkinBodyPart.Hair)![4].ToString());
        // Another shape keeps the colour.
        m_Game.Press("BackButton");
        Choose("HairBraid");
        m_Game.Press("NextButton");
        m_Game.Press("NextButton");
        Choose(SkinColors.GetColors(EAvatarSkinBodyPart.Skin)![5].ToString());
        m_Game.Press("NextButton");
        Choose(SkinColors.GetColors(EAvatarSkinBodyPart.Eyes)![7].ToString());
        m_Game.Press("NextButton");
        m_Game.Press("StartOverButton");
        for (int i = 0; i < 6; i++) m_Game.Press("NextButton");
        m_Game.Until(EPBAppState.MainMenuLobby);

        Assert.True(ClientPlayFabManager.UserData!.PlayerProgression!.AvatarCreated);
        var worn = FashionGameDataManager.Instance.GetAvatarSkin()!.SkinItems;
        Assert.Equal(("HairBraid", SkinColors.GetColors(EAvatarSkinBodyPart.Hair)![4]), (worn[EAvatarSkinBodyPart.Hair].SkinItemID, worn[EAvatarSkinBodyPart.Hair].Color));
        Assert.Equal(SkinColors.GetColors(EAvatarSkinBodyPart.Skin)![5], worn[EAvatarSkinBodyPart.Skin].Color);
        Assert.Equal(SkinColors.GetColors(EAvatarSkinBodyPart.Eyes)![7], worn[EAvatarSkinBodyPart.Eyes].Color);
        Assert.Empty(m_Game.Game.TakeErrors());
    }

    void Choose(string card)
    {
        Toggle? found = null;
        m_Game.Game.Until(() => !RegisterUI.IsLockedUIEvents && (found = World.Scenes.Roots().SelectMany(root => root.GetAll<Toggle>()).LastOrDefault(control => control.Name == card && control.IsInteractable)) != null);
        found!.IsOn = true;
        m_Game.Game.Frames(2);
    }
}
