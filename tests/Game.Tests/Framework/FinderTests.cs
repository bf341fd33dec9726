namespace PawBrawl.Game.Tests.Framework;

public sealed class FinderTests : IDisposable
{
    readonly TestGame m_Game = new();
    readonly SceneObject m_A, m_B, m_D, m_InB, m_InD;

    public FinderTests()
    {
        m_A = new SceneObject("A");
        m_B = new SceneObject("B", m_A);
        m_D = new SceneObject("D", m_A);
        m_InB = new SceneObject("Cat", m_B);
        m_InD = new SceneObject("Cat", m_D);
    }

    public void Dispose() => m_Game.Dispose();

    [Fact]
    public void Searches_go_down_up_and_across()
    {
        Assert.Same(m_InB, Finder.FindGameObject(m_A, "Cat"));
        Assert.Same(m_InD, Finder.FindGameObject(m_A, "D/Cat"));
        Assert.Null(Finder.FindGameObjectC(m_A, "D/Cat"));
        Assert.Same(m_InB, Finder.FindGameObjectC(m_A, "at"));
        Assert.Null(Finder.FindGameObject(m_A, "A"));
        Assert.Same(m_A, Finder.FindGameObject(m_A, "A", considerRoot: true));
        Assert.Same(m_D, Finder.FindGameObjectUpward(m_InB, "D"));
        Assert.Null(Finder.FindGameObjectUpwardStraight(m_InB, "D", considerRoot: true));
        Assert.Same(m_A, Finder.FindGameObjectUpwardStraight(m_InB, "A", considerRoot: false));
        Assert.Equal([m_InB, m_InD], Finder.FindGameObjects(m_A, "Cat", considerRoot: false));
        m_B.SetActive(false);
        Assert.Equal([m_InD], Finder.FindGameObjectsCA(m_A, "at", considerRoot: false));
        Assert.Equal([m_InB, m_B, m_A], Finder.FindParents(m_InB));
        Assert.Equal(5, Finder.CountNodesRecursively(m_A));

        var near = new SceneObject("Cat", m_A);
        Assert.Same(near, Finder.FindGameObject(m_A, "Cat"));
    }

    [Fact]
    public void Components_are_found_and_switched_and_misses_named()
    {
        var mark = m_InD.Add<Mark>();
        Assert.True(mark.FindComponent(out Mark found, "D/Cat", setActive: false, root: m_A));
        Assert.True(found == mark && !m_InD.Active);
        Assert.False(mark.FindComponent(out Mark _, "Dog"));
        Assert.False(mark.FindGameObject(out _, "Dog", logError: false));
        Assert.EndsWith($"Dog.{typeof(Mark).FullName} is invalid", Assert.Single(m_Game.TakeErrors()));
        Assert.Empty(Finder.FindComponents<Mark>(m_A, maxDepth: 1));
        Assert.Equal([mark], Finder.FindComponents<Mark>(m_A, maxDepth: 2));
    }

    [Fact]
    public void Roots_are_found_by_name_or_made_and_replaced_when_destroyed()
    {
        Assert.Same(m_A, Finder.FindRoot("A"));
        var root = Finder.FindRoot(ERoot.Canvas);
        Assert.Equal("Canvas", root.Name);
        Assert.Same(root, Finder.PushToRoot(ERoot.Canvas, m_B));
        root.DestroyNow();
        Assert.True(m_B == null && Finder.FindRoot(ERoot.Canvas) != root);
        Finder.RemoveRoot("Nowhere");
        Assert.EndsWith("RemoveRoot(Nowhere): Root is not referenced", Assert.Single(m_Game.TakeErrors()));
    }

    enum ERoot { Canvas }

    sealed class Mark : TQBehaviour;
}
