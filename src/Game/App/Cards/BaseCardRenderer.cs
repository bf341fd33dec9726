using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Motion;

namespace PawBrawl.App.Cards;

/// <summary>A card for one piece of data. Its object is a toggle.</summary>
public abstract class BaseCardRenderer<TCardData> : StateRenderer
{
    TCardData m_Data = default!;

    /// <summary>The card was turned on or off.</summary>
    public event Action<TCardData, bool>? OnCardClicked;

    public TCardData Data
    {
        get => m_Data;
        set
        {
            if (m_Data is Entity old) old.OnUpdated -= OnUpdated;
            m_Data = value;
            if (m_Data is Entity entity) entity.OnUpdated += OnUpdated;
            OnDataChanged();
        }
    }

    public Toggle? CardToggle { get; private set; }

    /// <summary>The "nothing" among the choices.</summary>
    public bool IsDefault { get; set; }

    /// <summary>Writing it is like a click.</summary>
    public bool Selected
    {
        get => CardToggle.Live()?.IsOn ?? false;
        set { if (CardToggle != null) CardToggle.IsOn = value; }
    }

    public bool SilentSelected
    {
        set
        {
            if (CardToggle == null) return;
            UI_ToggleAnimActivatorHelper.SmartSetIsOnWithoutNotify(CardToggle, value, isWithoutAnim: false);
            CardToggle.SetSilently(value);
        }
    }

    /// <summary>Shows the data; also when they change.</summary>
    protected abstract void OnDataChanged();

    public override void Shutdown()
    {
        base.Shutdown();
        if (m_Data is Entity entity) entity.OnUpdated -= OnUpdated;
    }

    public override bool OnUIToggle(Toggle toggle, bool onOff)
    {
        if (base.OnUIToggle(toggle, onOff)) return true;
        if (toggle != CardToggle) return false;
        TriggerClickEvent(onOff);
        return true;
    }

    protected void TriggerClickEvent(bool value) => OnCardClicked?.Invoke(m_Data, value);

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        CardToggle = Root!.Get<Toggle>();
        CardToggle.IsValid($"The Toggle of card '{Root.Name}'");
    }

    /// <summary>The data changed by themselves.</summary>
    protected virtual void OnUpdated(Entity entity) => OnDataChanged();
}
