namespace PawBrawl.Framework.Storage;

/// <summary>One value in a tree of values. Waits for its first user.</summary>
public class TreeNode<T> : TQObject
{
    T? m_Data;

    public TreeNode<T>? Parent { get; set; }

    public T? Data
    {
        get => m_Data;
        set
        {
            m_Data = value;
            OnSetData();
        }
    }

    /// <summary>No child was ever added.</summary>
    public bool IsLeaf { get; private set; } = true;

    public bool IsRootNode => TQParent is not TreeNode<T>;

    public override void Initialize()
    {
        Parent = TQParent as TreeNode<T>;
        base.Initialize();
    }

    public override void Shutdown()
    {
        base.Shutdown();
        m_Data = default;
    }

    /// <summary>Adds a child node; its <see cref="OnSetData"/> is not called.</summary>
    public TreeNode<T> PushData(T data)
    {
        var child = AddTQComponent<TreeNode<T>>();
        child.m_Data = data;
        IsLeaf = false;
        return child;
    }

    /// <summary>Appends the values from this node up to the root. Reversing turns the whole list round.</summary>
    public void GetPath(List<T> path, bool reverse = false)
    {
        for (var node = this; node != null; node = node.Parent)
            if (node.m_Data != null) path.Add(node.m_Data);
        if (reverse) path.Reverse();
    }

    protected virtual void OnSetData() { }
}
