using System.Globalization;
using PawBrawl.Engine.Interface;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Units;
using PawBrawl.UI.Effects;
using PawBrawl.UI.Motion;

namespace PawBrawl.Match.Screens;

/// <summary>Tells a knocked-out player who did it, what it cost and how long it takes.</summary>
[StateOf<PBPlayAppState>]
public sealed class RespawnMenuState() : PBPlayMenuState(EPBPlaySubState.Respawn)
{
    const float c_CrystalDuration = 1, c_HideCrystalDuration = 2, c_HidePlayerPanelDuration = 2;

    Image m_ImageFiller = null!;
    Text m_CountDownText = null!, m_CrystalText = null!;
    double m_Duration, m_Progress;

    public override void Enter()
    {
        base.Enter();
        MatchVoice.Say(EFmodEvent.PawBrawl_Announcement_KO_GettingYouBack);
    }

    /// <summary>The screen stays until the host sends the avatar back, also when that takes a little longer; the last second counts until then.</summary>
    public override void FrontUpdate()
    {
        base.FrontUpdate();
        if (m_GuiPrefab == null || !VoduzNetworker.IsMainPlayerSet) return;
        m_Progress = Math.Min(m_Progress + World.Clock.RealDelta, m_Duration);
        m_ImageFiller.FillAmount = m_Duration > 0 ? (float)(1 - m_Progress / m_Duration) : 0;
        m_CountDownText.Value = Math.Max(1, (int)Math.Ceiling(m_Duration - m_Progress)).ToString(CultureInfo.InvariantCulture);
        m_CrystalText.Value = DisplayHelper.DisplayWithThousandsSeparator(VoduzNetworker.MainPlayer.CrystalCount, "n0");
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        FindComponent(out m_ImageFiller, "CircleRespawnFiller");
        FindComponent(out m_CountDownText, "CountDownText");
        FindComponent(out m_CrystalText, "CrystalText");
        m_Progress = 0;
        if (!VoduzNetworker.IsMainPlayerSet) return;
        var avatar = VoduzNetworker.MainPlayer;
        m_Duration = Math.Max(0, VoduzDeath.GetRespawnDuration(avatar) - VoduzDeath.TransitionTime);
        var attacker = NetworkPlayerStatus.GetNetworkPlayerStatus(avatar.AttackerPlayerRef);
        // Nobody to show for who fell by himself.
        if (attacker == null) m_GuiPrefab!.Find("Knocked")?.Destroy();
        else if (FindGameObject(out var panel, "PlayerPanel")) AddStateRenderer<VersusPlayerInformationRenderer>(panel).InitializeContent(attacker, avatar.Team);
    }

    protected override void OnEnterAnimationHasEnded()
    {
        base.OnEnterAnimationHasEnded();
        AnimActivator.PlayAnimations(m_GuiPrefab, "ScalingCircleRespawn");
        AnimActivator.PlayAnimations(m_GuiPrefab, "KnockedEnter");
        AnimActivator.PlayAnimations(m_GuiPrefab, "ScalingCrystalBck", onEndAnimation: ShrinkingAnimation);
    }

    /// <summary>What was lost spills out before the player's eyes, then everything but the clock makes room for the fight.</summary>
    void ShrinkingAnimation()
    {
        if (m_GuiPrefab is not { } screen || !screen) return;
        if (VoduzNetworker.IsMainPlayerSet && VoduzNetworker.MainPlayer is var avatar && avatar.OldCrystalCount > avatar.CrystalCount)
        {
            AnimActivator.PlayAnimations(screen, "ScalingCrystal");
            if (FindComponent(out TQShinyEffect shine, "CrystalImg")) shine.Play(c_CrystalDuration);
            if (FindComponent(out UI_ShakeAnim shake, "CrystalImg")) shake.Play();
        }
        CoroutineManager.Delay(c_CrystalDuration + c_HideCrystalDuration, () => Hide("ScalingCrystalBck", () =>
            CoroutineManager.Delay(c_HidePlayerPanelDuration, () => Hide("KnockedEnter", null))));

        void Hide(string part, Action? done)
        {
            if (screen) AnimActivator.PlayAnimations(screen, part, mirrored: true, onEndAnimation: done);
        }
    }
}
