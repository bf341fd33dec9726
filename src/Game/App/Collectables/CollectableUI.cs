using PawBrawl.Engine.Interface;
using PawBrawl.UI.Animations;
using PawBrawl.UI.Events;
using PawBrawl.UI.Widgets;

namespace PawBrawl.App.Collectables;

/// <summary>A counter on the screen. Flying icons land on it.</summary>
public sealed class CollectableUI : BaseUIActiveState
{
    const string c_Collect = "Collect";

    Text m_CounterText = null!;
    Image m_Icon = null!;

    public ECollectableType Type { get; set; }
    public Image Icon => m_Icon;

    /// <summary>The middle of its icon.</summary>
    public SceneObject? IconCenterAnchor { get; private set; }

    public static Sprite? LoadIcon(ECollectableType type)
    {
        var icon = AssetLoader.LoadAsset<Sprite>(EBundle.UI, "Collectables/Icons/" + type, logError: false);
        icon.IsValid("Collectable icon not found");
        return icon;
    }

    protected override void FindComponents()
    {
        base.FindComponents();
        FindComponent(out m_CounterText, "Counter");
        if (!FindComponent(out m_Icon, "Icon")) return;
        m_Icon.Sprite = LoadIcon(Type);
        IconCenterAnchor = m_Icon.Object.Find("CenterAnchor");
    }

    protected override void OnStart()
    {
        base.OnStart();
        CollectableInventoryManager.Collectable(Type).OnCollected += OnCollected;
        UpdateCounter(false);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (CollectableInventoryManager.IsInstanciated) CollectableInventoryManager.Collectable(Type).OnCollected -= OnCollected;
    }

    void OnCollected(double amount) => UpdateCounter(true);

    void UpdateCounter(bool collectAnim)
    {
        if (m_CounterText != null) m_CounterText.Value = CollectableInventoryManager.Collectable(Type).DisplayCollectedFriendly(DisplayHelper.OneMillion);
        if (collectAnim && IsInTopState) AnimActivator.PlayAnimations(Object, c_Collect);
    }
}
