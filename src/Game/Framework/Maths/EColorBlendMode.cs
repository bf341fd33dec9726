namespace PawBrawl.Framework.Maths;

/// <summary>How a colour and the one blended over it mix.</summary>
public enum EColorBlendMode
{
    Replace, TaintChangeDouble, TaintLessHalf, TaintChange, TaintLess, Darken, Multiply, Divide, ColorBurn, LinearBurn, Lighten,
    Screen, ColorDodge, LinearDodge, Overlay, SoftLight, HardLight, VividLight, LinearLight, PinLight, Difference, Exclusion,
}
