namespace PawBrawl.Engine.Interface.Drawing;

/// <summary>Where a distance field lies in the atlas, in texels, and where its corner is seen from the shape's origin.</summary>
public sealed class FieldCell
{
    public int U, V, Width, Height;
    public float X, Y;

    internal EFieldState State;
}

enum EFieldState { New, Asked, Ready }
