using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.App.Interactions;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Physics;

namespace PawBrawl.App.Collectables;

/// <summary>Something in a level to pick up by walking over it. Waits for its first user.</summary>
public sealed class Collectable : TQBehaviour
{
    bool m_IsCollected;

    public ECollectableType Type { get; set; } = ECollectableType.Coin;
    public double Quantity { get; set; } = 1;

    /// <summary>Icons fly to the counter.</summary>
    public bool PlayCollectAnim { get; set; } = true;
    public bool Spread { get; set; } = true;

    /// <summary>Icons; below 1 one for each unit.</summary>
    public int NumberOfCollectable { get; set; } = -1;

    public void AddToLevel() => ScoreManager.Instance.Live()?.AddCollectable(Type, Quantity);

    /// <summary>Counts once, however many parts of the player touch it.</summary>
    public void Collect()
    {
        if (m_IsCollected) return;
        m_IsCollected = true;
        ScoreManager.Instance.Live()?.Collect(Type, Quantity);
        if (PlayCollectAnim) CollectableInventoryManager.CollectWithAnim(Type, Quantity, GetUIPosition(), Spread, NumberOfCollectable);
        else CollectableInventoryManager.Collect(Type, Quantity);
        Object.Destroy();
    }

    /// <summary>Where it is seen on the screen, in pixels.</summary>
    public Vector2 GetUIPosition() => CameraManager.Camera.Live()?.WorldToScreen(Object.Position) is { } p ? new(p.X, p.Y) : Vector2.Zero;

    protected override void OnStart()
    {
        base.OnStart();
        AddToLevel();
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (other.Object.GetAbove<InteractableListener>() is { ListenerType: EObjectType.Voduz }) Collect();
    }
}
