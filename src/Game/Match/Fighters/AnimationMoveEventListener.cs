using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Sound;
using PawBrawl.Match.Units;
using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Fighters;

/// <summary>What one walks on, by the sound's names.</summary>
public enum EFootstepMaterial { Grass, Concrete }

/// <summary>The player's own steps are heard where clips put a foot down, as the ground sounds.</summary>
public sealed class AnimationMoveEventListener : TQBehaviour, IAnimatorListener
{
    const string c_Material = "FootstepMaterial";
    const float c_Above = 3;

    VoduzNetworker? m_Avatar;

    /// <summary>The player is inside a building.</summary>
    public static bool IsInside { get; set; }

    bool IsInWater => Cast.Down(Object.Position.Up(c_Above), 2 * c_Above, AWMask.Swimable, out var water) && Object.Position.Y < water.Point.Y;

    public void WalkFootstep() => Step(EFmodEvent.Voduz_FootSteps_VoduzWalk);
    public void RunFootstep() => Step(EFmodEvent.Voduz_FootSteps_VoduzRun);

    void IAnimatorListener.OnClipEvent(string name, object? argument)
    {
        if (name == nameof(WalkFootstep)) WalkFootstep();
        else if (name == nameof(RunFootstep)) RunFootstep();
    }

    protected override void OnStart()
    {
        base.OnStart();
        m_Avatar = Object.GetAbove<VoduzNetworker>();
    }

    void Step(Guid sound)
    {
        if (!FmodAudioPlayer.IsInstanciated || m_Avatar != null && !m_Avatar.IsLocalPlayer) return;
        SoundEngine.Current.SetLabel(c_Material, (IsInside ? EFootstepMaterial.Concrete : EFootstepMaterial.Grass).ToString());
        FmodAudioPlayer.Instance.PlaySound(m_Avatar is { IsInvisible: true } ? EFmodEvent.Voduz_FootSteps_BushWalk : IsInWater ? EFmodEvent.Voduz_FootSteps_WaterWalk : sound);
    }
}
