using System.Numerics;

namespace PawBrawl.App.Interactions;

/// <summary>Shows an element over it while the player is near.</summary>
public sealed class InteractablePopup : Interactable
{
    [Setting] EWorldToScreenType m_PopupType;
    [Setting] float m_YOffset;

    WorldToScreenUI? m_worldToScreenUI;

    /// <summary>The element that came.</summary>
    public event Action<WorldToScreenUI>? OnPopupSpawned;

    public void SetPopupParameters(EWorldToScreenType popupType, float yOffset) => (m_PopupType, m_YOffset) = (popupType, yOffset);

    public override void Interact(EObjectType objectType)
    {
        if (objectType != EObjectType.Voduz) return;
        HandlePopupUI(true);
        if (m_worldToScreenUI is { } shown && shown) OnPopupSpawned?.Invoke(shown);
    }

    public override void StopInteract(EObjectType objectType)
    {
        if (objectType == EObjectType.Voduz) HandlePopupUI(false);
    }

    public void HandlePopupUI(bool enable)
    {
        if (enable && m_worldToScreenUI == null)
        {
            m_worldToScreenUI = WorldToScreenUIManager.Take(m_PopupType);
            m_worldToScreenUI.Live()?.Show(Object, new Vector3(0, m_YOffset, 0));
        }
        else if (!enable)
        {
            m_worldToScreenUI.Live()?.Hide(true);
            m_worldToScreenUI = null;
        }
    }

    protected override void OnDestroyed()
    {
        m_worldToScreenUI.Live()?.Hide(false);
        base.OnDestroyed();
    }

    protected override void OnEnterArea(InteractableListener listener) => listener.InteractableEnter(this);
    protected override void OnExitArea(InteractableListener listener) => listener.InteractableExit(this);
}
