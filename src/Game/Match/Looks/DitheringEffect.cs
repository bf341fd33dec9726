using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Looks;

/// <summary>Lets the player's avatar be seen through whatever stands in front of it.</summary>
public sealed class DitheringEffect : TQBehaviour
{
    const string c_WorlPos = "_PlayerWorldPos", c_Enable = "_EnableDithering", c_RenderScale = "_RenderScale";

    bool m_IsMine;

    static Material Globals => Visuals.Current.Globals;

    public static void EnableDithering() => Globals.SetFloat(c_Enable, 1);
    public static void DisableDithering() => Globals.SetFloat(c_Enable, 0);

    /// <summary>Where the player is.</summary>
    public static void SetPlace(Vector3 position) => Globals.SetVector(c_WorlPos, new Vector4(position, 0));

    /// <summary>After the quality was changed.</summary>
    public static void RefreshDitheringRenderScale() => Globals.SetFloat(c_RenderScale, Visuals.Current.RenderScale);

    protected override void OnStart()
    {
        base.OnStart();
        var networker = Object.GetAbove<VoduzNetworker>();
        if (networker == null || !VoduzNetworker.IsMainPlayerSet || VoduzNetworker.MainPlayer != networker)
        {
            Enabled = false;
            return;
        }
        m_IsMine = true;
        EnableDithering();
        RefreshDitheringRenderScale();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        SetPlace(Object.Position);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (m_IsMine) DisableDithering();
    }
}
