using System.Numerics;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Models;
using PawBrawl.Match.Bodies;
using PawBrawl.UI.Effects;

namespace PawBrawl.Match.Looks;

/// <summary>A creature's shadow: as large as its body, and fainter the higher it flies.</summary>
public sealed class BuddyShadow : DecalShadow
{
    const float c_MostStretched = 1.5f, c_TooHigh = 6;

    NavConfRSD? m_NavConf;
    MeshRenderer? m_Body;

    /// <summary>For a creature that only stands there; before its first frame.</summary>
    public void SetBuddyNavConf(NavConfRSD navConf) => m_NavConf = navConf;

    protected override void OnStart()
    {
        base.OnStart();
        if (Decal == null) return;
        var buddy = Object.GetAbove<BuddyManager>();
        m_Body = (buddy != null ? buddy.Object : Object.Parent).Live()?.GetBelow<MeshRenderer>(includeInactive: true);
        m_Body.IsValid("BuddyShadow.Body");
        m_NavConf ??= buddy.Live()?.Navigator.NavConf;
        if (m_NavConf == null) Object.SetActive(false);
        else if (m_NavConf.AerialEnable) Decal.FadeFactor = 1 - Math.Clamp(m_NavConf.FlyingHeight / c_TooHigh, 0, 1);
    }

    /// <summary>Models are built in the background.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Decal == null || m_Body.Live()?.MeshAt(EModelDetail.Match) is not { } mesh) return;
        Fit((mesh.Max - mesh.Min) * m_Body!.Object.Scale);
        m_Body = null;
    }

    /// <summary>Never much longer than wide, nor the other way round.</summary>
    public void Fit(Vector3 body)
    {
        float width = Math.Max(Decal!.Size.X, body.X), length = Math.Max(Decal.Size.Z, body.Z);
        width = Math.Min(width, c_MostStretched * length);
        length = Math.Min(length, c_MostStretched * width);
        Decal.Size = Decal.Size with { X = width, Z = length };
    }
}
