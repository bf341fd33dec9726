using PawBrawl.Engine.Physics;
using PawBrawl.Match.Stage;

namespace PawBrawl.Match.Bodies;

/// <summary>Leads from a collider that was hit to the one it belongs to.</summary>
public sealed class AWCollider : TQBehaviour
{
    /// <summary>It can no longer be met; also when it is destroyed.</summary>
    public event Action<AWCollider>? OnAWColliderDisable;

    public Collider Collider { get; private set; } = null!;

    /// <summary>Filled in by whoever builds the character.</summary>
    [NotSetting] public ActionWorldObject? ActionWorldObject { get; set; }
    [NotSetting] public EntityNetworker? Networker { get; set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        Collider = Get<Collider>()!;
        Collider.IsValid("AWCollider Collider");
    }

    protected override void OnDisabled() => OnAWColliderDisable?.Invoke(this);
}
