/*
 * Walks through the avatar creation as a player would, against a served game, and checks what is
 * worn and stored afterwards. Each test enters the lobby, switches to the creation menu, and goes
 * on by pressing buttons by name, with Choose picking cards. The tests end back in the lobby and
 * ask that the game has reported no errors. The number of presses on NextButton follows the number
 * of steps, so a changed step list must be matched here.
 */
using PawBrawl.App.Flow;
using PawBrawl.Data.Skins;
using PawBrawl.Engine;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Framework.Texts;
using PawBrawl.Menus.AvatarCreation;
using PawBrawl.Online.Loadouts;
using PawBrawl.Online.Session;
using PawBrawl.UI.Events;

namespace PawBrawl.EndToEnd;

public sealed class AvatarCreationTests : ServedTests
{
    [Fact]
    public void What_was_chosen_is_worn_at_once_and_kept_whatever_way_one_takes()
    {
        Served.EnterLobby();
        ServedGame.Lobby!.ChangeState(EPBAppState.AvatarCreationMenu);
        Served.Until(EPBAppState.AvatarCreationMenu);
        // Whoever is asked whether to skip it all, and stays, still has no way back from the first step.
        Served.Press("SkipFTUE");
        Served.Press("Cancel");
        Served.Game.Seconds(1);
        Assert.Null(World.Find("BackButton"));
        Served.Press("NextButton");
        Choose("HairBuns");
        Served.Press("NextButton");
        // Colour cards carry the text of their colour as their name, so Choose can find them by
        // it.
        Choose(SkinColors.GetColors(EAvatarSkinBodyPart.Hair)![4].ToString());
        // Another shape keeps the colour.
        Served.Press("BackButton");
        Choose("HairBraid");
        Served.Press("NextButton");
        Served.Press("NextButton");
        Choose(SkinColors.GetColors(EAvatarSkinBodyPart.Skin)![5].ToString());
        Served.Press("NextButton");
        Choose(SkinColors.GetColors(EAvatarSkinBodyPart.Eyes)![7].ToString());
        Served.Press("NextButton");
        // Goes through everything a second time without choosing, which must not lose the earlier
        // choices. Six presses lead past the start, hair, its colour, skin, eyes and the last
        // step.
        Served.Press("StartOverButton");
        for (int i = 0; i < 6; i++) Served.Press("NextButton");
        Served.Until(EPBAppState.MainMenuLobby);

        Assert.True(ClientPlayFabManager.UserData!.PlayerProgression!.AvatarCreated);
        var worn = FashionGameDataManager.Instance.GetAvatarSkin()!.SkinItems;
        // The colour was picked while HairBuns was worn and the braid came later, so both must
        // have been kept together.
        Assert.Equal(("HairBraid", SkinColors.GetColors(EAvatarSkinBodyPart.Hair)![4]), (worn[EAvatarSkinBodyPart.Hair].SkinItemID, worn[EAvatarSkinBodyPart.Hair].Color));
        Assert.Equal(SkinColors.GetColors(EAvatarSkinBodyPart.Skin)![5], worn[EAvatarSkinBodyPart.Skin].Color);
        Assert.Equal(SkinColors.GetColors(EAvatarSkinBodyPart.Eyes)![7], worn[EAvatarSkinBodyPart.Eyes].Color);
        Assert.Empty(Served.Game.TakeErrors());
    }

    /// <summary>The file holds every kind of step once.</summary>
    [Fact]
    public void All_kinds_of_steps_lead_to_the_end()
    {
        Served.EnterLobby();
        AvatarCreationMenuState.Show(ServedGame.Lobby!, "Everything");
        Served.Until(EPBAppState.AvatarCreationMenu);
        var color = SkinColors.GetColors(EAvatarSkinBodyPart.Hair)![4];
        Served.Press("NextButton");
        Choose("HairBuns");
        Served.Press("NextButton");
        Choose(color.ToString());
        Served.Press("NextButton");
        // Clothes change, the colour of the hair does not; what nobody has given him is not offered.
        Choose("Default");
        // The chosen clothes bring their own hair: HairBuns has become HairWave, in the colour
        // picked before.
        Assert.Equal(("HairWave", color), (Worn(EAvatarSkinBodyPart.Hair).SkinItemID, Worn(EAvatarSkinBodyPart.Hair).Color));
        Assert.Null(World.Find("AttireCardList")!.Find("Explorer"));
        Served.Press("NextButton");
        // Hair chosen after the clothes must win over the hair that came with them.
        Choose("HairBraid");
        Assert.Equal(("HairBraid", color), (Worn(EAvatarSkinBodyPart.Hair).SkinItemID, Worn(EAvatarSkinBodyPart.Hair).Color));
        Served.Press("NextButton");

        // A name that breaks the rules leads nowhere; a good one is kept by the services.
        InputField? name = null;
        // The field appears only once the step has been built, so the search is repeated and its
        // last result kept for the lines below.
        Served.Game.Until(() => (name = World.Find("NameInputSection/Inputfield")?.Get<InputField>()) != null);
        Assert.Equal(ClientPlayFabManager.PlayerProfile.DisplayName, name!.Value);
        name.Value = "Wr";
        // The press must leave the step open, as the next name goes into the same field.
        Served.Press("NextButton");
        Assert.True(World.Find("NameInputSection")!.Find("ErrorTextfield")!.ActiveInHierarchy);
        name.Value = "Wren_of_Oaks";
        Served.Press("NextButton");
        Served.Press("StartOverButton");
        // Seven presses here: start, hair, its colour, clothes, hair again, name and the last
        // step.
        for (int i = 0; i < 7; i++) Served.Press("NextButton");
        Served.Until(EPBAppState.MainMenuLobby);
        Assert.Equal("Wren_of_Oaks", ClientPlayFabManager.PlayerProfile.DisplayName);
        Assert.Empty(Served.Game.TakeErrors());
    }

    [Fact]
    public void With_a_pad_one_button_leads_through_all_of_it()
    {
        Served.EnterLobby();
        ServedGame.Lobby!.ChangeState(EPBAppState.AvatarCreationMenu);
        Served.Until(EPBAppState.AvatarCreationMenu);
        // The focus is set only this once. From then on the menu itself must keep it on a button
        // that leads further, or the loop below gets stuck.
        UserInterface.Current!.Focus.SelectVisibly(World.Find("NextButton"));
        // One entry for each of the six steps; the first and the last have an empty title.
        foreach (string title in (ReadOnlySpan<string>)["", "Hair", "HairColor", "SkinColor", "EyesColor", ""])
        {
            // Waits for the title of the expected step and for the interface to take input, so
            // that a press does not fall into the change between two steps.
            Served.Game.Until(() => !RegisterUI.IsLockedUIEvents && World.Find("TabTitle")?.Get<Text>()?.Value == (title.Length > 0 ? Localization.GetLocalizedText($"AvatarCreationBodyPart{title}Title") : ""));
            // Held for three frames and released for three, so that each round is a new press and
            // not one long one.
            World.Get<InputDevices>().Tell(EKey.JoystickButton0, true);
            Served.Game.Frames(3);
            World.Get<InputDevices>().Tell(EKey.JoystickButton0, false);
            Served.Game.Frames(3);
        }
        Served.Until(EPBAppState.MainMenuLobby);
        Assert.Empty(Served.Game.TakeErrors());
    }

    static SkinData Worn(EAvatarSkinBodyPart part) => FashionGameDataManager.Instance.GetAvatarSkin()!.SkinItems[part];

    /// <summary>
    /// Waits until events are unlocked and a usable toggle of that name exists. If several share
    /// the name, the last one found is taken. Switching it on stands for the click, and two frames
    /// let the menu react.
    /// </summary>
    void Choose(string card)
    {
        Toggle? found = null;
        Served.Game.Until(() => !RegisterUI.IsLockedUIEvents && (found = World.Scenes.Roots().SelectMany(root => root.GetAll<Toggle>()).LastOrDefault(control => control.Name == card && control.IsInteractable)) != null);
        found!.IsOn = true;
        Served.Game.Frames(2);
    }
}
