namespace PawBrawl.Menus.Party;

/// <summary>Sees to it that the scene has a party manager when somebody needs one.</summary>
public sealed class FusionPartyInitializer : TQBehaviour
{
    static FusionPartyInitializer? s_Instance;

    [Setting] SceneObject m_Template = null!;

    public static void Init()
    {
        if (s_Instance.Live() is { } initializer && FusionPartyManager.Instance.Live() == null) initializer.m_Template.Copy(initializer.Object, keepName: true);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (s_Instance.Live() != null) Object.Destroy();
        else s_Instance = this;
    }

    /// <summary>Friends can invite the player before he has thought of a party himself.</summary>
    protected override void OnStart()
    {
        base.OnStart();
        Init();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (ReferenceEquals(s_Instance, this)) s_Instance = null;
    }
}
