using PawBrawl.App.Panels;
using PawBrawl.Data.Collection;
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.CardBattle.Menus;

namespace PawBrawl.Modes.ActionWorld.Facilities;

/// <summary>One bed of a rest stop: free, or with a buddy, its strength and how long it sleeps.</summary>
public sealed class BuddySlotRenderer : StateRenderer
{
    Button m_EmptySlotButton = null!, m_BuddyButton = null!;
    Image m_BuddyIcon = null!;
    Text m_TimeLeftText = null!, m_TimeLeftLabel = null!, m_BuddyName = null!;
    Slider m_StaminaBar = null!;
    RestStopTypeData m_RestStopTypeData;
    TimeSpan? m_PrevRestTime;

    /// <summary>None for a free bed.</summary>
    public event Action<BuddyData?>? OnSelected;

    /// <summary>It shows how long the buddy would sleep, instead of a countdown.</summary>
    public bool TimeIsRestopCost { get; set; }
    public BuddyData? BuddyData { get; private set; }
    public TimeSpan TimeLeft => BuddyData is { } buddy ? m_RestStopTypeData.GetRecoveryTimeleft(buddy, DataManager.ServerTime) : TimeSpan.Zero;

    public void SetBuddy(BuddyData? buddy, RestStopTypeData type)
    {
        (BuddyData, m_RestStopTypeData) = (buddy, type);
        Refresh();
    }

    protected override void FrontUpdate()
    {
        base.FrontUpdate();
        if (!TimeIsRestopCost && BuddyData != null && Seconds(TimeLeft) != m_PrevRestTime) RefreshBuddyStats();
    }

    public override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button == m_EmptySlotButton) OnSelected?.Invoke(null);
        else if (button != m_BuddyButton) return false;
        else
        {
            WakeUp();
            if (BuddyData is { } buddy) OnSelected?.Invoke(buddy);
        }
        return true;
    }

    public void Refresh()
    {
        if (m_EmptySlotButton == null || m_BuddyButton == null) return;
        m_EmptySlotButton.Object.SetActive(BuddyData == null);
        m_BuddyButton.Object.SetActive(BuddyData != null);
        if (BuddyData is not { } buddy) return;
        BuddyPortrait.Show(m_BuddyIcon, buddy.Species);
        Root!.Find("Asleep")?.SetActive(buddy.RestStopID != null);
        if (Root.Find("Picture")?.Get<Image>() is { } picture) picture.Style = buddy.RestStopID != null ? "picture-night" : "picture-amber";
        if (m_BuddyName != null) m_BuddyName.Value = Localization.NameOf(buddy.DisplayName);
        if (m_TimeLeftLabel != null) m_TimeLeftLabel.Value = Localization.GetLocalizedText(TimeIsRestopCost ? "Duration" : "TimeLeft");
        RefreshBuddyStats();
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        FindComponent(out m_EmptySlotButton, "EmptySlot");
        FindComponent(out m_BuddyButton, "Buddy");
        FindComponent(out m_BuddyIcon, "BuddyIcon");
        FindComponent(out m_BuddyName, "BuddyNameText");
        FindComponent(out m_TimeLeftText, "TimeLeftText");
        FindComponent(out m_TimeLeftLabel, "TimeLeftLabel");
        FindComponent(out m_StaminaBar, "BuddyEnergyBar");
    }

    void RefreshBuddyStats()
    {
        if (BuddyData is not { } buddy) return;
        var left = TimeLeft;
        m_PrevRestTime = Seconds(left);
        if (m_TimeLeftText != null) m_TimeLeftText.Value = DisplayHelper.DisplayTimeSpan(Seconds(left));
        if (m_StaminaBar != null) m_StaminaBar.Value = Strength(buddy, left);
    }

    /// <summary>0 to 1. Of one who sleeps it grows all the time, though strength itself comes back in steps.</summary>
    float Strength(BuddyData buddy, TimeSpan left)
    {
        if (buddy.StaminaMax <= 0) return 0;
        if (TimeIsRestopCost) return (float)buddy.Stamina / buddy.StaminaMax;
        float got = (float)m_RestStopTypeData.GetRecovingBuddyStamina(buddy, DataManager.ServerTime) / buddy.StaminaMax;
        var full = m_RestStopTypeData.GetFullRecoveryTime(buddy);
        return buddy.RestStopID == null || full <= TimeSpan.Zero ? got : got + (1 - got) * (float)(1 - left / full);
    }

    /// <summary>Who has slept enough is gone.</summary>
    void WakeUp()
    {
        if (BuddyData is { RestStopID: not null } && TimeLeft <= TimeSpan.Zero) SetBuddy(null, m_RestStopTypeData);
    }

    static TimeSpan Seconds(TimeSpan time) => TimeSpan.FromSeconds(Math.Ceiling(time.TotalSeconds));
}
