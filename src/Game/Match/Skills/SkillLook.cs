using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Skills;

/// <summary>What the templates of shots, spells and units hold for the eye, by the names of their children.</summary>
static class SkillLook
{
    const string c_Friend = "Friend", c_Foe = "Foe", c_End = "End";

    /// <summary>Smooth lines for what helps the player at this program, thorns for what is against him.</summary>
    public static void ShowSide(SceneObject shown, EPawBrawlTeam team)
    {
        if (World.Options.Headless) return;
        bool isFoe = VoduzNetworker.IsMainPlayerSet && VoduzNetworker.MainPlayer.Team != team;
        shown.Find(c_Friend)?.SetActive(!isFoe);
        shown.Find(c_Foe)?.SetActive(isFoe);
    }

    /// <summary>Its last sign outlives it, where it is now.</summary>
    public static void End(SceneObject template, SceneObject shown)
    {
        if (!World.Options.Headless && template.Find(c_End) is { } end) ReusedCopies.TakeForItsLifetime(end, shown.Position, shown.Rotation).SetActive(true);
    }
}
