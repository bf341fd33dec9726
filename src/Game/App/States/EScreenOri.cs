namespace PawBrawl.App.States;

/// <summary>Which way a screen wants the picture.</summary>
public enum EScreenOri
{
    Portrait, Landscape, Undefined,
}
