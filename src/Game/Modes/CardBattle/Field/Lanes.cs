namespace PawBrawl.Modes.CardBattle.Field;

/// <summary>The three lanes that lead from one side to the other, with walls between them.</summary>
public static class Lanes
{
    const float c_Width = 3.5f;

    /// <summary>From there fighters of two lanes do not reach each other.</summary>
    const float c_FromWall = 0.7f;

    /// <summary>Of the lane in which a place lies, or of the nearest one.</summary>
    public static float MiddleOf(float x) => Math.Clamp(MathF.Round(x / c_Width), -1, 1) * c_Width;

    /// <summary>The nearest place that is not in a wall.</summary>
    public static float KeepInside(float x)
    {
        float middle = MiddleOf(x), side = c_Width / 2 - c_FromWall;
        return Math.Clamp(x, middle - side, middle + side);
    }
}
