using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Stage;
using PawBrawl.UI.Helpers;

namespace PawBrawl.Match.Skills.Pickups;

/// <summary>What is seen of pickups. They come and go by the dozen, so the arena keeps some of each kind at hand.</summary>
public static class PickupPools
{
    /// <summary>Before the first pickup falls.</summary>
    public static void Initialize()
    {
        for (var pickup = EPickup.None + 1; pickup < EPickup.Count; pickup++)
            if (PawBrawlRessourcesHelper.LoadItemModel(pickup) is { } model) GameObjectPoolManager.Instance.RegisterGameObject(pickup.ToString(), model, GameObjectPoolManager.Instance.Object, CapacityOf(pickup));
    }

    public static void Clear()
    {
        if (!GameObjectPoolManager.IsInstanciated) return;
        for (var pickup = EPickup.None + 1; pickup < EPickup.Count; pickup++) GameObjectPoolManager.Instance.RemoveGameObject(pickup.ToString());
    }

    /// <summary>A new one outside of the arena, or none for a kind that has no model.</summary>
    public static SceneObject? Take(EPickup pickup, SceneObject parent)
    {
        if (!GameObjectPoolManager.IsInstanciated || GameObjectPoolManager.Instance.Get(pickup.ToString(), logError: false) is not { } model)
            return PawBrawlRessourcesHelper.LoadItemModel(pickup).Live()?.Copy(parent);
        model.SetParent(parent, keepWorld: false);
        return model;
    }

    public static void Return(EPickup pickup, SceneObject model)
    {
        if (GameObjectPoolManager.IsInstanciated) GameObjectPoolManager.Instance.Release(pickup.ToString(), model, logError: false);
    }

    static int CapacityOf(EPickup pickup) => pickup switch
    {
        EPickup.Crystal => 300,
        EPickup.Crystal10 or EPickup.Crystal50 => 100,
        _ => 10,
    };
}
