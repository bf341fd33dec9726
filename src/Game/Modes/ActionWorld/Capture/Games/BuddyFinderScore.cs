using PawBrawl.Engine.Interface;
using PawBrawl.UI.Motion;

namespace PawBrawl.Modes.ActionWorld.Capture.Games;

/// <summary>A place for one creature that is to be found.</summary>
public sealed class BuddyFinderScore : TQBehaviour
{
    const float c_Faded = 0.6f;

    SceneObject m_BuddyChecked = null!;
    CanvasGroup? m_BuddySpriteEffect;

    public SceneObject BuddySprite { get; private set; } = null!;

    public void ShowBuddy()
    {
        BuddySprite.LocalScale = System.Numerics.Vector3.One;
        QuickTimeEvent.Play(EFmodEvent.Capture_QTE_QTEBlip);
    }

    public void PlayChecked()
    {
        m_BuddyChecked.SetActive(true);
        AnimActivator.PlayAnimations(m_BuddyChecked, "AnimBuddyChecked");
    }

    public void TurnGrey()
    {
        if (m_BuddySpriteEffect != null) (m_BuddySpriteEffect.Grey, m_BuddySpriteEffect.Alpha) = (1, c_Faded);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindGameObject(out m_BuddyChecked, "BuddyChecked", setActive: false);
        if (!FindGameObject(out var sprite, "BuddySprite")) return;
        BuddySprite = sprite;
        BuddySprite.LocalScale = default;
        m_BuddySpriteEffect = BuddySprite.GetOrAdd<CanvasGroup>();
    }
}
