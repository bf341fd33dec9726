using PawBrawl.UI.Layout;
using PawBrawl.UI.Motion;

namespace PawBrawl.Tutorials.Hand;

/// <summary>Something that lessons lay over the whole interface for a while. It pops in, and out again when it is stopped.</summary>
public abstract class BaseTutorial : TQBehaviour
{
    const string c_Folder = "Tutorial/", c_Pop = "Pop";

    bool m_IsStopping;

    /// <summary>Called once, when it has gone.</summary>
    protected Action? m_OnDone;

    /// <summary>Pops out, then is gone. May be called at any time, and again.</summary>
    public virtual void StopAndDestroy()
    {
        if (this == null || m_IsStopping) return;
        m_IsStopping = true;
        AnimActivator.PlayAnimations(Object, c_Pop, mirrored: true, Finish);
    }

    /// <summary>From a template of the interface, over everything that is taught. None, with a line in the log, where there is no interface.</summary>
    protected static T? InstantiateTutorial<T>(string templateName) where T : BaseTutorial
    {
        if (CanvasUtility.GameCanvas is not { } canvas)
        {
            ((object?)null).IsValid(typeof(T).Name + ".GameCanvas");
            return null;
        }
        if (AssetLoader.LoadAsset<SceneObject>(EBundle.UI, c_Folder + templateName).Live()?.Copy(canvas.Object) is not { } made) return null;
        CanvasUtility.SetSortingOrder(made, ECanvasSortingLayer.Tutorial, 0);
        return made.Get<T>();
    }

    protected void PopIn(Action? done = null) => AnimActivator.PlayAnimations(Object, c_Pop, onEndAnimation: () =>
    {
        if (this != null && !m_IsStopping) done?.Invoke();
    });

    /// <summary>Goes at once.</summary>
    protected void Finish()
    {
        if (this == null) return;
        var done = m_OnDone;
        m_OnDone = null;
        Object.Destroy();
        done?.Invoke();
    }
}
