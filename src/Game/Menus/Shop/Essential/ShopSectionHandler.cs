using System.Globalization;
using PawBrawl.App.MetaGames;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.Online.MetaGames;

namespace PawBrawl.Menus.Shop.Essential;

/// <summary>The tab of a section. It and all that belongs to the section bear the section's name.</summary>
public sealed class ShopSectionHandler : TQBehaviour
{
    public void SetUpSectionButton(CatalogItemData shop)
    {
        Object.Name = shop.ItemName?.GetLocalizedText() ?? "";
        if (FindComponent<Text>(out var label, "TabText")) label.Value = Object.Name;
    }

    public void HighlightTab() => Get<Toggle>()!.IsOn = true;
}

/// <summary>The words above a section's goods, and how long they are there.</summary>
public sealed class ShopTitleHandler : TQBehaviour
{
    /// <summary>So often may a section's goods be changed for others.</summary>
    const int c_MaximumCount = 5;

    static readonly Color s_UsedUp = new(0.3f, 0.3f, 0.3f);

    /// <param name="isForToday">Tomorrow, by universal time, it has other goods.</param>
    public void SetUpTitle(CatalogItemData shop, bool isForToday)
    {
        Object.Name = shop.ItemName?.GetLocalizedText() ?? "";
        if (FindComponent<Text>(out var title, "SectionTitle")) title.Value = Object.Name;
        if (!isForToday || !FindComponent<Countdown>(out var countdown, "CountDown", setActive: true)) return;
        countdown.SetGetTimeLeftMethod(static (left, _) => DisplayHelper.DisplayTimeSpanHighestUnit(TimeSpan.FromSeconds(left)));
        countdown.SetStatus(new(MGDate.Now.UtcDateTime.Date, TimeSpan.Zero), TimeSpan.FromDays(1));
    }

    /// <summary>How often they were changed already. Waits for its first user: goods change by the day alone.</summary>
    public void UpdateRefreshCount(int count)
    {
        TQLog.Log("Shop", count.ToString(CultureInfo.InvariantCulture));
        if (count >= c_MaximumCount && FindComponent<Button>(out var button, "ShopRefreshButton"))
        {
            TQLog.Log("Shop", "Setting disable button");
            if (button.Get<Image>() is { } image) image.Color = s_UsedUp;
            button.Interactable = false;
        }
        if (FindComponent<Text>(out var label, "RefreshCountLabel")) label.Value = $"{count}/{c_MaximumCount}";
    }
}
