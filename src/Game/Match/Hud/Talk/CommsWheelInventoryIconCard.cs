using PawBrawl.App.Cards;
using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Match.Hud.Talk;

/// <summary>One place on the wheel.</summary>
public sealed class CommsWheelInventoryIconCard : BaseInventoryCard
{
    const string c_ButtonName = "CommsWheelSlotButton";

    Image m_ItemImage = null!;
    Button m_Button = null!;
    SceneObject? m_Mark;
    int m_Index;

    public event Action? ItemPreClicked;
    public event Action<CommsWheelInventoryIconCard, int>? ItemClicked;

    /// <summary>None for an empty place.</summary>
    public FriendlyID? Item { get; private set; }

    public void SetSlotIndex(int index) => m_Index = index;

    /// <summary>A key or a pad would choose it now.</summary>
    public void SetMarked(bool isMarked) => m_Mark.Live()?.SetActive(isMarked);

    public void Press() => m_Button.Live()?.Click();

    public void SetSlotInteractable(bool interactable)
    {
        if (m_Button != null) m_Button.Interactable = interactable;
    }

    /// <summary>Empty for nothing.</summary>
    public void SetItem(string id)
    {
        var sprite = id.Length > 0 ? MainLobbyHelper.GetInventoryItemSprite(FriendlyID.Get(id)) : null;
        if (id.Length > 0 && sprite == null) TQLog.Error($"Error when getting sprite of item with friendly ID : {id}. Can't display in game Communication.");
        Item = sprite != null ? FriendlyID.Get(id) : null;
        if (m_ItemImage != null) (m_ItemImage.Sprite, m_ItemImage.Color) = (sprite, sprite != null ? Color.White : Color.Clear);
        if (m_Button != null) m_Button.Object.Name = $"{c_ButtonName}_{(Item != null ? id : "ItemError")}";
        SetSlotInteractable(Item != null);
    }

    public override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button != m_Button) return false;
        ItemClicked?.Invoke(this, m_Index);
        return true;
    }

    public override void Shutdown()
    {
        base.Shutdown();
        if (m_Button != null) m_Button.Clicked -= PreClick;
    }

    /// <summary>It is no toggle, unlike other cards.</summary>
    protected override void OnSetRoot()
    {
        FindComponent(out m_ItemImage, "Icon");
        FindComponent(out m_Button, c_ButtonName);
        m_Mark = Root!.Find("Mark");
        SetMarked(false);
        if (m_Button != null) m_Button.Clicked += PreClick;
    }

    void PreClick() => ItemPreClicked?.Invoke();
}
