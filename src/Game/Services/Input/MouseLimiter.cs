namespace PawBrawl.Services.Input;

public enum EMouseButton { Left, Right, Middle, None, Count }

/// <summary>Decides which of several mouse buttons counts that go down in the same frame. Waits for its first user.</summary>
public sealed class MouseLimiter : UninputComponent
{
    readonly Dictionary<(EMouseButton, EMouseButton), EMouseButton> m_PriorityTable = [];
    readonly List<int> m_TestButtons = [];

    public override void Update()
    {
        if (Uninput.IsMobilePlatform) return;
        base.Update();
        CheckForInputConflict();
    }

    /// <param name="priority">The button that stays, or None to drop both.</param>
    public void AddLimit(EMouseButton btn1, EMouseButton btn2, EMouseButton priority) => m_PriorityTable[OrderPriority(btn1, btn2)] = priority;

    /// <summary>Count when there is no rule for the pair.</summary>
    public EMouseButton GetPriority(EMouseButton btn1, EMouseButton btn2) => m_PriorityTable.GetValueOrDefault(OrderPriority(btn1, btn2), EMouseButton.Count);

    public List<EMouseButton> GetTouchesToInvalidate(EMouseButton btn1, EMouseButton btn2)
    {
        var (first, second) = OrderPriority(btn1, btn2);
        return GetPriority(first, second) switch
        {
            EMouseButton.Left => [second],
            EMouseButton.Right => [first],
            EMouseButton.Middle => [first == EMouseButton.Middle ? second : first],
            EMouseButton.None => [first, second],
            _ => [],
        };
    }

    static (EMouseButton, EMouseButton) OrderPriority(EMouseButton btn1, EMouseButton btn2) => btn2 < btn1 ? (btn2, btn1) : (btn1, btn2);

    /// <summary>Three at once cancel each other.</summary>
    void CheckForInputConflict()
    {
        m_TestButtons.Clear();
        var touches = Uninput.Touches;
        for (int i = 0; i < touches.Length; i++)
            if (touches[i].Phase == Uninput.EPhase.Began) m_TestButtons.Add(i);
        if (m_TestButtons.Count < 2) return;
        var losers = m_TestButtons.Count == 2 ? GetTouchesToInvalidate(ButtonOf(m_TestButtons[0]), ButtonOf(m_TestButtons[1])) : null;
        foreach (int i in m_TestButtons)
            if (losers == null || losers.Contains(ButtonOf(i))) Uninput.InvalidateTouch(i);
    }

    static EMouseButton ButtonOf(int touch) => (EMouseButton)Uninput.Touches[touch].FingerID;
}
