using PawBrawl.Engine.Animation;

namespace PawBrawl.UI.Motion;

/// <summary>Lets an animation remove the object it moves: the event "Destroy" of a clip asks for it.</summary>
public sealed class AnimationDestroyer : TQBehaviour, IAnimatorListener
{
    const string c_Event = "Destroy";

    [Setting] bool m_Destroy;

    void IAnimatorListener.OnClipEvent(string name, object? argument) => m_Destroy |= name == c_Event;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_Destroy) Object.Destroy();
    }
}
