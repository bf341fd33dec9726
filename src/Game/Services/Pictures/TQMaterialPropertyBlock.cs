using PawBrawl.Engine.Graphics;

namespace PawBrawl.Services.Pictures;

/// <summary>
/// Gives one renderer values of its own, over those of materials that it goes on sharing. Waits for its first user;
/// <c>renderer.Overrides</c> does the same.
/// </summary>
public sealed class TQMaterialPropertyBlock : TQBehaviour
{
    public enum EColorProperty { Color, EmissionColor, BaseColor, Other }

    [Setting] EColorProperty m_ColorProperty;

    /// <summary>The name for <see cref="EColorProperty.Other"/>.</summary>
    [Setting] string m_OtherColorProperty = "";
    [Setting] bool m_ApplyColorAtAwake;
    [Setting] Color m_ColorToApplyAtAwake = Color.White;

    string m_ColorPropertyName = "";

    [NotSetting] public Renderer? ContainerRenderer { get; set; }

    /// <summary>None on an object that shows nothing.</summary>
    [NotSetting] public Material? PropertyBlock { get; set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        ContainerRenderer = Get<Renderer>();
        if (ContainerRenderer.IsValid("TQMaterialPropertyBlock.Renderer")) PropertyBlock = new Material { Name = nameof(PropertyBlock) };
        Enabled = false;
        ComputeColorPropertyName();
        ApplyColorAtAwake();
    }

    /// <summary>The colour that its settings name.</summary>
    public void SetColor(Color color) => SetProperty(color, m_ColorPropertyName);

    public void SetProperty(Color color, string propertyName = "_Color") => Apply(block => block.SetColor(propertyName, color));
    public void SetProperty(float value, string propertyName) => Apply(block => block.SetFloat(propertyName, value));
    public void SetProperty(int value, string propertyName) => Apply(block => block.SetFloat(propertyName, value));

    /// <param name="sharedMaterials">For all who share them; else this renderer gets its own.</param>
    public void SetRenderQueue(int renderQueue, bool sharedMaterials = false)
    {
        if (ContainerRenderer == null) return;
        foreach (var material in sharedMaterials ? ContainerRenderer.SharedMaterials : ContainerRenderer.Materials) material.RenderQueue = renderQueue;
    }

    public void ComputeColorPropertyName() => m_ColorPropertyName =
        m_ColorProperty < EColorProperty.Other ? $"_{m_ColorProperty}" : m_OtherColorProperty.StartsWith('_') ? m_OtherColorProperty : "_" + m_OtherColorProperty;

    public void ApplyColorAtAwake()
    {
        if (m_ApplyColorAtAwake) SetProperty(m_ColorToApplyAtAwake, m_ColorPropertyName);
    }

    void Apply(Action<Material> set)
    {
        if (PropertyBlock == null) return;
        set(PropertyBlock);
        if (ContainerRenderer != null) ContainerRenderer.Overrides = PropertyBlock;
    }
}
