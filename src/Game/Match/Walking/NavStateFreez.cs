using System.Numerics;

namespace PawBrawl.Match.Walking;

/// <summary>Stands still, whatever its stick says.</summary>
public sealed class NavStateFreez(Navigator navigator) : NavState(ENavState.Freez, navigator)
{
    public override void Update()
    {
        base.Update();
        m_Navigator.CurrentSpeed = 0;
        Body.Velocity = Vector3.Zero;
    }
}
