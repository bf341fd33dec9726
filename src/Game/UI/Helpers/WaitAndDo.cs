namespace PawBrawl.UI.Helpers;

/// <summary>
/// Does something once after a while of game time, if its owner still runs then. Waits for its first user;
/// <c>CoroutineManager.Delay</c> does the same.
/// </summary>
public sealed class WaitAndDo : TQObject
{
    Action? m_Action;
    float m_Time, m_CurrenTime;

    /// <summary>Without an owner nothing will happen.</summary>
    public static WaitAndDo Wait(TQBehaviour? parent, Action? action, float time)
    {
        var waiter = new WaitAndDo { m_Action = action, m_Time = time };
        if (parent != null && action != null) parent.ComponentContainer.AddExistingTQComponent(waiter);
        return waiter;
    }

    public override void Update()
    {
        base.Update();
        m_CurrenTime += World.Clock.Delta;
        if (m_CurrenTime <= m_Time) return;
        var action = m_Action;
        TQParent?.RemoveTQComponent(this);
        action?.Invoke();
    }
}
