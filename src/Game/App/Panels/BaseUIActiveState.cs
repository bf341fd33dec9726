using PawBrawl.App.Flow;

namespace PawBrawl.App.Panels;

/// <summary>An interface that knows whether the state it was made in is on top.</summary>
public abstract class BaseUIActiveState : BaseUI
{
    object? m_InitStateReference;

    public bool IsInTopState => Equals(GameAppState.ActiveSubFsm?.TopStateReference, m_InitStateReference);
    public bool IsTopState() => IsInTopState;

    protected override void OnCreate()
    {
        m_InitStateReference = GameAppState.ActiveSubFsm?.TopStateReference;
        base.OnCreate();
    }
}
