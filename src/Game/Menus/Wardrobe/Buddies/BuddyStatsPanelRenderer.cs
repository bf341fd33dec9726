/*
 * Fills the description and the three gauges from the buddy's ratings, and leaves the panel as it
 * is when there are no stats.
 */
using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Fighters.Buddies;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>What a buddy is like, in words and on three gauges.</summary>
public sealed class BuddyStatsPanelRenderer : StateRenderer
{
    /// <summary>The best there is.</summary>
    const float c_MaxSliderValue = 6;

    public void Initialize(FriendlyID buddy, PBBuddyData? data)
    {
        if (data?.BuddyStats is not { } stats) return;
        if (Root!.Find("DescriptionText")?.Get<Text>() is { } text) text.Value = Localization.GetLocalizedText($"Desc_{buddy}");
        SetSlider("Health", stats.HPRating);
        SetSlider("Damage", stats.DamageRating);
        SetSlider("Harvest", stats.HarvestRating);
    }

    void SetSlider(string name, float value)
    {
        // The tuple assigns from left to right, so the maximum is in place before the value; a
        // rating of 3 then stands at 3 of 6.
        if (Root!.Find(name)?.Find("Slider")?.Get<Slider>() is { } slider) (slider.Max, slider.Value) = (c_MaxSliderValue, value);
    }
}
