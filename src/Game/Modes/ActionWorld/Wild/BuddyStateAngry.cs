using System.Numerics;
using PawBrawl.App.Interactions;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Bodies.Panels;
using PawBrawl.Match.Fighters;

namespace PawBrawl.Modes.ActionWorld.Wild;

/// <summary>Stands its ground against who cannot catch it, until he goes or takes a better net.</summary>
public sealed class BuddyStateAngry(BuddyManager buddy) : BuddyState(buddy, EBuddyState.Angry)
{
    const string c_BoolAnim = "Angry";
    const float c_CalmsFrom = 8;

    public override void Enter()
    {
        base.Enter();
        m_BuddyManager.Animator.Live()?.SetBool(c_BoolAnim, true);
        m_BuddyManager.Stats.Live()?.EnableSpeechBubble(EFeelings.Angry);
        CaptureNet.OnNetChanged += OnNetChanged;
    }

    public override void Exit()
    {
        base.Exit();
        m_BuddyManager.Animator.Live()?.SetBool(c_BoolAnim, false);
        m_BuddyManager.Stats.Live()?.EnableSpeechBubble(null);
        CaptureNet.OnNetChanged -= OnNetChanged;
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        LookAtVoduz();
        if (Avatar is not { } avatar || Vector3.Distance(avatar.Position, m_BuddyManager.Object.Position) > c_CalmsFrom) EndState();
    }

    public void OnInteractableExited(Interactable obj)
    {
        if (IsTopStateSelf && obj is InteractableVoduz) EndState();
    }

    void OnNetChanged()
    {
        if (m_BuddyManager.Stats.Live()?.IsImpossibleDifficulty() != true) EndState();
    }
}
