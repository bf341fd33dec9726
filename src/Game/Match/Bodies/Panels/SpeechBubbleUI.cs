using PawBrawl.Engine.Interface;
using PawBrawl.UI.Motion;

namespace PawBrawl.Match.Bodies.Panels;

/// <summary>The signs below "Feelings" have exactly these names.</summary>
public enum EFeelings { Angry, Exclamation }

/// <summary>The bubble over somebody out in the world, with one sign for what he feels.</summary>
public sealed class SpeechBubbleUI : TQBehaviour
{
    readonly Dictionary<EFeelings, SceneObject> m_FeelingsToGameObjects = [];
    Image m_WhiteBackground = null!;
    SceneObject? m_CurrentFeelingObject;
    UI_BaseAnimator? m_Animation;

    public void UpdateBubbleFeeling(EFeelings feeling)
    {
        m_CurrentFeelingObject.Live()?.SetActive(false);
        m_CurrentFeelingObject = m_FeelingsToGameObjects.GetValueOrDefault(feeling);
        m_CurrentFeelingObject.Live()?.SetActive(true);
        // The exclamation mark has no bubble behind it.
        m_WhiteBackground.Live()?.Object.SetActive(feeling != EFeelings.Exclamation);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_WhiteBackground, "WhiteCache");
        m_Animation = Object.Find("Feelings")?.GetBelow<UI_BaseAnimator>(includeInactive: true);
        if (!FindGameObject(out var signs, "Feelings")) return;
        foreach (var sign in signs.Descendants().Prepend(signs))
            if (Enum.TryParse(sign.Name, out EFeelings feeling) && m_FeelingsToGameObjects.TryAdd(feeling, sign)) sign.SetActive(false);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        m_Animation.Live()?.Play();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        m_Animation.Live()?.Stop();
    }
}
