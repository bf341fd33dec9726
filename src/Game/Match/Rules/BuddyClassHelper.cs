using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;

namespace PawBrawl.Match.Rules;

/// <summary>The two colours that stand for each class of buddies.</summary>
public static class BuddyClassHelper
{
    public static Color GetColorClear(FriendlyID buddy) => GetColorClear(PawBrawlHelper.GetBuddyClass(buddy));
    public static Color GetColorDark(FriendlyID buddy) => GetColorDark(PawBrawlHelper.GetBuddyClass(buddy));
    public static Color GetColorClear(EBuddyClass buddyClass) => ColorsOf(buddyClass).Clear;
    public static Color GetColorDark(EBuddyClass buddyClass) => ColorsOf(buddyClass).Dark;

    static (Color Clear, Color Dark) ColorsOf(EBuddyClass buddyClass) => buddyClass switch
    {
        EBuddyClass.Hunter => (Color.Parse("C21E26"), Color.Parse("8D1C21")),
        EBuddyClass.Protector => (Color.Parse("1077C8"), Color.Parse("09406B")),
        EBuddyClass.Gatherer => (Color.Parse("6A3699"), Color.Parse("40215C")),
        EBuddyClass.Troublemaker => (Color.Parse("F29010"), Color.Parse("A0600C")),
        EBuddyClass.Supporter => (Color.Parse("09A835"), Color.Parse("096021")),
        _ => (Color.Black, Color.Black),
    };
}
