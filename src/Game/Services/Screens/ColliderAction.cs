using PawBrawl.Engine.Physics;

namespace PawBrawl.Services.Screens;

/// <summary>Calls back when something enters its trigger.</summary>
public sealed class ColliderAction : TQBehaviour
{
    [NotSetting] public Action<Collider>? OnEnter { get; set; }

    protected override void OnTriggerEnter(Collider other) => OnEnter?.Invoke(other);
}
