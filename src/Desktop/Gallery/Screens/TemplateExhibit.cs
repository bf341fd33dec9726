using PawBrawl.Engine;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Desktop.Gallery.Screens;

/// <summary>Every screen, pop-up and card of the game, called by its address, as its file has it before code fills it.</summary>
public sealed class TemplateExhibit : Exhibit
{
    static readonly string[] s_Folders =
        ["UI/Common/PopUps/", "UI/Game/", "UI/Menu/", "UI/PawBrawl/Mail/", "UI/PawBrawl/Menu/", "UI/Tutorial/", "PawBrawl/UI/", "ActionWorld/Hud/", "ActionWorld/Capture/", "Battle/Hud/", "Overworld/Hud/", "PB_MetaGames/Prefabs/", "PB_VivuvevIvovaruva/Hud/"];

    /// <summary>These are made for what they are opened with, or for their scene; the pages "Notices" and "Overworld" show most of them.</summary>
    static readonly string[] s_NeedData = ["/LevelUpPopUp", "RewardPopUp", "/BuddyClassDescriptionPopup", "/DayWinsPopup", "/LastOfItsKindPopUp", "/CatalogItemInformationPopup", "Overworld/Hud/GameUI"];

    public override IEnumerable<string> Names => World.Assets.Files
        .Where(f => f.Extension == ".xml" && s_Folders.Any(f.Address.StartsWith) && !s_NeedData.Any(f.Address.EndsWith))
        .Select(f => f.Address).Order(StringComparer.Ordinal);

    public override void Show(string name)
    {
        ReadTexts();
        Stand.Build(new(0, 3, 9), new(0, 0.9f, 0));
        World.Assets.Load<SceneObject>(name)?.Copy(new SceneObject("Canvas").Add<Canvas>().Object, keepName: true);
    }
}
