namespace PawBrawl.UI.Motion;

/// <summary>Bumps an object on request, to try strengths while the game runs. Waits for its first user.</summary>
public sealed class UI_AnimationTester : TQBehaviour
{
    [Setting] SceneObject? m_TestObject;

    public bool TestBump { get; set; }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!TestBump) return;
        TestBump = false;
        UI_BumpAnim.BumpOnceAndDelete(m_TestObject);
    }
}
