using PawBrawl.Engine.Interface;
using PawBrawl.GRules;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;

namespace PawBrawl.Match.Hud.Displays;

/// <summary>How this match is won: the figures of its rules, in the layout that they name.</summary>
public sealed class GameRulesPopupContent : TQBehaviour
{
    GameRulesData? m_GameRules;
    SceneObject? m_GameRulesContent;

    public string GetFormatedTimeLeft(int timeLeft) => ArenaTimerUI.GetFormatedTimeLeft(timeLeft);

    public string GetGoalString(int goalValue) => m_GameRules?.Goal.Type switch
    {
        EGameRuleGoal.CrystalCollect => Localization.GetLocalizedText("Rules_Crystals", Written(goalValue)),
        EGameRuleGoal.Kill => Localization.GetLocalizedText("Rules_Kills", Written(goalValue)),
        _ => Written(goalValue),
    };

    public void SetupGameRulesValues()
    {
        if (m_GameRules is not { } rules) return;
        Write("GoalText", _ => Written(rules.Goal.ValueToReached));
        Write("GoalInfoText", text => Localization.Fill(text, "Goal", GetGoalString(rules.Goal.ValueToReached)));
        Write("TimeText", _ => GetFormatedTimeLeft(rules.Time.TimeMax));
        Write("CrunchTimeTimeTxt", _ => GetFormatedTimeLeft(rules.CrunchTime.StartAtTimeLeft));
        Write("CrunchTimeValueText", _ => Written(rules.CrunchTime.StartAtGoalReached));
        Write("CrunchTimeInfoText", text => Localization.Fill(text, "Value", GetGoalString(rules.CrunchTime.StartAtGoalReached)));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Without a match there is nothing to tell.
        if ((m_GameRules = GameRules.Current) == null) return;
        var kind = m_GameRules.UISettings.DetailsPopup;
        if (PawBrawlRessourcesHelper.LoadGameRulesDetailsUI(kind) is not { } template)
        {
            TQLog.Error($"GameRulesDetailsUI not found for: {kind}");
            return;
        }
        m_GameRulesContent = template.Copy(Object);
        SetupGameRulesValues();
    }

    static string Written(int number) => DisplayHelper.DisplayWithThousandsSeparator(number, "n0");

    void Write(string name, Func<string, string> change)
    {
        if (m_GameRulesContent.Live()?.Find(name)?.Get<Text>() is { } text) text.Value = change(text.Value.StartsWith('@') ? Localization.GetLocalizedText(text.Value[1..]) : text.Value);
    }
}
