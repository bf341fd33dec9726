using System.Globalization;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Tools;

namespace PawBrawl.Match.Screens;

/// <summary>Put on the pop-up that explains how the running match is won.</summary>
public sealed class GameRulesContent : TQBehaviour
{
    protected override void OnStart()
    {
        base.OnStart();
        if (GameRules.Current is not { } rules || !FindGameObject(out var place, "More")) return;
        if (PawBrawlRessourcesHelper.LoadGameRulesDetailsUI(rules.UISettings.DetailsPopup).Live()?.Copy(place) is not { } cards) return;
        Write(cards, "GoalText", rules.Goal.ValueToReached.ToString(CultureInfo.InvariantCulture));
        Write(cards, "TimeText", Minutes(rules.Time.TimeMax));
        Write(cards, "CrunchTimeTimeTxt", Minutes(rules.CrunchTime.StartAtTimeLeft));
        Fill(cards, "GoalInfoText", "{Goal}", rules.Goal.ValueToReached);
        Fill(cards, "CrunchTimeInfoText", "{Value}", rules.CrunchTime.StartAtGoalReached);
    }

    static string Minutes(int seconds) => TimeSpan.FromSeconds(seconds).ToString(@"mm\:ss", CultureInfo.InvariantCulture);

    static void Fill(SceneObject cards, string name, string gap, int value)
    {
        if (cards.Find(name)?.Get<Text>() is { } label) label.Value = label.Value.Replace(gap, value.ToString(CultureInfo.InvariantCulture));
    }

    static void Write(SceneObject cards, string name, string text)
    {
        if (cards.Find(name)?.Get<Text>() is { } label) label.Value = text;
    }
}
