namespace PawBrawl.UI.Looks;

/// <summary>Hangs its object right below the top of its tree, where it stands. Waits for its first user.</summary>
public sealed class DetachTransform : TQBehaviour
{
    protected override void OnStart()
    {
        base.OnStart();
        if (Object.Parent != null) Object.SetParent(Object.Root);
    }
}
