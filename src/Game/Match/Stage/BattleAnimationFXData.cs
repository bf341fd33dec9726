using System.Numerics;
using PawBrawl.Engine.Sound;

namespace PawBrawl.Match.Stage;

/// <summary>An effect and a sound that come with a moment of a movement, and what ends them.</summary>
[Settings]
public sealed class BattleAnimationFXData
{
    /// <summary>Plays the sounds instead of the audio player.</summary>
    public static Func<SoundEvent, Vector3, SoundInstance?>? CustomSFXCreatorMethod { get; set; }

    /// <summary>The clip, and its frames from which and until when. Without a later end it goes on.</summary>
    public string AnimationName { get; set; } = "";
    public int Frame { get; set; }
    public int FrameEnd { get; set; }

    /// <summary>A blow lands at that moment too.</summary>
    public bool CreateHitEvent { get; set; }

    /// <summary>It ends when one of these clips begins, or when its player is told this name.</summary>
    public string DestroyAnimation { get; set; } = "";
    public string DestroyEvent { get; set; } = "";
    public SceneObject? FX { get; set; }

    /// <summary>The first one is played.</summary>
    public SoundEvent[] SFX { get; set; } = [];
    public bool SFXLoop { get; set; }
    public FXAttach Attach { get; set; } = new();

    /// <summary>Not again while the clip loops.</summary>
    public bool OncePerLoop { get; set; }
    public float Scale { get; set; }

    /// <summary>Degrees.</summary>
    public Vector3 ForwardAlignementRotation { get; set; }

    public SceneObject? CreateFX(SceneObject model)
    {
        if (FX == null)
        {
            TQLog.Error("FX gameobject is null");
            return null;
        }
        var origin = Attach.Bone.Length == 0 ? model : model.Find(Attach.Bone);
        if (origin == null)
        {
            TQLog.Error("FX attach not found: " + Attach.Bone);
            return null;
        }
        var made = FX.Copy(Attach.Parented ? origin : null);
        if (!Attach.Parented)
        {
            Vector3 own = FX.Rotation.ToAngles(), from = origin.Rotation.ToAngles();
            made.Position = origin.Position;
            made.Rotation = Angles.ToRotation(Attach.KeepPrefabRotationX ? own.X : from.X, Attach.KeepPrefabRotationY ? own.Y : from.Y, Attach.KeepPrefabRotationZ ? own.Z : from.Z);
        }
        if (Scale > 0) made.LocalScale = new Vector3(Scale);
        made.LocalRotation *= Angles.ToRotation(ForwardAlignementRotation);
        return made;
    }

    public SoundInstance? CreateSFX(Vector3 position) =>
        SFX.Length == 0 ? null : CustomSFXCreatorMethod is { } create ? create(SFX[0], position) : FmodAudioPlayer.Instance.Live()?.PlaySound(SFX[0].Id, position);
}

/// <summary>Where an effect is put.</summary>
[Settings]
public sealed class FXAttach
{
    /// <summary>A part of the model; empty for the model itself.</summary>
    public string Bone { get; set; } = "";

    /// <summary>Moves along with it.</summary>
    public bool Parented { get; set; }

    /// <summary>Otherwise it is turned like the part.</summary>
    public bool KeepPrefabRotationX { get; set; }
    public bool KeepPrefabRotationY { get; set; }
    public bool KeepPrefabRotationZ { get; set; }
}
