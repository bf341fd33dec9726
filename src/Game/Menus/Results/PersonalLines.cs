using System.Globalization;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;

namespace PawBrawl.Menus.Results;

/// <summary>A line with a bar that shows how far something is.</summary>
public abstract class ProgressLine : TQBehaviour
{
    protected void Write(string name, string text)
    {
        if (FindComponent<Text>(out var label, name)) label.Value = text;
    }

    /// <summary>Without a beginning the bar stays as it is.</summary>
    protected void Fill(string name, int current, int max)
    {
        if (current != 0 && max != 0 && FindComponent<Image>(out var bar, name)) bar.FillAmount = (float)current / max;
    }

    protected static string Of(int current, int max) => string.Format(CultureInfo.InvariantCulture, "{0}/{1}", current, max);
}

public sealed class MissionPanelHandler : ProgressLine
{
    public void UpdateContent(UIPanelMission mission)
    {
        Write("ObjectiveText", Localization.GetLocalizedText(mission.TextId, mission.MissionOriginalValue));
        Write("XpAmount", mission.XpToEarn.ToString(CultureInfo.InvariantCulture));
        Write("ObjectiveAmount", Of(mission.ObjectiveCurrent, mission.ObjectiveMax));
        Fill("ObjectiveSlider", mission.ObjectiveCurrent, mission.ObjectiveMax);
    }
}

public sealed class BuddyXpRecapHandler : ProgressLine
{
    public void UpdateContent(UIBuddyXpRecap recap)
    {
        if (FindComponent<Image>(out var picture, "BuddyImg") && BuddyResourcesHelper.GetBuddyZoomed(recap.Buddy.ToString()) is { } face) picture.Sprite = face;
        if (FindComponent<Image>(out var back, "BuddyBackground")) (back.Color, back.LowerColor) = (BuddyClassHelper.GetColorClear(recap.Buddy), BuddyClassHelper.GetColorDark(recap.Buddy));
        Write("BuddyLevel", Localization.GetLocalizedText("Ui_LevelShort", recap.Level));
        Fill("LevelBarImage", recap.XpCurrent, recap.XpMax);
    }
}

/// <summary>Waits for its first user.</summary>
public sealed class RankPanelHandler : ProgressLine
{
    public void UpdateContent(UIRank rank)
    {
        Write("CurrentRankXp", Of(rank.XPCurrent, rank.XpMax));
        Fill("LevelBarSlider", rank.XPCurrent, rank.XpMax);
    }
}
