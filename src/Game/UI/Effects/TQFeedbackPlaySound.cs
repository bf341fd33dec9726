namespace PawBrawl.UI.Effects;

/// <summary>A step from before sounds were events. Old sequences keep its time; nothing is heard. Waits for its first user.</summary>
public sealed class TQFeedbackPlaySound : Feedback
{
    const float c_Duration = 0.578f;

    public EBundle Bundle { get; set; }
    public string SoundPath { get; set; } = "";
    public float MinVolume { get; set; } = 1;
    public float MaxVolume { get; set; } = 1;
    public bool Loop { get; set; }
    public SceneObject? SoundTarget { get; set; }

    [NotSetting] public float FeedbackDuration { get => Duration; set => Duration = value; }

    protected internal override void Begin() => FeedbackDuration = c_Duration;

    protected override void Show(float amount) { }
}
