namespace PawBrawl.Services.Input;

/// <summary>Base of plain components that work on the touches of <see cref="Uninput"/>.</summary>
public abstract class UninputComponent : TQObject
{
    protected Uninput m_Uninput = null!;

    public override void Initialize()
    {
        base.Initialize();
        m_Uninput = Uninput.Instance;
    }
}
