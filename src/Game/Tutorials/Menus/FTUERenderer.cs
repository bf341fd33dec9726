using PawBrawl.App.Panels;

namespace PawBrawl.Tutorials.Menus;

/// <summary>A part of a lesson's screen that is made anew from a hidden template of its own.</summary>
public abstract class FTUERenderer : StateRenderer
{
    protected virtual void FindComponents() { }

    /// <summary>From now on this works with a fresh copy of the template.</summary>
    public virtual void InstantiateTemplate(SceneObject template, bool active)
    {
        var copy = template.Copy(template.Parent);
        // Only controls that are there can be heard from now on.
        copy.SetActive(true);
        RegisterUICallback(copy, false);
        copy.SetActive(active);
        SetRoot(copy);
    }

    public virtual void Show(bool active) => Root.Live()?.SetActive(active);

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        FindComponents();
    }
}
