/*
 * Shows the life of one fighter as a bar, a number and a row of marks. Assigning CharacterData
 * subscribes to its life, draws the current state at once and lays out the marks; afterwards
 * OnHPChanged keeps bar and number up to date. Both OnHPChanged and CreateSplitters read the
 * stored fighter, so they must not be called without one.
 */
using System.Globalization;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Layout;
using PawBrawl.Modes.CardBattle.Fighters;

namespace PawBrawl.Modes.CardBattle.Hud;

/// <summary>A fighter's life, with a mark at every 500.</summary>
public sealed class HealthUI : TQBehaviour
{
    /// <summary>
    /// The least life keeps the division and the logarithm in OnHPChanged away from zero.
    /// </summary>
    const float c_HpPerSplitArea = 500, c_LeastLife = 0.001f;

    Slider m_HealthBarSlider = null!;
    Text m_NameText = null!, m_HealthText = null!;
    SceneObject? m_SplitterTemplate;
    BattleCharacterData? m_CharacterData;

    [NotSetting]
    public BattleCharacterData? CharacterData
    {
        get => m_CharacterData;
        set
        {
            if (m_CharacterData != null) m_CharacterData.OnHPChanged -= OnHPChanged;
            m_CharacterData = value;
            if (value == null) return;
            value.OnHPChanged += OnHPChanged;
            // The event only tells of later changes, so the present value is drawn by hand. The
            // field is already set, as this call needs it.
            OnHPChanged(value.HP);
            if (m_NameText != null) m_NameText.Value = Localization.NameOf(value.MonsterData.DisplayName);
            CreateSplitters();
        }
    }

    /// <summary>Leading zeros that are not seen keep the number in its place.</summary>
    public void OnHPChanged(float hp)
    {
        float most = Math.Max(m_CharacterData!.MaxHP, c_LeastLife);
        if (m_HealthBarSlider != null) m_HealthBarSlider.Value = hp / most;
        string shown = hp.ToString("0.##", CultureInfo.InvariantCulture);
        // With a maximum of 1500 the logarithm is cut to 3, so "50" gets one zero and "1500" none.
        // A decimal point counts as a character too. Math.Max is needed because a string cannot
        // have a negative length.
        string zeros = new('0', Math.Max(0, (int)MathF.Log10(most) - shown.Length));
        if (m_HealthText != null) m_HealthText.Value = string.Create(CultureInfo.InvariantCulture, $"<alpha=#00>{zeros}<alpha=#FF>{shown}/{most}");
    }

    public void CreateSplitters()
    {
        float parts = m_CharacterData!.MaxHP / c_HpPerSplitArea;
        // A life of 2000 makes 4 parts and 3 marks; 1200 makes 2.4 parts and 2 marks, at 500 and
        // 1000. Up to 500 there is none.
        for (int i = 0; i < parts - 1; i++) CreateSplitter();
        if (m_SplitterTemplate.Live()?.Parent is not { } row || row.Get<Row>() is not { } line) return;
        // The gap is the width of one part less that of a mark, so marks stay one part apart: 400
        // wide with 4 parts and marks of 2 gives 98.
        line.Gap = row.Get<Area>()!.Width / parts - m_SplitterTemplate!.Get<Area>()!.Width;
    }

    public void CreateSplitter()
    {
        if (m_SplitterTemplate != null) m_SplitterTemplate.Copy(m_SplitterTemplate.Parent).SetActive(true);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // The bar looks full until a fighter is assigned.
        if (FindComponent(out m_HealthBarSlider, "HealthBarSlider")) m_HealthBarSlider.Value = 1;
        FindComponent(out m_NameText, "NameText");
        FindComponent(out m_HealthText, "HealthText");
        FindGameObject(out m_SplitterTemplate, "SplitterTemplate", setActive: false);
    }

    protected override void OnDestroyed()
    {
        CharacterData = null;
        base.OnDestroyed();
    }
}
