using PawBrawl.App.Flow;

namespace PawBrawl.App.PopUps;

/// <summary>A pop-up that the application has one of, and that anybody can open by its class.</summary>
public abstract class SinglePopUp<T>(ECommonState reference) : PopUp(reference) where T : SinglePopUp<T>
{
    protected static T? Instance { get; private set; }

    public override void Initialize()
    {
        base.Initialize();
        Instance ??= (T)this;
    }

    public override void Shutdown()
    {
        base.Shutdown();
        if (Instance == this) Instance = null;
    }
}
