namespace PawBrawl.App.Screens;

/// <summary>Which way a screen wants the picture.</summary>
public enum EScreenOri
{
    Portrait, Landscape, Undefined,
}
