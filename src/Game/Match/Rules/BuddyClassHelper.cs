using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;

namespace PawBrawl.Match.Rules;

/// <summary>The two colours that stand for each class of buddies.</summary>
public static class BuddyClassHelper
{
    readonly record struct SBuddyClassColor(Color Clear, Color Dark);

    public static Color GetColorClear(FriendlyID buddy) => GetColorClear(PawBrawlHelper.GetBuddyClass(buddy));
    public static Color GetColorDark(FriendlyID buddy) => GetColorDark(PawBrawlHelper.GetBuddyClass(buddy));
    public static Color GetColorClear(EBuddyClass buddyClass) => ColorsOf(buddyClass).Clear;
    public static Color GetColorDark(EBuddyClass buddyClass) => ColorsOf(buddyClass).Dark;

    static SBuddyClassColor ColorsOf(EBuddyClass buddyClass) => buddyClass switch
    {
        EBuddyClass.Hunter => new(Color.Parse("C21E26"), Color.Parse("8D1C21")),
        EBuddyClass.Protector => new(Color.Parse("1077C8"), Color.Parse("09406B")),
        EBuddyClass.Gatherer => new(Color.Parse("6A3699"), Color.Parse("40215C")),
        EBuddyClass.Troublemaker => new(Color.Parse("F29010"), Color.Parse("A0600C")),
        EBuddyClass.Supporter => new(Color.Parse("09A835"), Color.Parse("096021")),
        _ => new(Color.Black, Color.Black),
    };
}
