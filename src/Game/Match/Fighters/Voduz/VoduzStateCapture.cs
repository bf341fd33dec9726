namespace PawBrawl.Match.Fighters;

/// <summary>Catching a creature: the player stands, net in hand.</summary>
public sealed class VoduzStateCapture(VoduzManager manager) : FSMState(EVoduzState.Capture)
{
    public override void Enter()
    {
        base.Enter();
        manager.Navigator.StopMoving(stopVelocity: true, turnKinematic: false);
        manager.ShowNet(true);
        manager.VoduzBuddies.Live()?.Desactivate();
    }

    public override void Exit()
    {
        base.Exit();
        manager.ShowNet(false);
        manager.VoduzBuddies.Live()?.Activate();
    }
}
