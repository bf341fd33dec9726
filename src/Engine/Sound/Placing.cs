namespace PawBrawl.Engine.Sound;

/// <summary>Gains for both sides, and the share that goes into the shared room.</summary>
readonly record struct Placing(float Left, float Right, float Send)
{
    /// <summary>As loud in the middle as at either side.</summary>
    /// <param name="side">-1 left to 1 right.</param>
    public static Placing At(double side, float gain, float send)
    {
        var (right, left) = Math.SinCos((side + 1) * Math.PI / 4);
        return new((float)left * gain, (float)right * gain, send);
    }

    public Placing Scaled(float gain) => new(Left * gain, Right * gain, Send);
}
