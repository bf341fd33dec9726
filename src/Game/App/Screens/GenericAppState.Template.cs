using System.Numerics;
using PawBrawl.Engine.Interface;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Layout;

namespace PawBrawl.App.Screens;

public abstract partial class GenericAppState
{
    bool m_PreloadedPrefab;
    SlowCopy? m_Ahead;

    /// <summary>Folder of the package that template names are relative to, with a slash at the end.</summary>
    protected string m_PrefabPath = "";

    protected ECanvasSortingLayer m_SortingLayer = ECanvasSortingLayer.Default;

    /// <summary>Within the layer; without one, later templates lie on top.</summary>
    protected int? m_SortingOrder;

    /// <summary>The part of the template that may be scaled as a whole, and its scale at first.</summary>
    protected SceneObject? m_ScalableNode;
    protected Vector3 m_StartScale = Vector3.One;

    /// <summary>The name of a large template that <see cref="FSMState.Enter"/> will load: it is copied over some frames before.</summary>
    protected virtual string? TemplateAhead => null;

    public override bool GetReady()
    {
        if (TemplateAhead is not { } name || m_GuiPrefab != null) return true;
        // To read it, to copy it and to enter the state take a frame or more each.
        if (m_Ahead == null)
        {
            if (AssetLoader.LoadAsset<SceneObject>(EBundle.UI, m_PrefabPath + name) is not { } template) return true;
            m_Ahead = new(template);
        }
        else if (m_Ahead.IsWhole) return true;
        else m_Ahead.GoOn();
        return false;
    }

    /// <summary>Loads the template named after the state's reference, or of another name.</summary>
    protected bool LoadPrefab(EBundle bundle, string? resourcePath = null)
    {
        if (!m_PreloadedPrefab) return LoadPrefab(resourcePath ?? Reference.ToString()!, bundle);
        m_PreloadedPrefab = false;
        m_GuiPrefab.Live()?.SetActive(true);
        return true;
    }

    protected bool LoadPrefab(string name, EBundle bundle)
    {
        if (m_GuiPrefab != null)
        {
            TQLog.Warning($"You're trying to load two Gui prefabs '{name}'", m_GuiPrefab);
            return false;
        }
        var template = AssetLoader.LoadAsset<SceneObject>(bundle, m_PrefabPath + name);
        var ahead = m_Ahead != null && m_Ahead.Source == template ? m_Ahead : null;
        m_Ahead = null;
        m_GuiPrefab = ahead != null ? ahead.Finish(Finder.FindRoot(ERoot.Canvas), keepName: true) : template.Live()?.Copy(Finder.FindRoot(ERoot.Canvas), keepName: true);
        if (m_GuiPrefab == null) return false;
        if (!m_GuiPrefab.Active)
        {
            TQLog.Warning($"The prefab '{name}' wasn't active, fixed!");
            m_GuiPrefab.SetActive(true);
        }
        UpdateSortingLayer();
        RegisterUICallback(m_GuiPrefab, true);
        ShowCheatActivated();
        m_ScalableNode = m_GuiPrefab.FindAll("Scalable").FirstOrDefault();
        if (m_ScalableNode != null) m_StartScale = m_ScalableNode.LocalScale;
        OnPrefabLoaded(name);
        return true;
    }

    /// <summary>Loads the template ahead; the next load only shows it.</summary>
    public virtual void PreloadPrefab()
    {
        if (m_GuiPrefab != null || !LoadPrefab(EBundle.UI)) return;
        m_GuiPrefab!.SetActive(false);
        m_PreloadedPrefab = true;
    }

    /// <summary>Adds another template below the state's own.</summary>
    protected bool LoadSubPrefab(string name)
    {
        if (m_GuiPrefab == null) return false;
        if (AssetLoader.LoadAsset<SceneObject>(EBundle.UI, m_PrefabPath + name) is { } part) OnSubPrefabLoaded(part.Copy(m_GuiPrefab, keepName: true), name);
        return true;
    }

    protected void UnloadPrefab()
    {
        if (m_GuiPrefab != null)
        {
            UnregisterCallback(m_GuiPrefab, m_LogUnregisteredObjects);
            m_GuiPrefab.Destroy();
        }
        (m_GuiPrefab, m_ScalableNode, m_PreloadedPrefab) = (null, null, false);
    }

    protected void ActivateGuiPrefab(bool active)
    {
        if (m_GuiPrefab == null || m_GuiPrefab.Active == active) return;
        m_GuiPrefab.SetActive(active);
        OnActivateGuiPrefab(active);
    }

    /// <summary>Shows or hides the interface of the nearest state of a kind around this one.</summary>
    protected void ActivateParentGuiPrefab<T>(bool active) where T : GenericAppState
    {
        for (var parent = Fsm?.Parent; parent != null; parent = parent.Fsm?.Parent)
        {
            if (parent is not T found) continue;
            found.ActivateGuiPrefab(active);
            return;
        }
    }

    protected void UpdateSortingLayer()
    {
        if (m_GuiPrefab != null) CanvasUtility.SetSortingOrder(m_GuiPrefab, m_SortingLayer, m_SortingOrder ?? m_GuiPrefab.SiblingIndex);
    }

    protected void DeactivateObject(string name) => Hide(m_GuiPrefab.Live()?.Find(name), name);
    protected void DeactivateObjectC(string name) => Hide(m_GuiPrefab.Live()?.FindAll(name).FirstOrDefault(), name);

    protected static void AdjustSpriteSize(string spriteName, float overscale, SceneObject root)
    {
        if (root.Find(spriteName)?.Get<Image>() is { } image) image.Object.LocalScale *= overscale;
        else ((object?)null).IsValid(spriteName);
    }

    protected virtual void OnPrefabLoaded(string name) { }
    protected virtual void OnSubPrefabLoaded(SceneObject subPrefab, string name) { }
    protected virtual void OnActivateGuiPrefab(bool active) { }

    /// <summary>The state was covered or came back to the front.</summary>
    void Show(bool isFront)
    {
        if (m_GuiPrefab == null || m_BackgroundBehaviour == EBackBehaviour.Active) return;
        if (m_BackgroundBehaviour != EBackBehaviour.Hidden)
        {
            if (m_GuiPrefab.Get<CanvasGroup>() is { } group) group.Interactable = group.BlocksRays = isFront;
            else TQLog.Warning($"No CanvasGroup found on GuiPrefab root => impossible to make it {(isFront ? "" : "NOT ")}interactable", m_GuiPrefab);
        }
        else if (!m_PlayAnimWhenHidden) m_GuiPrefab.SetActive(isFront);
        else PlayLockedAnimations("", !isFront, () => m_GuiPrefab.Live()?.SetActive(isFront), true);
    }

    static void Hide(SceneObject? o, string name)
    {
        if (o.IsValid(name)) o.SetActive(false);
    }
}
