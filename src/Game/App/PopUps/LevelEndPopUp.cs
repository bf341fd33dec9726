using PawBrawl.App.Flow;
using PawBrawl.App.Panels;
using PawBrawl.App.Scenes;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Buttons;
using PawBrawl.UI.Layout;

namespace PawBrawl.App.PopUps;

/// <summary>What the two pop-ups at a level's end have in common: the score and how the battle went.</summary>
public abstract class LevelEndPopUp<T> : SinglePopUp<T> where T : LevelEndPopUp<T>
{
    protected LevelEndPopUp(ECommonState reference, ECanvasSortingLayer layer) : base(reference) => m_SortingLayer = layer;

    /// <summary>Names of the template and of the text that shows the score.</summary>
    protected abstract string Template { get; }
    protected abstract string ScoreName { get; }

    public override void Enter()
    {
        m_PopUpName = Template;
        base.Enter();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        var battle = BattleResult.Current;
        int points = ScoreManager.Instance.Live()?.FinalScore ?? 0;
        if (FindComponent<Text>(out var score, ScoreName)) score.Value = DisplayHelper.DisplayWithThousandsSeparator(points, "n0");
        // Only a battle against a boss brings points.
        m_GuiPrefab!.Find("Trophy").Live()?.SetActive(battle.HasBoss || points > 0);
        if (FindComponent<Text>(out var wish, "Wish")) wish.Value = battle.Wish;
        m_GuiPrefab.Find("Knowledge")?.SetActive(battle.Knowledge > 0);
        if (m_GuiPrefab.Find("KnowledgeText")?.Get<Text>() is { } knowledge) knowledge.Value = $"+{battle.Knowledge}";
        ShowFighters(battle);
        if (m_GuiPrefab.Find("Stats") is not { } stats) return;
        var rows = AddStateRenderer<StatsRenderer>(stats);
        if (battle.HasBoss) rows.AddStat("StatDamageDone", (int)battle.DamageDone);
        rows.AddStat("StatUltimateUsed", battle.UltimatesUsed);
        rows.AddStat("StatTotalCombo", battle.TotalCombo);
    }

    public override void Exit()
    {
        RemoveStateRenderers();
        base.Exit();
    }

    /// <summary>Those who fought, as far as there are places for them, and the boss that still stands.</summary>
    void ShowFighters(BattleResult battle)
    {
        for (int i = 1; m_GuiPrefab!.Find($"Fighter{i}") is { } place; i++)
        {
            string? who = battle.Team?.ElementAtOrDefault(i - 1);
            place.SetActive(who != null);
            if (who != null && place.Find("Creature")?.Get<Image>() is { } picture) picture.Sprite = World.Assets.Load<Sprite>($"UI/Icons/{who}");
        }
        m_GuiPrefab.Find("Boss")?.SetActive(battle.HasBoss);
        if (m_GuiPrefab.Find("BossLife")?.Get<Slider>() is not { } life || !battle.HasBoss) return;
        life.Value = battle.BossHealth / battle.BossMaxHealth;
        if (life.Object.Find("BossLifeText")?.Get<Text>() is { } left) left.Value = Localization.GetLocalizedText("Ui_LifeLeft", DisplayHelper.DisplayWithThousandsSeparator((long)battle.BossHealth, "n0"));
    }

    /// <summary>Without a pop-up to show, the answer is given at once.</summary>
    protected static void Open(Action? onValidate, string textId, string titleId)
    {
        if (Instance == null)
        {
            onValidate?.Invoke();
            return;
        }
        Instance.ReceiveData(EPopUpButton.Validate, onValidate);
        Instance.ReceiveData("Title", Localization.GetLocalizedText(titleId));
        Instance.ReceiveData("Info", Localization.GetLocalizedText(textId));
    }
}
