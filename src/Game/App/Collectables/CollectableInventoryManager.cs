using System.Numerics;
using PawBrawl.Data.Items;
using PawBrawl.Data.Saves;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Layout;

namespace PawBrawl.App.Collectables;

/// <summary>What the player has of both currencies, and the icons that fly to their counters.</summary>
public sealed class CollectableInventoryManager : TQBehaviourManager<CollectableInventoryManager>
{
    const float c_LongestWait = 0.5f;

    CollectablesData<CollectableData> m_Inventory = [];

    /// <summary>The record, and how much was added.</summary>
    public static event Action<CollectableData, double>? OnCollected;

    public static void Collect(ECollectableType type, double quantity) => Instance.m_Inventory.Collect(type, quantity);
    public static CollectableData Collectable(ECollectableType type) => Instance.m_Inventory.Collectable(type);
    public static double Collected(ECollectableType type) => Collectable(type).Collected;

    public static void LoadDataFromSave()
    {
        Instance.m_Inventory = ProgressionSave.CollectableInventory;
        Instance.m_Inventory.OnCollected += static (record, quantity) => OnCollected?.Invoke(record, quantity);
    }

    public static void StoreData() => ProgressionSave.CollectableInventory = Instance.m_Inventory;

    /// <summary>The counter of that kind which lies on top of the others. Screens lie above the scene's own interface.</summary>
    public static CollectableUI? GetCollectableUI(ECollectableType type)
    {
        var counter = ((SceneObject?[])[CanvasUtility.GameCanvas.Live()?.Object, Finder.FindRoot(ERoot.Canvas)]).SelectMany(static canvas => canvas.Live()?.GetAll<CollectableUI>() ?? []).LastOrDefault(c => c.Type == type);
        if (counter == null) TQLog.Warning($"Didn't found any Collectable UI dedicated to collectableType : {type}");
        return counter;
    }

    /// <summary>Each icon that lands adds its share, so that all together bring the quantity.</summary>
    /// <param name="start">Pixels from the lower left corner of the screen.</param>
    /// <param name="numberOfCollectable">Icons; below 1 one for each unit.</param>
    /// <param name="onEndAnimation">Not called when the quantity is too small for a single icon.</param>
    public static void CollectWithAnim(ECollectableType type, double quantity, Vector2 start, bool spread, int numberOfCollectable = -1, Action? onEndAnimation = null)
    {
        int count = Math.Min(CollectAnims.c_MaxCollectableInAnim, numberOfCollectable < 1 ? (int)quantity : numberOfCollectable), ended = 0;
        double share = quantity / count, carried = 0;
        // Screens are locked until the last one has landed: neither a paused game nor a change of scene may keep it from that.
        for (int i = 0; i < count; i++)
            CoroutineManager.DelayRealtime(Lehmer.Range(0, c_LongestWait), () => CollectAnims.CreateCollectAnim(type, new(start, 0), spread, _ => Land()), mode: ECoroutinePersistanceMode.Persistent);

        void Land()
        {
            carried += share;
            // Sums of shares miss whole numbers by a hair.
            double whole = Math.Floor(carried + 1e-6);
            carried -= whole;
            if (!CollectableUI.AddCollectableAmount(type, (int)whole)) Collect(type, whole);
            if (++ended == count) onEndAnimation?.Invoke();
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!IsRegistered) return;
        LoadDataFromSave();
        ProgressionSave.Saving += StoreData;
        ProgressionSave.Replaced += ReadAgain;
    }

    protected override void OnDestroyed()
    {
        if (IsRegistered)
        {
            ProgressionSave.Saving -= StoreData;
            ProgressionSave.Replaced -= ReadAgain;
        }
        base.OnDestroyed();
    }

    /// <summary>The records stay, since counters watch them.</summary>
    void ReadAgain()
    {
        var saved = ProgressionSave.CollectableInventory;
        foreach (var type in m_Inventory.Keys.Union(saved.Keys).ToArray()) m_Inventory.Collectable(type).Collected = saved.Collected(type);
    }
}
