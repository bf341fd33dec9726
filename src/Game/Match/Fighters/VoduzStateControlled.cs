using PawBrawl.Match.Rules.Pilots;

namespace PawBrawl.Match.Fighters;

/// <summary>In the world: the player walks where he likes.</summary>
public sealed class VoduzStateControlled(VoduzManager manager) : FSMState(EVoduzState.Controllable)
{
    public override void Update()
    {
        base.Update();
        manager.Navigator.SetMoveControl(PlayerControls.Move, false);
    }
}
