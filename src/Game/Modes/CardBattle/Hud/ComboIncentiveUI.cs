/*
 * Shows one callout for a chain and then destroys its own object. Setting Combo picks the texts;
 * the way out is started in OnCreate and runs by itself, whatever Combo is.
 */
using PawBrawl.UI.Motion;

namespace PawBrawl.Modes.CardBattle.Hud;

/// <summary>Calls out a chain of cards, or its end, and goes.</summary>
public sealed class ComboIncentiveUI : TQBehaviour
{
    const float c_VisibleTime = 1;

    TextGroupUI m_CounterText = null!, m_LabelText = null!;

    /// <summary>Below 1 the chain is broken.</summary>
    [NotSetting]
    public int Combo
    {
        get;
        set
        {
            field = value;
            // With 3 the counter shows the text for a chain of 3 and the label is on; with 0 it
            // shows the text for a broken chain and the label is off.
            if (m_CounterText != null) m_CounterText.Text = value < 1 ? Localization.GetLocalizedText("BattleComboBroken") : Localization.GetLocalizedText("BattleXCombo", value);
            if (m_LabelText == null) return;
            m_LabelText.Text = Localization.GetLocalizedText("BattleCombo");
            m_LabelText.Object.SetActive(value > 0);
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_CounterText, "ComboIncentiveCounter");
        FindComponent(out m_LabelText, "ComboIncentiveLabel");
        // The time counts from creation. The object may be gone by the time the closing animation
        // ends, hence the check before destroying it.
        CoroutineManager.Delay(c_VisibleTime, () => AnimActivator.PlayAnimations(Object, "Close", onEndAnimation: () => this.Live()?.Object.Destroy()), this);
    }
}
