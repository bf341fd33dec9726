using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Layout;

namespace PawBrawl.App.Collectables;

/// <summary>A row of counters, one for each currency, copies of its hidden "CollectableTemplate". Waits for its first user.</summary>
public sealed class CollectablesUI : TQBehaviour
{
    readonly Dictionary<ECollectableType, CollectableUI> m_CollectableUIs = [];

    [Setting] ECollectedOwnerType m_OwnerType;
    [Setting] List<ECollectableType> m_IgnoreTypes = [];

    public Canvas? Canvas { get; private set; }

    public CollectableUI? GetCollectableUI(ECollectableType type) => m_CollectableUIs.GetValueOrDefault(type);

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!FindComponent<CollectableUI>(out var template, "CollectableTemplate")) return;
        for (var type = ECollectableType.Coin; type < ECollectableType.Count; type++)
        {
            if (m_IgnoreTypes.Contains(type)) continue;
            var counter = template.Object.Copy(template.Object.Parent).Get<CollectableUI>()!;
            (counter.Type, counter.OwnerType) = (type, m_OwnerType);
            counter.Object.SetActive(true);
            m_CollectableUIs.Add(type, counter);
        }
    }

    protected override void OnStart()
    {
        base.OnStart();
        Canvas = CanvasUtility.RootCanvas(Object);
        Canvas.IsValid("Canvas");
    }
}
