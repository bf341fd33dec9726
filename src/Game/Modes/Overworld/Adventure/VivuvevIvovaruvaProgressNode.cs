/*
 * Gives a node of the progress bar its sprite, size and flare for a status. SetNodeActive picks
 * the sprite and the scale, then leaves the change to Scale and ShowFlare, which either play a
 * tween or write the final look at once. Image, area and tween all come from the child NodeImg, so
 * sprite and size change on the same object.
 */
using System.Numerics;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Motion;

namespace PawBrawl.Modes.Overworld.Adventure;

/// <summary>One stop of the road in small: not yet, done, or here.</summary>
public sealed class VivuvevIvovaruvaProgressNode : TQBehaviour
{
    [Setting] Sprite? m_ActiveNodeSprite, m_InactiveNodeSprite, m_ClearedNodeSprite;
    [Setting] float m_MaxScaleSize = 1.15f;

    Area m_ParentProgressNode = null!, m_ProgressNodeImgRectTranform = null!;
    Image m_ProgressNodeImg = null!;
    TweenValue m_PrograssNodeImgTweener = null!, m_ProgressNodeFlare = null!;

    public void SetNodeSize(float width, float height) => m_ParentProgressNode.SizeDelta = new(width, height);

    public void SetNodeActive(EProgressStatus status, bool isAnimated)
    {
        var (sprite, scale) = status switch
        {
            EProgressStatus.Current => (m_ActiveNodeSprite, m_MaxScaleSize),
            EProgressStatus.Cleared => (m_ClearedNodeSprite, 1),
            _ => (m_InactiveNodeSprite, 1f),
        };
        if (m_ProgressNodeImg != null) m_ProgressNodeImg.Sprite = sprite;
        Scale(scale, isAnimated);
        ShowFlare(status == EProgressStatus.Current, isAnimated);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_ParentProgressNode = Get<Area>()!;
        FindComponent(out m_ProgressNodeImg, "NodeImg");
        FindComponent(out m_ProgressNodeImgRectTranform, "NodeImg");
        FindComponent(out m_PrograssNodeImgTweener, "NodeImg");
        FindComponent(out m_ProgressNodeFlare, "Flare");
    }

    void Scale(float to, bool isAnimated)
    {
        // With the default of 1.15 a current node grows from 1 to 1.15, and the others shrink from
        // 1.15 to 1, whatever size they had before. Without a tween the scale is written directly.
        if (isAnimated && m_PrograssNodeImgTweener != null)
        {
            (m_PrograssNodeImgTweener.StartValue, m_PrograssNodeImgTweener.EndValue) = (to > 1 ? 1 : m_MaxScaleSize, to);
            m_PrograssNodeImgTweener.Play();
        }
        else if (m_ProgressNodeImgRectTranform != null) m_ProgressNodeImgRectTranform.Object.LocalScale = new Vector3(to);
    }

    void ShowFlare(bool show, bool isAnimated)
    {
        if (m_ProgressNodeFlare == null) return;
        // Switched on before its tween plays. Without animation the flare's colour is set to white
        // instead.
        m_ProgressNodeFlare.Object.SetActive(show);
        if (!show) return;
        if (isAnimated) m_ProgressNodeFlare.Play();
        else if (m_ProgressNodeFlare.Get<Image>() is { } flare) flare.Color = Color.White;
    }
}
