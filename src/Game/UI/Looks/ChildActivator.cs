namespace PawBrawl.UI.Looks;

/// <summary>Keeps children on or off by name; a name in both lists is off. Waits for its first user.</summary>
public sealed class ChildActivator : TQBehaviour
{
    [Setting] string[] m_ToEnableNames = [];
    [Setting] string[] m_ToDisableNames = [];
    [Setting] bool m_ProcessOnUpdate = true;

    public void Process()
    {
        for (int i = 0; i < Object.Children.Count; i++)
        {
            var child = Object.Children[i];
            if (Array.IndexOf(m_ToDisableNames, child.Name) >= 0) child.SetActive(false);
            else if (Array.IndexOf(m_ToEnableNames, child.Name) >= 0) child.SetActive(true);
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Process();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_ProcessOnUpdate) Process();
    }
}
