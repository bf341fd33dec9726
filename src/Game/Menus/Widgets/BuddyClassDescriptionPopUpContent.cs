/*
 * Fills a pop-up with one panel for each buddy class from Hunter up to, but not including, Count.
 * OnCreate copies the template into ClassContent, and Fill sets icon, title and description,
 * passing over any element that a panel lacks.
 */
using PawBrawl.App.Panels;
using PawBrawl.App.PopUps;
using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Rules;

namespace PawBrawl.Menus.Widgets;

/// <summary>What each class of buddies is good for, two to a row.</summary>
public sealed class BuddyClassDescriptionPopUpContent : PopupDataContent<BuddyClassDescriptionPopUpContent>
{
    protected override void OnCreate()
    {
        base.OnCreate();
        if (FindGameObject(out var template, "DescrClassTemplate") && FindGameObject(out var parent, "ClassContent"))
        {
            for (var kind = EBuddyClass.Hunter; kind < EBuddyClass.Count; kind++) Fill(template.Copy(parent), kind);
            // Keeps the last row even.
            if ((int)EBuddyClass.Count % 2 != 0) template.Copy(parent).GetOrAdd<CanvasGroup>().Alpha = 0;
            // Hidden only now, since the copies above, the filler included, are taken from it.
            template.SetActive(false);
        }
        // Waits a frame so the new panels can be laid out first; the view may be gone by then and
        // is checked again.
        if (FindComponent(out ScrollView scroll, "PBScrollView")) CoroutineManager.DelayOneFrame(() => { if (scroll != null) scroll.NormalizedPosition = scroll.NormalizedPosition with { Y = 1 }; });
    }

    static void Fill(SceneObject panel, EBuddyClass kind)
    {
        if (panel.Find("ClassIconImage")?.Get<Image>() is { } icon && MainLobbyHelper.GetBuddyClassIcon(kind) is { } sprite) icon.Sprite = sprite;
        // The enum name is part of the text key: Hunter reads BuddyClass_Hunter here and
        // BuddyClass_Hunter_Desc below.
        if (panel.Find("TitleText")?.Get<Text>() is { } title) (title.Value, title.Color) = (Localization.GetLocalizedText($"BuddyClass_{kind}"), BuddyClassHelper.GetColorClear(kind));
        if (panel.Find("DescriptionText")?.Get<Text>() is { } description) description.Value = Localization.GetLocalizedText($"BuddyClass_{kind}_Desc");
    }
}
