using PawBrawl.Engine.Graphics;

namespace PawBrawl.UI.Looks;

/// <summary>When a pixel is drawn, seen from the depth of what is there already.</summary>
public enum EDepthTest { Disabled, Never, Less, Equal, LessEqual, Greater, NotEqual, GreaterEqual, Always }

/// <summary>Gives all materials of its object their depth test. Waits for its first user.</summary>
public sealed class SetRenderersZTest : TQBehaviour
{
    const string c_ZTest = "_ZTest", c_SoftParticleBlend = "_SoftParticleBlend";

    [Setting] EDepthTest m_ZTest;
    [Setting] bool m_IncludeChildren = true;

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var renderer in m_IncludeChildren ? Object.GetAll<Renderer>() : [.. Object.Components.OfType<Renderer>()])
            foreach (var material in renderer.Materials)
            {
                material.SetFloat(c_ZTest, (float)m_ZTest);
                if (material.Has(c_SoftParticleBlend)) material.SetFloat(c_SoftParticleBlend, 0);
            }
    }
}
