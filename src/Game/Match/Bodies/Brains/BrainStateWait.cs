/*
 * On entry it clears the move target, leaving the body's velocity untouched.
 */
namespace PawBrawl.Match.Bodies.Brains;

public sealed class BrainStateWait(IABrain brain) : BrainState(EBrainState.Wait, brain)
{
    public override void Enter()
    {
        base.Enter();
        m_Brain.IA.Move.Stop(false);
    }
}
