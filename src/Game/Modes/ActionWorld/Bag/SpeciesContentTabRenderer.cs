using PawBrawl.App.Panels;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.ActionWorld.Wild;
using PawBrawl.Modes.CardBattle.Menus;

namespace PawBrawl.Modes.ActionWorld.Bag;

/// <summary>All species: the oldest buddy of each, and shadows of those still to be found.</summary>
public sealed class SpeciesContentTabRenderer : TabsContentRenderer
{
    const int c_Stars = 5;

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        if (!FindGameObject(out var template, "SpeciesTemplate", setActive: false)) return;
        var mine = DataManager.MyPlayerBuddies.ToLookup(static buddy => buddy.Species);
        var all = Enumerable.Range(0, (int)EBuddy.Count).Select(static species => (EBuddy)species).OrderBy(species => mine[species].Any() ? 0 : 1).ToArray();
        foreach (var species in all) AddSpecies(template, species, [.. mine[species]]);
        int found = all.Count(species => mine[species].Any());
        if (FindComponent<Text>(out var count, "FoundText")) count.Value = Localization.GetLocalizedText("Ui_CountOf", found, all.Length);
        if (FindComponent<Slider>(out var bar, "FoundBar")) bar.Value = (float)found / all.Length;
        if (FindComponent<Text>(out var stars, "StarsFoundText")) stars.Value = Localization.GetLocalizedText("Ui_CountOf", all.Sum(species => mine[species].Select(static buddy => buddy.Age).DefaultIfEmpty().Max()), all.Length * c_Stars);
    }

    void AddSpecies(SceneObject template, EBuddy species, BuddyData[] caught)
    {
        var card = template.Copy(template.Parent);
        card.SetActive(true);
        card.Name = species.ToString();
        bool isFound = caught.Length > 0;
        ShowFace(card, species, isFound);
        card.Find("Owned")!.SetActive(caught.Length > 1);
        card.Find("OwnedText")!.Get<Text>()!.Value = $"x{caught.Length}";
        card.Find("BuddyStars")!.SetActive(isFound);
        card.Find("Where")!.SetActive(!isFound);
        var home = HomeLand.Of(species);
        foreach (string place in (ReadOnlySpan<string>)["Land", "Home"]) card.Find(place)!.Get<Image>()!.Sprite = World.Assets.Load<Sprite>($"UI/Icons/{home.Icon}");
        card.Find("Home")!.SetActive(isFound);
        card.Find("LandName")!.Get<Text>()!.Value = home.Name;
        card.Find("Complete")!.SetActive(caught.Any(static buddy => buddy.Age >= c_Stars));
        if (isFound) AddStateRenderer<BuddyStarsRenderer>(card.Find("BuddyStars")!).ActiveStars = caught.Max(static buddy => buddy.Age);
    }

    /// <summary>A shadow without a name for who is still to be found.</summary>
    static void ShowFace(SceneObject card, EBuddy species, bool isFound)
    {
        card.Find("BuddyName")!.Get<Text>()!.Value = isFound ? Localization.GetLocalizedText(species.ToString()) : "?";
        card.Find("Shadow")!.SetActive(!isFound);
        if (isFound)
        {
            BuddyPortrait.Show(card.Find("BuddyAvatar")!.Get<Image>(), species);
            return;
        }
        card.Find("Shadow")!.Get<Image>()!.Sprite = World.Assets.Load<Sprite>($"UI/Icons/{species}");
        card.Find("Picture")!.Get<Image>()!.Style = "picture-unknown";
    }
}
