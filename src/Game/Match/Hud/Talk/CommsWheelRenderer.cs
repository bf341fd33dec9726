using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Loadouts;
using PawBrawl.Match.Seats;
using PawBrawl.Online.Session;

namespace PawBrawl.Match.Hud.Talk;

/// <summary>The wheel of all that a player can say: eight places, as he has filled them.</summary>
public class CommsWheelRenderer : StateRenderer
{
    protected SceneObject m_Wheel = null!;
    protected readonly CommsWheelInventoryIconCard?[] m_SlotRenderers = new CommsWheelInventoryIconCard?[CommsWheelData.c_SlotCount];

    /// <summary>What lies there, or nothing, and the place.</summary>
    public event Action<FriendlyID?, int>? OnSlotSelected;

    public override void Shutdown()
    {
        foreach (var card in m_SlotRenderers)
        {
            if (card == null) continue;
            card.ItemClicked -= OnSlotItemClicked;
            card.ItemPreClicked -= OnSlotItemPreClicked;
        }
        base.Shutdown();
    }

    public virtual void SetSlotButtonsInteractable(bool interactable)
    {
        foreach (var card in m_SlotRenderers) card?.SetSlotInteractable(interactable);
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        if (!FindGameObject(out m_Wheel, "CommsWheel")) return;
        IReadOnlyList<string?> items = MatchLoadout.UsualTalk;
        if (ClientPlayFabManager.UserData is { IsOwn: true, FashionLoadout.CommsWheel: { } wheel }) items = wheel.Slots;
        for (int i = 0; i < m_SlotRenderers.Length; i++)
        {
            if (m_Wheel.Find($"CommsWheelSlot_{i:00}") is not { } place) continue;
            var card = AddStateRenderer<CommsWheelInventoryIconCard>(place);
            card.SetSlotIndex(i);
            card.SetItem(items.ElementAtOrDefault(i) ?? "");
            card.ItemClicked += OnSlotItemClicked;
            card.ItemPreClicked += OnSlotItemPreClicked;
            m_SlotRenderers[i] = card;
        }
    }

    /// <summary>A second press must not follow.</summary>
    protected virtual void OnSlotItemPreClicked() => SetSlotButtonsInteractable(false);

    protected virtual void OnSlotItemClicked(CommsWheelInventoryIconCard card, int index) => OnSlotSelected?.Invoke(card.Item, index);
}
