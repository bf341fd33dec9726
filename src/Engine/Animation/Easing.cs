namespace PawBrawl.Engine.Animation;

/// <summary>The standard easings. Files and peers know them by number, so the order never changes.</summary>
public enum EEasing
{
    Linear,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InSine, OutSine, InOutSine,
    InBounce, OutBounce, InOutBounce,
    InBack, OutBack, InOutBack,
    InExpo, OutExpo, InOutExpo,
    InElastic, OutElastic, InOutElastic,
    InCirc, OutCirc, InOutCirc,

    /// <summary>Runs from 1 to 0.</summary>
    AntiLinear,

    /// <summary>Starts gently and arrives at full pace.</summary>
    AlmostIdentity,
}

public static class Easing
{
    const float c_Overshoot = 1.70158f;
    const float c_Period = 0.3f;

    /// <summary>How far a movement has come when a share of its time has passed, both 0 to 1. Some easings overshoot.</summary>
    public static float At(this EEasing easing, float time)
    {
        float t = Math.Clamp(time, 0, 1);
        if (easing == EEasing.AntiLinear) return 1 - t;
        if (easing == EEasing.AlmostIdentity) return t * t * (2 - t);
        if (easing == EEasing.Linear || easing is < 0 or > EEasing.AlmostIdentity || t is 0 or 1) return t;
        int family = ((int)easing - 1) / 3;
        return (((int)easing - 1) % 3) switch
        {
            0 => In(family, t),
            1 => 1 - In(family, 1 - t),
            _ => t < 0.5f ? In(family, 2 * t) / 2 : 1 - In(family, 2 - 2 * t) / 2,
        };
    }

    /// <summary>The value on the way between two others.</summary>
    public static float At(this EEasing easing, float time, float from, float to) => from + (to - from) * easing.At(time);

    static float In(int family, float t) => family switch
    {
        0 => t * t,
        1 => t * t * t,
        2 => t * t * t * t,
        3 => t * t * t * t * t,
        4 => 1 - MathF.Cos(t * MathF.PI / 2),
        5 => 1 - Bounce(1 - t),
        6 => t * t * ((c_Overshoot + 1) * t - c_Overshoot),
        7 => t <= 0 ? 0 : MathF.Pow(2, 10 * (t - 1)),
        8 => t <= 0 ? 0 : t >= 1 ? 1 : -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1 - c_Period / 4) * 2 * MathF.PI / c_Period),
        _ => 1 - MathF.Sqrt(1 - t * t),
    };

    /// <summary>A ball that lands four times, each leap lower.</summary>
    static float Bounce(float t)
    {
        const float c_Pull = 7.5625f, c_Beat = 2.75f;
        if (t < 1 / c_Beat) return c_Pull * t * t;
        if (t < 2 / c_Beat) return c_Pull * (t -= 1.5f / c_Beat) * t + 0.75f;
        if (t < 2.5f / c_Beat) return c_Pull * (t -= 2.25f / c_Beat) * t + 0.9375f;
        return c_Pull * (t -= 2.625f / c_Beat) * t + 0.984375f;
    }
}
