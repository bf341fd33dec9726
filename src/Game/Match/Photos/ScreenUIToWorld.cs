using System.Numerics;
using PawBrawl.App.Scenes;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;
using PawBrawl.Engine.Models;
using PawBrawl.Match.Looks;
using PawBrawl.Match.Stage;
using PawBrawl.UI.Layout;
using PawBrawl.UI.Looks;

namespace PawBrawl.Match.Photos;

/// <summary>
/// Shows a model in a rectangle of the interface. It stands in the scene behind it, from the rectangle's pivot to its upper edge, or on
/// the stage that a <see cref="StageView"/> beside it looks at.
/// </summary>
public sealed class ScreenUIToWorld : TQBehaviour, IPointerClick
{
    const string c_Container = "ScreenUIToWolrdContainer";

    /// <summary>Its middle stands on the pivot instead of its feet.</summary>
    [Setting] bool m_IsApplyHeightOffset;

    /// <summary>However high the rectangle is.</summary>
    [Setting] bool m_KeepsSize;

    /// <summary>Fits the model into the height alone, not into the width as well.</summary>
    [Setting] bool m_ForceHeightRect = true;

    /// <summary>So many times as high as the rectangle may the model be; taller ones are made smaller. 0 lets all grow as they like.</summary>
    [Setting] float m_Tallest;

    /// <summary>From the camera.</summary>
    [Setting] float m_ZOffset = 10;
    [Setting] Vector3 m_InitRot;

    /// <summary>Its model is as large as this one's, and stands and looks like it, so far away from it.</summary>
    [Setting] ScreenUIToWorld? m_TargetRef;
    [Setting] Vector3 m_OffsetTargetRef;

    bool m_IsMeasured;

    /// <summary>The model was tapped. For this the rectangle needs a picture, which may be clear.</summary>
    public event Action? OnSingleTapped;

    /// <summary>None until one is made.</summary>
    public SceneObject? GameObjectRoot { get; private set; }
    public ScreenUIToWorldObject? SUITWObject { get; private set; }

    /// <summary>Below the scene's manager, so that it goes with the scene.</summary>
    internal static SceneObject? Container => GameManager.Instance.Live()?.Object is { } manager ? manager.Find(c_Container) ?? new SceneObject(c_Container, manager) : null;

    /// <summary>In place of the one before. None without a template.</summary>
    public SceneObject? CreateGameObject(SceneObject? template, bool addDissolveEffect)
    {
        if (template == null || IsDestroyed) return null;
        DestroyGameObject();
        GameObjectRoot = PawBrawlRessourcesHelper.InstantiateVoduzOrBuddyUI(template, Container, addDissolveEffect, shop: false, m_IsApplyHeightOffset);
        SUITWObject = GameObjectRoot.Add<ScreenUIToWorldObject>();
        (SUITWObject.Target, SUITWObject.Distance, SUITWObject.ForceHeightRect) = (Get<Area>(), m_ZOffset, m_ForceHeightRect);
        (SUITWObject.ModelHeight, SUITWObject.Rotation) = (m_KeepsSize ? 0 : HeightOf(GameObjectRoot), Angles.ToRotation(m_InitRot));
        if (Get<StageView>() is { } stage) SUITWObject.Stand = stage.Ground;
        if (m_TargetRef != null) SUITWObject.SetTargetRef(() => m_TargetRef.Live()?.GameObjectRoot, m_OffsetTargetRef);
        else SUITWObject.UpdateTransform();
        return GameObjectRoot;
    }

    /// <summary>For a model that is a buddy.</summary>
    public void SetBuddy(string? buddy, string skin)
    {
        if (GameObjectRoot != null && !string.IsNullOrEmpty(buddy)) PawBrawlRessourcesHelper.DressBuddy(GameObjectRoot, buddy, skin);
    }

    public void DestroyGameObject()
    {
        GameObjectRoot.Live()?.Destroy();
        (GameObjectRoot, SUITWObject) = (null, null);
    }

    /// <summary>One that is seen for the first time is still being built, and can only then be measured.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_IsMeasured || m_KeepsSize || GameObjectRoot.Live() is not { } model || SUITWObject.Live() is not { } placed) return;
        float height = HeightOf(model);
        if (m_IsMeasured) placed.ModelHeight = height;
    }

    float HeightOf(SceneObject model)
    {
        float height = PawBrawlRessourcesHelper.CalculateHeight(model);
        var body = model.GetBelow<MeshRenderer>();
        var mesh = body.Live()?.MeshAt(EModelDetail.Lobby);
        m_IsMeasured = mesh != null || body == null || m_Tallest <= 0 && height > 0;
        return m_Tallest > 0 && mesh != null ? MathF.Max(height, (mesh.Max.Y - mesh.Min.Y) / m_Tallest) : height;
    }

    void IPointerClick.OnPointerClick(PointerEvent e) => OnSingleTapped?.Invoke();

    protected override void OnEnabled() => GameObjectRoot.Live()?.SetActive(true);
    protected override void OnDisabled() => GameObjectRoot.Live()?.SetActive(false);

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        DestroyGameObject();
    }
}
