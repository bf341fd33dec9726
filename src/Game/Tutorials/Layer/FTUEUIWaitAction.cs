namespace PawBrawl.Tutorials.Layer;

/// <summary>Waits for something to happen in the game.</summary>
/// <param name="listen">Subscribes the given callback to what is awaited.</param>
/// <param name="stop">Unsubscribes it.</param>
public sealed class FTUEUIWaitAction(Action<Action> listen, Action<Action> stop) : FTUEUIAction
{
    public override void Execute() => listen(Disable);

    public override void Disable()
    {
        Drop();
        base.Disable();
    }

    public override void Drop() => stop(Disable);
}
