using PawBrawl.Engine.Graphics;
using PawBrawl.Modes.Overworld.Ship;

namespace PawBrawl.Modes.Overworld.Lands;

/// <summary>Clouds below this object lie around what is known, wherever the ship flies.</summary>
public sealed class EdgeClouds : TQBehaviour
{
    protected override void OnStart()
    {
        base.OnStart();
        foreach (var cloud in Object.GetAll<MeshRenderer>()) cloud.Role = EMeshRole.Prop;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (ORBShip.Instance != null) Object.Position = ORBShip.Instance.Object.Position with { Y = Object.Position.Y };
    }
}
