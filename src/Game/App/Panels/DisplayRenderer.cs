using PawBrawl.Engine.Interface;

namespace PawBrawl.App.Panels;

/// <summary>Shows one thing beside a list of cards, with a button to put it on and one to unlock it.</summary>
public abstract class DisplayRenderer<T> : StateRenderer
{
    protected T? m_CurrentSelectedItem;
    protected bool m_IsOwned, m_IsEquiped, m_IsInShop;
    protected Button? m_EquipBtn, m_UnlockBtn;
    protected SceneObject? m_NoSelectionRoot;

    public event Action<T?>? OnEquipBtnClicked;
    public event Action<T?>? OnUnlockBtnClicked;

    public T? CurrentSelectedItem => m_CurrentSelectedItem;

    /// <summary>Only one's own things can be put on, and only others unlocked.</summary>
    protected virtual void UpdateButtons()
    {
        if (m_EquipBtn == null || m_UnlockBtn == null) return;
        Show(m_EquipBtn, m_IsOwned);
        m_EquipBtn.Interactable = !m_IsEquiped;
        Show(m_UnlockBtn, !m_IsOwned);
    }

    /// <summary>With nothing chosen there is nothing to press.</summary>
    public virtual void EnableNoSelectionMode(bool enable)
    {
        Show(m_EquipBtn, !enable && m_IsOwned);
        Show(m_UnlockBtn, !enable && !m_IsOwned);
    }

    protected virtual void OnEquipButtonClicked() => NotifyEquipBtnClicked(m_CurrentSelectedItem);
    protected virtual void OnUnlockButtonClicked() => NotifyUnlockBtnClicked(m_CurrentSelectedItem);
    protected void NotifyEquipBtnClicked(T? item) => OnEquipBtnClicked?.Invoke(item);
    protected void NotifyUnlockBtnClicked(T? item) => OnUnlockBtnClicked?.Invoke(item);

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        if (FindComponent<Button>(out var unlock, "UnlockButton", setActive: false)) m_UnlockBtn = unlock;
        if (FindComponent<Button>(out var equip, "EquipButton", setActive: false)) m_EquipBtn = equip;
        if (FindGameObject(out var panel, "NoSelectionPanel", setActive: false)) m_NoSelectionRoot = panel;
    }

    /// <summary>Others hear the press as well.</summary>
    public override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button == m_EquipBtn) OnEquipButtonClicked();
        else if (button == m_UnlockBtn) OnUnlockButtonClicked();
        return false;
    }

    /// <summary>Controls are heard from when they are first shown.</summary>
    void Show(Button? button, bool show)
    {
        if (button == null) return;
        button.Object.SetActive(show);
        if (show) RegisterUICallback(button.Object, false);
    }
}
