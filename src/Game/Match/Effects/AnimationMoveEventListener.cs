using PawBrawl.Engine.Sound;

namespace PawBrawl.Match.Effects;

/// <summary>Steps are heard where clips put a foot down, as the ground sounds.</summary>
public sealed class AnimationMoveEventListener : TQBehaviour
{
    const string c_Material = "FootstepMaterial";

    /// <summary>The player is inside a building.</summary>
    public static bool IsInside { get; set; }

    public void WalkFootstep() => Step(EFmodEvent.Voduz_FootSteps_VoduzWalk);
    public void RunFootstep() => Step(EFmodEvent.Voduz_FootSteps_VoduzRun);

    static void Step(Guid sound)
    {
        if (!FmodAudioPlayer.IsInstanciated) return;
        SoundEngine.Current.SetLabel(c_Material, IsInside ? "Concrete" : "Grass");
        FmodAudioPlayer.Instance.PlaySound(sound);
    }
}
