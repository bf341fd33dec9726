namespace PawBrawl.UI.Layout;

/// <summary>Takes a place among its siblings, and so in the order in which they are drawn. Waits for its first user.</summary>
public sealed class SiblingModifier : TQBehaviour
{
    [Setting] int m_TargetSibling;

    protected override void OnCreate()
    {
        base.OnCreate();
        Object.SiblingIndex = m_TargetSibling;
    }
}
