using PawBrawl.Engine.Interface;

namespace PawBrawl.Match.Screens;

/// <summary>A buddy that can be exchanged for another one.</summary>
public sealed class BuddySwapRenderer : BuddyClassRenderer
{
    Button? m_SwapBtn;

    public void EnableSwapButton(bool enable) => m_SwapBtn.Live()?.Object.SetActive(enable);

    /// <summary>A tap on the buddy is a press on its button, and does nothing while that is off.</summary>
    public override void TriggerEvent()
    {
        if (m_SwapBtn.Live() is not { Interactable: false }) base.TriggerEvent();
    }

    public override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button != m_SwapBtn) return false;
        TriggerEvent();
        return true;
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        m_SwapBtn = Root!.Find("SwapButton")?.Get<Button>();
        EnableSwapButton(false);
    }
}
